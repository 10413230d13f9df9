// Measures the time that it takes to draw texts: new letters, changing numbers, and words that stay as they are.
#include <benchmark/benchmark.h>

#include "engine/text/letter_atlas.h"
#include "engine/text/text.h"
#include "engine/ui/test_doubles.h"

namespace {

void DrawNewLetters(benchmark::State& state) {  // as on the first screen, where each letter is new
  std::u32string letters = U"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  auto font = Font::Open("BMJUA_ttf.ttf");
  std::vector<ShapedLetter> shapes;
  font->Shape(letters, 0, letters.size(), shapes);
  for (auto _ : state) {
    LetterAtlas atlas;
    for (const ShapedLetter& shape : shapes) benchmark::DoNotOptimize(atlas.Find(*font, shape.glyph));
  }
}
BENCHMARK(DrawNewLetters)->Unit(benchmark::kMillisecond);

void Draw(benchmark::State& state, bool changing) {
  auto node = new Node("Score");
  node->rect = std::make_unique<RectPlace>(RectPlace{.size = {300, 60}});
  Text* text = node->Add<Text>();
  text->style = "Heading";
  text->text = "38,400 points";
  PlainPainter painter;
  int score = 0;
  for (auto _ : state) {
    if (changing) text->text = std::to_string(++score);
    text->Draw(painter, node->World(), node->LocalBox(), 1);
  }
  DestroyNow(node);
}
BENCHMARK_CAPTURE(Draw, ChangingNumber, true);
BENCHMARK_CAPTURE(Draw, UnchangedWords, false);

}  // namespace
