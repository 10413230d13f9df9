#include "engine/graphics/atlas/atlas_file.h"

#include <lz4.h>
#include <lz4hc.h>

#include <fstream>

namespace {
constexpr std::string_view mark = "VATLAS02";

// Numbers stand in the file as they stand in memory: every machine we run on is little-endian.
class Writer {
public:
  std::string bytes;
  template <class... T>
  void Put(const T&... values) {
    (bytes.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
  }
  void Put(const std::string& text) { Put(uint16_t(text.size())), bytes += text; }
};

class Reader {
public:
  explicit Reader(std::span<const char> bytes) : rest(bytes) {}
  std::span<const char> Take(size_t count) {
    if (count > rest.size()) throw std::runtime_error("ends too early");
    auto taken = rest.first(count);
    rest = rest.subspan(count);
    return taken;
  }
  template <class... T>
  void Get(T&... values) {
    (std::memcpy(&values, Take(sizeof values).data(), sizeof values), ...);
  }
  void Get(std::string& text) {
    uint16_t size;
    Get(size);
    auto letters = Take(size);
    text.assign(letters.begin(), letters.end());
  }

private:
  std::span<const char> rest;
};

// One list of fields serves both ways.
template <class Stream, class Picture>
void Fields(Stream&& each, Picture& p) {
  each(p.name);
  each(p.page, p.x, p.y, p.width, p.height, p.left, p.top, p.fullWidth, p.fullHeight, p.pixelsPerUnit, p.pivot,
       p.border);
}

std::vector<char> ReadAll(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary | std::ios::ate);
  if (!in) throw std::runtime_error("can't be opened");
  std::vector<char> content(size_t(in.tellg()));
  in.seekg(0).read(content.data(), std::streamsize(content.size()));
  if (!in) throw std::runtime_error("can't be read");
  return content;
}
}  // namespace

AtlasFile::AtlasFile(const std::filesystem::path& file) : source(file.string()) {
  try {
    content = ReadAll(file);
    Reader in(content);
    auto start = in.Take(mark.size());
    if (!std::ranges::equal(start, mark))
      throw std::runtime_error("is no atlas of this version; build the content anew");
    uint32_t pictureCount, pageCount;
    in.Get(pictureCount, pageCount);
    for (uint32_t i = 0; i < pageCount; i++) {
      PackedPage page;
      uint32_t size;
      in.Get(page.width, page.height, size);
      page.bytes = in.Take(size);
      packed.push_back(page);
    }
    for (uint32_t i = 0; i < pictureCount; i++) {
      AtlasPicture& p = pictures.emplace_back();
      Fields([&](auto&... fields) { in.Get(fields...); }, p);
      if (p.width &&
          (p.page >= pageCount || p.x + p.width > packed[p.page].width || p.y + p.height > packed[p.page].height))
        throw std::runtime_error("has " + p.name + " outside its page");
    }
  } catch (const std::runtime_error& fault) { throw std::runtime_error("Atlas " + source + " " + fault.what()); }
}

AtlasPage AtlasFile::Page(size_t index) const {
  const PackedPage& from = packed.at(index);
  AtlasPage page{from.width, from.height, std::vector<uint8_t>(size_t(from.width) * from.height * 4)};
  int size = LZ4_decompress_safe(from.bytes.data(), reinterpret_cast<char*>(page.pixels.data()), int(from.bytes.size()),
                                 int(page.pixels.size()));
  if (size != int(page.pixels.size())) throw std::runtime_error("Atlas " + source + " has a damaged page");
  return page;
}

void AtlasFile::Write(const std::filesystem::path& file, std::span<const AtlasPicture> pictures,
                      std::span<const AtlasPage> pages) {
  Writer out;
  out.bytes = mark;
  out.Put(uint32_t(pictures.size()), uint32_t(pages.size()));
  for (const AtlasPage& page : pages) {
    std::vector<char> packed(size_t(LZ4_compressBound(int(page.pixels.size()))));
    int size = LZ4_compress_HC(reinterpret_cast<const char*>(page.pixels.data()), packed.data(),
                               int(page.pixels.size()), int(packed.size()), LZ4HC_CLEVEL_DEFAULT);
    out.Put(page.width, page.height, uint32_t(size));
    out.bytes.append(packed.data(), size_t(size));
  }
  for (const AtlasPicture& p : pictures) Fields([&](const auto&... fields) { out.Put(fields...); }, p);

  // Under its own name only when complete: a game that runs meanwhile never sees half a file.
  std::filesystem::path draft = file;
  draft += ".new";
  std::filesystem::create_directories(file.parent_path());
  std::ofstream stream(draft, std::ios::binary);
  stream.write(out.bytes.data(), std::streamsize(out.bytes.size()));
  stream.close();
  if (!stream) throw std::runtime_error("Can't write " + draft.string());
  std::filesystem::rename(draft, file);
}
