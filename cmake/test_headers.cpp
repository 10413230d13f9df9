// Contains no code: CMake needs it to precompile test_headers.h with the compiler options of tests.
