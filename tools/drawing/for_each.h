// A parallel loop on all cores. Nested calls share the cores.
#pragma once
#include <cstddef>
#include <functional>

// Calls work(0) to work(count - 1) in any order and waits for all. Then it throws the first exception, if there was
// one.
void ForEach(size_t count, const std::function<void(size_t)>& work);
