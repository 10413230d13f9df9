#include "engine/text/rich_text.h"

#include "engine/core/names.h"
#include "engine/core/testing.h"

namespace {

// Returns the text's letters, with {size scale bold colour} wherever their look changes.
std::string Describe(const StyledText& text) {
  std::string result;
  int look = 0;
  for (size_t i = 0; i < text.letters.size(); ++i) {
    if (text.look[i] != look) {
      look = text.look[i];
      const LetterLook& l = text.looks[size_t(look)];
      result += "{" + (l.size ? std::to_string(int(l.size)) : "") +
                (l.scale != 1 ? "x" + std::to_string(int(std::lround(l.scale * 100))) : "") + (l.bold ? "b" : "") +
                (l.ownColor ? FormatText(l.color) : "") + "}";
    }
    char32_t c = text.letters[i];
    result += c == U'\n' ? '|' : c < 128 ? char(c) : '?';
  }
  return result;
}

}  // namespace

TEST(RichText, TagsSetSizeBoldAndColour) {
  const std::pair<const char*, const char*> cases[] = {
      {"<color=#EED58EFF>us</color>!", "{#EED58EFF}us{}!"},
      {"<color #ff0000>Hot</color>", "{#FF0000FF}Hot"},
      {"<color=white>a<color=#00FF0080>b</color>c", "{#FFFFFFFF}a{#00FF0080}b{#FFFFFFFF}c"},
      {"<size=50%>x </size>3", "{x50}x {}3"},
      {"<size=21>a<size=22>b</size><size=50%>c</size>d", "{21}a{22}b{21x50}c{21}d"},
      {"<b>a<BR>b</b>c", "{b}a|b{}c"},
      {"one\r\ntwo\n\rthree", "one|two|three"},
      {"a < b, <3 <foo> <color=#12> <size=0> <size=9999> </i> <b",
       "a < b, <3 <foo> <color=#12> <size=0> <size=9999> </i> <b"},
      {"</b></color></size>x", "{}x"},
  };
  for (auto [text, expected] : cases) EXPECT_EQ(Describe(ReadRichText(text)), expected) << text;
  EXPECT_EQ(Describe(ReadPlainText("<b>a</b>")), "<b>a</b>");
}

TEST(RichText, TagsInPlayersNamesHaveNoEffect) {
  std::string name = "<size=900><b>\xff\xe2\x82";  // tags and broken UTF-8
  StyledText text = ReadRichText("<b>" + EscapeTags(name) + "</b>");
  std::u32string seen;
  for (char32_t c : text.letters)
    if (c != 0x2060) seen += c;
  EXPECT_EQ(seen, U"<size=900><b>\xfffd\xfffd\xfffd");
  EXPECT_EQ(text.looks.size(), 2u);
}

TEST(RichText, TypingEffectNeverCutsATag) {
  std::string to = "<color=#FF0000>Yes</color><br>no";
  EXPECT_EQ(TypedOver("", to, 0), "");
  EXPECT_EQ(TypedOver("", to, 0.34f), "<color=#FF0000>Ye</color>");
  EXPECT_EQ(TypedOver("12345678", to, 0.5f), "<color=#FF0000>Yes</color>5678");
  EXPECT_EQ(TypedOver("a much longer text than the other", to, 1), to);
}
