// SQLite itself stops at the first page of a file that it can't read, and finds nothing behind it. This reads each page
// for itself, as https://www.sqlite.org/fileformat.html has it.
#pragma once
#include <cstddef>
#include <fstream>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "server/sqlite.h"

namespace Backend {

class DamagedPages {
public:
  using Row = std::vector<SqlValue>;
  struct Unreadable {};  // whoever gets a row may throw it, too
  using TakeRow = std::function<void(Row)>;
  using Gap = std::function<void()>;  // here may have been more

  explicit DamagedPages(const std::string& file);

  // Tells of all rows of a table, in order, from its first page on. One that SQLite numbers has its number before it.
  void Read(size_t page, const TakeRow& row, const Gap& gap);
  size_t Lost() const { return lost; }  // pages, and with them the way to those that they led to

  // The same of all pages that nothing leads to any more, between gaps.
  void ReadLoose(const TakeRow& row, const Gap& gap);

private:
  std::string Page(size_t number);
  Row Cell(std::string_view page, size_t at, bool isNumbered);
  bool MarkFree();

  std::ifstream file;
  size_t pageSize = 0, usable = 0, size = 0, lost = 0;
  std::vector<char> seen;
};

}  // namespace Backend
