// Empty on purpose: standard_headers.h is precompiled with the options of this file.
