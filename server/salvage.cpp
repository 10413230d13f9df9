#include "server/salvage.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <fstream>
#include <functional>
#include <list>
#include <string_view>
#include <utility>
#include <vector>

#include "server/damaged_file.h"
#include "server/sqlite.h"

namespace Backend {

namespace {

using Row = std::vector<SqlValue>;
struct Unreadable {};

// SQLite itself stops at the first page that it can't read, and finds nothing behind it. This reads each page for
// itself, as https://www.sqlite.org/fileformat.html has it.
class DamagedPages {
public:
  explicit DamagedPages(const std::string& name) : file(name, std::ios::binary) {
    std::string head(100, 0);
    file.read(head.data(), std::streamsize(head.size()));
    pageSize = Number(head, 16, 2) == 1 ? 65536 : Number(head, 16, 2);
    usable = pageSize - Number(head, 20, 1);
    file.seekg(0, std::ios::end);
    size = size_t(std::max(file.tellg(), std::streampos(0)));
    if (!file || pageSize < 512 || usable < 480) throw DamagedFile(name, "its first page can't be read");
    seen.resize(size / pageSize + 1);
  }

  // Tells of all rows of a table, in order; `gap` where there may have been more. One that SQLite numbers has its
  // number before it.
  void Read(size_t page, const std::function<void(Row)>& row, const std::function<void()>& gap) {
    try {
      const std::string content = Page(page);
      if (std::exchange(seen[page], true)) throw Unreadable();
      const size_t start = page == 1 ? 100 : 0, kind = Number(content, start, 1);
      const bool isNumbered = kind == 5 || kind == 13, hasChildren = kind == 2 || kind == 5;
      if (!isNumbered && !hasChildren && kind != 10) throw Unreadable();
      for (size_t i = 0; i < Number(content, start + 3, 2); i++) {
        size_t at = Number(content, start + (hasChildren ? 12 : 8) + 2 * i, 2);
        if (hasChildren) Read(Number(content, at, 4), row, gap), at += 4;
        if (kind == 5) continue;
        try {
          row(Cell(content, at, isNumbered));
        } catch (const Unreadable&) {
          gap();
        }
      }
      if (hasChildren) Read(Number(content, start + 8, 4), row, gap);
    } catch (const Unreadable&) {
      gap();
    }
  }

private:
  static uint64_t Number(std::string_view bytes, size_t at, size_t length) {
    if (at + length > bytes.size()) throw Unreadable();
    uint64_t number = 0;
    for (char byte : bytes.substr(at, length)) number = number << 8 | uint8_t(byte);
    return number;
  }
  static uint64_t ShortNumber(std::string_view bytes, size_t& at) {  // as long as it has to be
    uint64_t number = 0;
    for (int i = 0; i < 8; i++) {
      const uint64_t byte = Number(bytes, at++, 1);
      number = number << 7 | (byte & 127);
      if (byte < 128) return number;
    }
    return number << 8 | Number(bytes, at++, 1);
  }

  std::string Page(size_t number) {
    std::string content(pageSize, 0);
    file.clear();
    file.seekg(std::streamoff((number - 1) * pageSize));
    if (number == 0 || number >= seen.size() || !file.read(content.data(), std::streamsize(pageSize)))
      throw Unreadable();
    return content;
  }

  Row Cell(std::string_view page, size_t at, bool isNumbered) {
    const size_t length = ShortNumber(page, at);
    Row row;
    if (isNumbered) row.emplace_back(int64_t(ShortNumber(page, at)));
    const size_t most = isNumbered ? usable - 35 : (usable - 12) * 64 / 255 - 23, least = (usable - 12) * 32 / 255 - 23;
    if (length > size || at > page.size()) throw Unreadable();
    size_t here = length;
    if (length > most) {
      here = least + (length - least) % (usable - 4);
      if (here > most) here = least;
    }
    std::string content(page.substr(at, here));
    for (size_t next = length > here ? Number(page, at + here, 4) : 0; content.size() < length;) {
      const std::string more = Page(next);
      content += more.substr(4, std::min(usable - 4, length - content.size()));
      next = Number(more, 0, 4);
    }
    AddValues(row, content);
    return row;
  }

  static void AddValues(Row& row, std::string_view content) {
    size_t at = 0, value = ShortNumber(content, at);
    for (const size_t end = value; at < end;) {
      const uint64_t kind = ShortNumber(content, at);
      constexpr size_t lengths[] = {0, 1, 2, 3, 4, 6, 8, 8, 0, 0};
      const size_t length = kind >= 12 ? (kind - 12) / 2 : kind < 10 ? lengths[kind] : throw Unreadable();
      if (value + length > content.size()) throw Unreadable();
      if (kind >= 12 && kind % 2) row.emplace_back(std::string(content.substr(value, length)));
      else if (kind >= 12) row.emplace_back(length > 0 && content[value] != 0);
      else if (kind == 0) row.emplace_back();
      else if (kind == 7) row.emplace_back(std::bit_cast<double>(Number(content, value, 8)));
      else if (kind >= 8) row.emplace_back(int64_t(kind - 8));
      else row.emplace_back(int64_t(Number(content, value, length) << (64 - 8 * length)) >> (64 - 8 * length));
      value += length;
    }
  }

  std::ifstream file;
  size_t pageSize = 0, usable = 0, size = 0;
  std::vector<char> seen;
};

class Salvaging {
public:
  Salvaging(const std::string& copy, const std::string& damaged) : file(copy), pages(damaged) {
    std::vector<std::pair<std::string, size_t>> tables;
    Sqlite original(damaged);
    for (auto rows = original.Ask("SELECT name, rootpage FROM sqlite_master WHERE type = 'table'"); rows.Next();)
      tables.emplace_back(rows.Text(0), rows.Integer(1));
    file.Do("BEGIN IMMEDIATE");
    for (auto& [table, page] : tables) Take(table, page);
    file.Do("UPDATE account SET size = NULL");  // it is measured anew
    file.Do("COMMIT");
  }

private:
  void Take(const std::string& table, size_t page) {
    std::string columns, keys, asked;
    Row first, last;
    size_t count = 0;
    auto add = [&](const std::string& name, bool isKey, bool isNumber) {
      columns += (count++ ? ", " : "") + name;
      if (!isKey) return;
      keys += (first.empty() ? "" : ", ") + name, asked += first.empty() ? "?" : ", ?";
      first.push_back(isNumber ? SqlValue(INT64_MIN) : SqlValue("")),
          last.emplace_back(true);  // flags come last of all
    };
    auto all =
        file.Ask("SELECT '\"' || name || '\"', pk, type FROM pragma_table_info(?) ORDER BY pk = 0, pk, cid", table);
    while (all.Next()) {
      if (count == 0 && all.Integer(1) == 0) add("rowid", true, true);
      add(all.Text(0), all.Integer(1) > 0, all.Text(2) == "INTEGER");
    }
    const bool hasNumber = keys != "rowid" && first == Row{INT64_MIN};  // then SQLite's is that one
    const std::string key = '(' + keys + ')', given = '(' + asked + ')';
    const char* const remove =
        Keep("DELETE FROM " + table + " WHERE " + key + " > " + given + " AND " + key + " < " + given);
    const char* const find = Keep("SELECT " + columns + " FROM " + table + " WHERE " + key + " = " + given);
    std::string places = "?";
    for (size_t i = 1; i < count; i++) places += ", ?";
    const char* const put = Keep("INSERT OR REPLACE INTO " + table + '(' + columns + ") VALUES(" + places + ')');

    Row before = first;
    bool isWhole = true;  // since that one
    auto removeUpTo = [&](const Row& next) {
      Row between = before;
      between.insert(between.end(), next.begin(), next.end());
      if (std::exchange(isWhole, true)) file.Do(remove, between);
      before = next;
    };
    pages.Read(
        page,
        [&](Row row) {
          if (hasNumber && row.size() > 1) row.erase(row.begin() + 1);  // it is empty there
          if (row.size() > count) throw Unreadable();
          row.resize(count);
          const Row its(row.begin(), row.begin() + long(first.size()));
          if (its <= before) throw Unreadable();
          removeUpTo(its);
          bool isKnown = true;
          {
            auto known = file.Ask(find, its);
            isKnown = known.Next();
            for (size_t i = 0; isKnown && i < count; i++) isKnown = known.Value(int(i)) == row[i];
          }
          if (!isKnown) file.Do(put, row);
        },
        [&] { isWhole = false; });
    removeUpTo(last);
  }

  const char* Keep(std::string sql) { return texts.emplace_back(std::move(sql)).c_str(); }

  std::list<std::string> texts;  // statements are known by their addresses
  Sqlite file;
  DamagedPages pages;
};

}  // namespace

void Salvage(const std::string& copy, const std::string& damaged) { Salvaging(copy, damaged); }

}  // namespace Backend
