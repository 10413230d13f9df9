#include "game/economy/currency/flying_coins.h"

#include "engine/motion/moves.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

void FlyingCoins::SetNextStart(const Node* pack) { nextStart = ScreenBox(pack).Middle(); }

void FlyingCoins::FlyInto(const Node* purse, Picture* coin, int count) {
  auto sheet = Instantiate("Menus/FlyingCoins")->Get<FlyingCoins>();
  const Box box = ScreenBox(purse);
  // The coins fly to the icon at the left end of `purse`.
  const Vec2 end = sheet->node->Get<Canvas>()->FromPixels({box.min.x + box.Size().y / 2, box.Middle().y});
  const auto pack = std::exchange(*nextStart, {});
  const Vec2 start = pack ? sheet->node->Get<Canvas>()->FromPixels(*pack) : Vec2{};
  for (int i = 0; i < count; i++) sheet->FlyCoin(coin, i, start, end);
  Sequence gone(sheet);
  gone.RealTime();
  gone.Wait(2).Then([sheet] { Destroy(sheet->node); });
}

void FlyingCoins::FlyCoin(Picture* picture, int number, Vec2 start, Vec2 purse) {
  auto coin = new Node("Coin", node);
  coin->rect = std::make_unique<RectPlace>();
  coin->rect->size = {56, 56};
  coin->rect->position = start;
  auto image = coin->Add<Image>();
  image->picture = picture;
  image->touchable = false;
  const float angle = 2.4f * float(number);  // each coin starts in another direction
  Sequence steps(this);
  steps.RealTime();
  steps.Append(Scale(coin, 0, 0.2f).Ease(Ease::OutBack).Backwards());
  steps.Join(Move(coin, start + Vec2{std::cos(angle), std::sin(angle)} * 90, 0.3f).Ease(Ease::OutCubic));
  steps.Wait(0.05f * float(number)).Append(Move(coin, purse, 0.4f).Ease(Ease::InCubic));
  steps.Append(Scale(coin, 0, 0.1f));
}

SCENE_NAMES(FlyingCoins)
