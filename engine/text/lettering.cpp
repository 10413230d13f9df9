#include "engine/text/lettering.h"

#include <pugixml.hpp>

#include <algorithm>
#include <set>
#include <sstream>
#include <unordered_map>

#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/names.h"
#include "engine/resources/files.h"
#include "engine/text/line_breaks.h"
#include "engine/text/rich_text.h"

namespace {

constexpr const char* file = "text/lettering.xml";

struct Lettering {
  std::map<std::string, FontRole> roles;
  std::map<std::string, TextStyle> styles;
};

std::vector<std::string> Words(const std::string& text) {
  std::istringstream stream(text);
  return {std::istream_iterator<std::string>(stream), {}};
}

Color ColorOf(const std::string& text) {
  Color color;
  if (!ParseText(text, color)) throw std::runtime_error('"' + text + "\" is no colour; write #RRGGBB");
  return color;
}

TextStyle ReadStyle(const pugi::xml_node& node) {
  static const std::set<std::string> known{"name", "font", "size", "bolder", "colors", "edge", "edgeColor", "drop"};
  for (const pugi::xml_attribute& attribute : node.attributes())
    if (!known.contains(attribute.name()))
      throw std::runtime_error(std::string("a style has no \"") + attribute.name() + '"');
  TextStyle style;
  style.font = node.attribute("font").as_string("Body");
  style.size = node.attribute("size").as_float(24);
  style.bolder = node.attribute("bolder").as_float();
  std::vector<std::string> colors = Words(node.attribute("colors").as_string("#ffffff"));
  if (colors.size() != 1 && colors.size() != 3) throw std::runtime_error("a style has one colour or three");
  style.top = ColorOf(colors.front()), style.middle = ColorOf(colors[colors.size() / 2]),
  style.bottom = ColorOf(colors.back());
  style.edge = node.attribute("edge").as_float();
  style.edgeColor = ColorOf(node.attribute("edgeColor").as_string("#1d1242"));
  style.drop = node.attribute("drop").as_float();
  return style;
}

Lettering ReadLettering() {
  Lettering lettering;
  // Defaults, in case the file is damaged
  lettering.roles["Body"] = {{"NanumSquareRoundB.ttf"}, {"NotoSansCJK-Bold.ttc#0"}, {}};
  lettering.styles["Body"];
  pugi::xml_document document;
  pugi::xml_parse_result result = document.load_file(ContentFile(file).c_str());
  if (!result) {
    LogError(std::string(file) + " can't be read: " + result.description());
    return lettering;
  }
  for (const pugi::xml_node& node : document.child("lettering")) {
    std::string name = node.attribute("name").as_string();
    if (node.name() == std::string("font")) {
      FontRole& role = lettering.roles[name];
      role.letters = Words(node.attribute("letters").as_string());
      role.cjk = Words(node.attribute("cjk").as_string());
      for (const pugi::xml_node& own : node.children("in"))
        role.cjkOf[own.attribute("language").as_string()] = Words(own.attribute("cjk").as_string());
    } else {
      try {
        lettering.styles[name] = ReadStyle(node);
      } catch (const std::exception& error) {
        LogError(std::string(file) + ": style " + name + ": " + error.what());
      }
    }
  }
  return lettering;
}

const Lettering& TheLettering() {
  static const Lettering lettering = ReadLettering();
  return lettering;
}

// Open fonts live as long as the program: letters already drawn point to them.
const Font* OpenFont(const std::string& name) {
  static std::map<std::string, std::unique_ptr<Font>> open;
  auto [entry, isNew] = open.try_emplace(name);
  if (isNew && !(entry->second = Font::Open(name)))
    LogWarning("The font " + name + " is not installed; another one is used.");
  return entry->second.get();
}

struct Language {
  std::string name = "English";
  std::function<std::string(const std::string&)> lookUp;
  uint32_t changes = 0;
  std::map<std::string, std::unordered_map<char32_t, const Font*>> fonts;  // fonts found so far, by role and letter
};
Global<Language> language;

const Font* FindFont(const FontRole& role, char32_t letter) {
  auto own = role.cjkOf.find(language->name);
  const std::vector<std::string>* lists[] = {&role.letters, own != role.cjkOf.end() ? &own->second : &role.cjk,
                                             &role.cjk};
  if (IsChineseOrJapanese(letter)) std::swap(lists[0], lists[1]);
  for (const std::vector<std::string>* list : lists)
    for (const std::string& name : *list)
      if (const Font* font = OpenFont(name); font && font->Has(letter)) return font;
  return nullptr;
}

}  // namespace

const TextStyle& FindTextStyle(const std::string& name) {
  const auto& styles = TheLettering().styles;
  if (auto style = styles.find(name); style != styles.end()) return style->second;
  static std::set<std::string> missing;
  if (missing.insert(name).second) LogError("There is no text style \"" + name + "\" in " + file);
  return styles.at("Body");
}

const Font& FontFor(const std::string& role, char32_t letter) {
  auto [entry, isNew] = language->fonts[role].try_emplace(letter);
  if (isNew) {
    const auto& roles = TheLettering().roles;
    auto found = roles.find(role);
    const FontRole& list = found != roles.end() ? found->second : roles.at("Body");
    entry->second = FindFont(list, letter);
    if (!entry->second) entry->second = FindFont(list, U'A');  // this font draws its sign for a missing letter instead
    if (!entry->second) throw std::runtime_error("No font of the game is installed; see packages.txt");
  }
  return *entry->second;
}

bool HasShapes(const std::string& text) {
  return std::ranges::all_of(ReadPlainText(text).letters,
                             [](char32_t letter) { return FontFor("Body", letter).Has(letter); });
}

void SetTextLanguage(const std::string& name, std::function<std::string(const std::string& key)> lookUp) {
  language = Language{name, std::move(lookUp), language->changes + 1, {}};
}

std::string Translated(const std::string& text) {
  return language->lookUp && text.starts_with("LK.") ? language->lookUp(text) : text;
}

uint32_t TextLanguageChanges() { return language->changes; }
