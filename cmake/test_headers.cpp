// Empty on purpose: test_headers.h is precompiled with the options of this file.
