// The game's fonts and text styles, as content/text/lettering.xml names them, and the language that texts are in.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/text/font.h"

// Which font files draw a role's letters ("Heading", "Body"). Latin and Korean letters look in `letters` first, Chinese
// and Japanese ones in the language's own list; each goes on to the other list for what the first doesn't have.
struct FontRole {
  std::vector<std::string> letters, cjk;
  std::map<std::string, std::vector<std::string>> cjkOf;  // by language
};

struct TextStyle {
  std::string font = "Body";
  float size = 24;
  float bolder = 0;           // widens the letters on each side, in parts of the size
  Color top, middle, bottom;  // down the height of a capital; one colour for most
  float edge = 0;             // its outline's width beyond the letter, as a part of the size
  Color edgeColor;
  float drop = 0;  // the outline stands there once more, so much lower
};

const TextStyle& FindTextStyle(const std::string& name);  // "Body", and one line in the log, when there is none

// The face that has this letter for this role in the present language; one without it when none has.
const Font& FontFor(const std::string& role, char32_t letter);
bool HasShapes(const std::string& text);  // for all its letters; else boxes stand there, or nothing

// The language by its system name ("Korean"), and what a text that begins with "LK." says in it. All texts on screen
// follow at once. Call it again when the language's texts changed.
void SetTextLanguage(const std::string& language, std::function<std::string(const std::string& key)> lookUp);
std::string Translated(const std::string& text);  // itself when it is no key
uint32_t TextLanguageChanges();                   // another number after each SetTextLanguage
