#include "tools/contact_sheet/sheets.h"

#include "tools/drawing/for_each.h"
#include "tools/pictures/bubbles.h"
#include "tools/pictures/pictures.h"

namespace {
// As the game uses them, large and small.
Image BubbleSheet(const std::vector<std::string>&) {
  std::vector<std::string> kinds = BubbleKinds();
  Drawing sheet = Rect(0, 0, 1600, 320, 0, Down({"#2f7fc4", "#32338c"}));
  for (size_t i = 0; i < kinds.size(); i++) {
    double x = 50 + double(i) * 100;
    sheet += Bubble(kinds[i]).At(x, 80, 0, 1.4) + Text(x, 156, kinds[i], {.size = 15}) + Bubble(kinds[i]).At(x, 200) +
             Bubble(kinds[i]).At(x, 270, 0, 0.4);
  }
  return Render(sheet, {0, 0, 1600, 320}, 1);
}
}  // namespace

const std::map<std::string, Sheet> sheets = {{"bubbles", BubbleSheet}};
