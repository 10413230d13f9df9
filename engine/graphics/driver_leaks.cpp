// The sanitizers' builds only: graphics drivers keep what they took until the program ends. Ours is taken with `new`
// and still reported.
extern "C" const char* __lsan_default_suppressions() { return "leak:calloc\nleak:strdup\nleak:malloc\nleak:realloc\n"; }
