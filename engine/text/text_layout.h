// Where the letters of a text stand: lines, sizes, places. Needs no screen.
// Places count from the lower left corner of the box, in its units; Y points up.
#pragma once
#include <string>

#include "engine/core/names.h"
#include "engine/text/font.h"
#include "engine/text/line_breaks.h"
#include "engine/text/rich_text.h"

enum class TextAlign { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight };
enum class TextOverflow { Show, Cut, Dots };  // what doesn't fit: runs past the box, is left out, or ends in "…"
SCENE_ENUM(TextAlign, TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight)
SCENE_ENUM(TextOverflow, Show, Cut, Dots)

struct TextFormat {
  std::string font = "Body";  // a role of the fonts
  float size = 24;
  Vec2 box;  // 0 wide: lines are as long as they get; 0 high: as many as there are
  TextAlign align = TextAlign::Middle;
  TextOverflow overflow = TextOverflow::Show;
  bool wrap = true;  // lines break where the box ends
  bool bold = false;
  float lineSpacing = 0;  // added between lines, in hundredths of the size
  float leastSize = 0;    // above 0: the largest size from here up to `size` that fits into the box
};

struct PlacedLetter {
  const Font* font = nullptr;
  uint32_t glyph = 0;
  uint32_t character = 0;  // its number among the text's letters
  Vec2 place;              // of its origin, on the baseline
  float size = 0, advance = 0;
  uint16_t look = 0;
  bool bold = false;
};

struct TextLine {
  size_t firstLetter = 0, lastLetter = 0;        // among the placed letters; last is one behind
  size_t firstCharacter = 0, lastCharacter = 0;  // among the text's letters, with the spaces and the break at its end
  float left = 0, width = 0;                     // without spaces at the end
  float baseline = 0, above = 0, below = 0;      // how far it reaches from the baseline
};

struct TextLayout {
  std::vector<PlacedLetter> letters;
  std::vector<TextLine> lines;
  Vec2 size;                                 // of all lines together
  float fontSize = 0;                        // found, when the size is automatic
  bool complete = true;                      // nothing was left out
  bool fits = true;                          // into the box, and no word is broken, or only where a compound is joined
  LineEnd worstEnd = LineEnd::BetweenWords;  // of all lines

  Vec2 CaretAt(size_t character) const;  // on the baseline, before that letter
  size_t LineOf(size_t character) const;
  size_t CharacterAt(Vec2 place) const;  // the letter border nearest to it
};

// A text's shapes at size 1. They stay good for every box and size, so that only new words cost shaping.
struct ShapedText {
  StyledText text;
  struct Letter {
    const Font* font;
    ShapedLetter shape;
  };
  std::vector<Letter> letters;
  std::vector<LineEnd> lineEnds;  // how well a line may end before that letter
};
ShapedText ShapeText(StyledText text, const std::string& fontRole);
TextLayout LayOutText(const ShapedText& text, const TextFormat& format);
// The same, but no word is left alone on the last line, and lines that stand centred get about equally long.
TextLayout LayOutEvenly(const ShapedText& text, const TextFormat& format);
