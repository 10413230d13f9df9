#include "server/damaged_pages.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <utility>

#include "server/damaged_file.h"

namespace Backend {

namespace {

uint64_t NumberAt(std::string_view bytes, size_t at, size_t length) {
  if (at + length > bytes.size()) throw DamagedPages::Unreadable();
  uint64_t number = 0;
  for (char byte : bytes.substr(at, length)) number = number << 8 | uint8_t(byte);
  return number;
}
uint64_t ShortNumber(std::string_view bytes, size_t& at) {  // as long as it has to be
  uint64_t number = 0;
  for (int i = 0; i < 8; i++) {
    const uint64_t byte = NumberAt(bytes, at++, 1);
    number = number << 7 | (byte & 127);
    if (byte < 128) return number;
  }
  return number << 8 | NumberAt(bytes, at++, 1);
}

void AddValues(DamagedPages::Row& row, std::string_view content) {
  size_t at = 0, value = ShortNumber(content, at);
  for (const size_t end = value; at < end;) {
    const uint64_t kind = ShortNumber(content, at);
    constexpr size_t lengths[] = {0, 1, 2, 3, 4, 6, 8, 8, 0, 0};
    const size_t length = kind >= 12 ? (kind - 12) / 2 : kind < 10 ? lengths[kind] : throw DamagedPages::Unreadable();
    if (value + length > content.size()) throw DamagedPages::Unreadable();
    if (kind >= 12 && kind % 2) row.emplace_back(std::string(content.substr(value, length)));
    else if (kind >= 12) row.emplace_back(length > 0 && content[value] != 0);
    else if (kind == 0) row.emplace_back();
    else if (kind == 7) row.emplace_back(std::bit_cast<double>(NumberAt(content, value, 8)));
    else if (kind >= 8) row.emplace_back(int64_t(kind - 8));
    else row.emplace_back(int64_t(NumberAt(content, value, length) << (64 - 8 * length)) >> (64 - 8 * length));
    value += length;
  }
}

}  // namespace

DamagedPages::DamagedPages(const std::string& name) : file(name, std::ios::binary) {
  std::string head(100, 0);
  file.read(head.data(), std::streamsize(head.size()));
  pageSize = NumberAt(head, 16, 2) == 1 ? 65536 : NumberAt(head, 16, 2);
  usable = pageSize - NumberAt(head, 20, 1);
  file.seekg(0, std::ios::end);
  size = size_t(std::max(file.tellg(), std::streampos(0)));
  if (!file || pageSize < 512 || usable < 480) throw DamagedFile(name, "its first page can't be read");
  seen.resize(size / pageSize + 1);
}

void DamagedPages::Read(size_t page, const TakeRow& row, const Gap& gap) {
  try {
    const std::string content = Page(page);
    if (std::exchange(seen[page], true)) throw Unreadable();
    const size_t start = page == 1 ? 100 : 0, kind = NumberAt(content, start, 1);
    const bool isNumbered = kind == 5 || kind == 13, hasChildren = kind == 2 || kind == 5;
    if (!isNumbered && !hasChildren && kind != 10) throw Unreadable();
    for (size_t i = 0; i < NumberAt(content, start + 3, 2); i++) {
      size_t at = NumberAt(content, start + (hasChildren ? 12 : 8) + 2 * i, 2);
      if (hasChildren) Read(NumberAt(content, at, 4), row, gap), at += 4;
      if (kind == 5) continue;
      try {
        row(Cell(content, at, isNumbered));
      } catch (const Unreadable&) {
        gap();
      }
    }
    if (hasChildren) Read(NumberAt(content, start + 8, 4), row, gap);
  } catch (const Unreadable&) {
    lost++;
    gap();
  }
}

std::string DamagedPages::Page(size_t number) {
  std::string content(pageSize, 0);
  file.clear();
  file.seekg(std::streamoff((number - 1) * pageSize));
  if (number == 0 || number >= seen.size() || !file.read(content.data(), std::streamsize(pageSize))) throw Unreadable();
  return content;
}

DamagedPages::Row DamagedPages::Cell(std::string_view page, size_t at, bool isNumbered) {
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
  for (size_t next = length > here ? NumberAt(page, at + here, 4) : 0; content.size() < length;) {
    const std::string more = Page(next);
    content += more.substr(4, std::min(usable - 4, length - content.size()));
    next = NumberAt(more, 0, 4);
    if ((next == 0) != (content.size() == length) || more.find_first_not_of('\0') == more.npos) throw Unreadable();
  }
  AddValues(row, content);
  return row;
}

// Free ones hold what was once.
bool DamagedPages::MarkFree() {
  try {
    const std::string head = Page(1);
    size_t free = NumberAt(head, 36, 4);
    for (size_t list = NumberAt(head, 32, 4); list != 0;) {
      const std::string content = Page(list);
      seen[list] = true;
      const size_t count = NumberAt(content, 4, 4);
      if (count >= free) return false;
      for (size_t i = 0; i < count; i++) {
        const size_t page = NumberAt(content, 8 + 4 * i, 4);
        if (page >= seen.size()) return false;
        seen[page] = true;
      }
      free -= count + 1;
      list = NumberAt(content, 0, 4);
    }
    return free == 0;
  } catch (const Unreadable&) {
    return false;
  }
}

void DamagedPages::ReadLoose(const TakeRow& row, const Gap& gap) {
  gap();
  if (!MarkFree()) return;
  for (size_t page = 2; page < seen.size(); page++)
    if (!seen[page]) Read(page, row, gap), gap();
}

}  // namespace Backend
