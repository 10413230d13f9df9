// Sends what the server has not taken yet, the record first. A value that it will never take must not hold up the
// others: it is found by halves, and given up.
#pragma once
#include <functional>

struct CloudError;

void SendChanges(std::function<void(bool success, const CloudError& error)> onResult);
