#include "server/salvage.h"

#include <cstdint>
#include <list>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "server/damaged_pages.h"
#include "server/sqlite.h"

namespace Backend {

namespace {

using Row = DamagedPages::Row;

// Callers' texts came as JSON. What is none any more was written over.
void CheckText(const SqlValue& value) {
  try {
    if (auto text = std::get_if<std::string>(&value)) nlohmann::json(*text).dump();
  } catch (const nlohmann::json::exception&) {
    throw DamagedPages::Unreadable();
  }
}

class Salvaging {
public:
  Salvaging(const std::string& copy, const std::string& damaged) : file(copy), pages(damaged) {
    struct Tree {
      std::string table;  // "": an index
      size_t page;
    };
    std::vector<Tree> trees, torn;
    {
      Sqlite original(damaged);
      for (auto rows =
               original.Ask("SELECT iif(type = 'table', name, ''), rootpage FROM sqlite_master WHERE rootpage > 0");
           rows.Next();)
        trees.push_back({rows.Text(0), size_t(rows.Integer(1))});
    }
    file.Do("BEGIN IMMEDIATE");
    for (const Tree& tree : trees) {
      const size_t lost = pages.Lost();
      auto read = [&](auto row, auto gap) { pages.Read(tree.page, row, gap); };
      if (tree.table.empty()) read([](Row) {}, [] {});
      else Take(tree.table, read);
      if (pages.Lost() > lost) torn.push_back(tree);
    }
    if (torn.size() == 1 && !torn[0].table.empty())  // then all loose pages are of this one
      Take(torn[0].table, [&](auto row, auto gap) { pages.ReadLoose(row, gap); });
    file.Do("UPDATE account SET size = NULL");  // it is measured anew
    file.Do("COMMIT");
  }

private:
  template <class Read> void Take(const std::string& table, Read read) {
    std::string columns, keys, asked;
    Row first, last;
    size_t count = 0;
    auto add = [&](const std::string& name, bool isKey, bool isNumber) {
      columns += (count++ ? ", " : "") + name;
      if (!isKey) return;
      keys += (first.empty() ? "" : ", ") + name, asked += first.empty() ? "?" : ", ?";
      first.push_back(isNumber ? SqlValue(INT64_MIN) : SqlValue(""));
      last.emplace_back(true);  // flags come last of all
    };
    auto all =
        file.Ask("SELECT '\"' || name || '\"', pk, type FROM pragma_table_info(?) ORDER BY pk = 0, pk, cid", table);
    while (all.Next()) {
      if (count == 0 && all.Integer(1) == 0) add("rowid", true, true);
      add(all.Text(0), all.Integer(1) > 0, all.Text(2) == "INTEGER");
    }
    if (count == 0) return;                                                // it isn't in the copy
    const bool hasNumber = keys != "rowid" && first == Row(1, INT64_MIN);  // then SQLite's is that one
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
    read(
        [&](Row row) {
          if (hasNumber && row.size() > 1) row.erase(row.begin() + 1);  // it is empty there
          if (row.size() > count) throw DamagedPages::Unreadable();
          row.resize(count);
          const Row its(row.begin(), row.begin() + long(first.size()));
          if (its <= before) throw DamagedPages::Unreadable();
          removeUpTo(its);
          bool isKnown = true;
          {
            auto known = file.Ask(find, its);
            isKnown = known.Next();
            for (size_t i = 0; isKnown && i < count; i++) isKnown = known.Value(int(i)) == row[i];
          }
          if (isKnown) return;
          for (const SqlValue& value : row) CheckText(value);
          file.Do(put, row);
        },
        [&] { isWhole = false, before = first; });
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
