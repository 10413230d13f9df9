#include "engine/text/line_breaks.h"

#include <unicode/brkiter.h>

#include <string_view>

namespace {

constexpr std::u32string_view notAtStart =
    U"!%),.:;?]}"
    U"°»’”‥…‰℃、。々〉》」』】〕〗〟〻ー・ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ！％），．：；？］｝～｡｣､･♪♫";
constexpr std::u32string_view notAtEnd = U"([{$£¥«‘“〈《「『【〔〖〝（［｛＄￥｢";
constexpr std::u32string_view hyphens = U"-\u2010\u2013\u2014\u00ad";

bool Among(std::u32string_view signs, char32_t c) { return signs.find(c) != signs.npos; }
bool IsDigit(char32_t c) { return c >= U'0' && c <= U'9'; }

bool MayBreak(char32_t before, char32_t after) {
  if (IsSpace(after)) return false;  // spaces hang at the line's end
  if (IsSpace(before)) return true;
  if (Among(notAtStart, after) || Among(notAtEnd, before)) return false;
  if (Among(hyphens, before)) return !IsDigit(after);
  return IsChineseOrJapanese(before) || IsChineseOrJapanese(after);
}

bool IsKana(char32_t c) { return c >= 0x3041 && c < 0x3100; }

// Japanese keeps its phrases whole, as nothing between its letters shows where a word ends.
void JoinPhrases(std::span<const char32_t> text, std::vector<bool>& breaks) {
  UErrorCode error = U_ZERO_ERROR;
  static const std::unique_ptr<icu::BreakIterator> phrases(
      icu::BreakIterator::createLineInstance("ja@lw=phrase", error));
  if (!phrases) return;
  const auto letters = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()), int(text.size()));
  phrases->setText(letters);  // which it only refers to
  for (int i = 0, place = 0; i < int(text.size()); place += U16_LENGTH(text[size_t(i++)]))
    if (breaks[size_t(i)] && !phrases->isBoundary(place)) breaks[size_t(i)] = false;
}

}  // namespace

bool IsSpace(char32_t letter) {
  return letter == U' ' || letter == U'\t' || letter == 0x200b || letter == 0x3000 || letter == U'\n';
}

bool IsChineseOrJapanese(char32_t c) {
  return (c >= 0x2e80 && c < 0x3130) || (c >= 0x3190 && c < 0xa4d0) || (c >= 0xf900 && c < 0xfb00) ||
         (c >= 0xfe30 && c < 0xfe50) || (c >= 0xff00 && c < 0xffa0) || (c >= 0x20000 && c < 0x40000);
}

std::vector<bool> FindLineBreaks(std::span<const char32_t> text) {
  std::vector<bool> breaks(text.size());
  for (size_t i = 1; i < text.size(); ++i) breaks[i] = MayBreak(text[i - 1], text[i]);
  if (std::ranges::any_of(text, IsKana)) JoinPhrases(text, breaks);
  return breaks;
}
