#include "engine/text/text.h"

#include "engine/text/lettering.h"
#include "engine/ui/testing.h"

namespace {

struct LetterCounter : PlainPainter {  // counts the quads that texts take
  void Mesh(const Texture&, std::span<const Vertex> vertices, std::span<const uint16_t>) override {
    quads += int(vertices.size() / 4), last = vertices.data();
  }
  const Vertex* last = nullptr;
};

struct TextTest : CanvasTest {
  template <class T> T* Add(const std::string& words) {
    auto text = Put("Text", {0, 0}, {400, 100})->template Add<T>();
    text->text = words;
    return text;
  }
  static int Quads(Graphic* text) {
    LetterCounter painter;
    text->Draw(painter, text->node->World(), text->node->LocalBox(), 1);
    return painter.quads;
  }
};

}  // namespace

TEST_F(TextTest, OnlyRichTextReadsTags) {
  EXPECT_EQ(Quads(Add<Text>("<b>me</b>")), 9);
  EXPECT_EQ(Quads(Add<RichText>("<b>me</b>")), 2);
  EXPECT_EQ(canvas->node->InChildren<RichText>()->text, "<b>me</b>");
}

TEST_F(TextTest, TextChangesWithTheLanguage) {
  auto text = Add<Text>("LK.Go");
  EXPECT_EQ(Quads(text), 5);  // without a language, the text shows its key
  SetTextLanguage("Korean", [](const std::string& key) { return key == "LK.Go" ? "<b>가자</b>" : key; });
  EXPECT_EQ(Quads(text), 2);
}

TEST_F(TextTest, TextMeshIsCachedUntilSomethingChanges) {
  auto text = Add<Text>("Ready?");
  LetterCounter first, second;
  text->style = "Heading";
  text->Draw(first, text->node->World(), text->node->LocalBox(), 1);
  EXPECT_EQ(first.quads, 6 * 3);  // each letter takes three quads: lowered outline, outline, letter
  Vertex kept = *first.last;
  text->Draw(second, text->node->World(), text->node->LocalBox(), 1);
  EXPECT_EQ(second.last, first.last);
  text->shownLetters = 2;
  EXPECT_EQ(Quads(text), 2 * 3);
  text->shownLetters = -1;
  text->node->rect->position.x += 10;
  text->Draw(second, text->node->World(), text->node->LocalBox(), 1);
  EXPECT_NEAR(second.last->place.x, kept.place.x + 10, 0.001f);
}

TEST_F(TextTest, WideOutlineDoesNotTurnSmallLettersIntoBoxes) {
  auto text = Add<Text>("Coral");
  text->fontSize = 10;
  LetterCounter painter;
  text->DrawOutline(painter, text->node->World(), text->node->LocalBox(), {}, 3);
  // With a smaller edge, the outline would tint the letters' whole boxes.
  EXPECT_GE(painter.last->edge, painter.last->softness);
}
