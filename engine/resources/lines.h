// Text files of the content that say one thing a line.
// What `read` throws about a line comes out with the file and the line's number before it.
#pragma once
#include <functional>
#include <string>

// Leaves out what stands behind "# "; without the space it may be a colour.
void ReadLines(const std::string& text, const std::string& file, const std::function<void(const std::string&)>& read);
