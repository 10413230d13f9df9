#include "game/economy/currency/currency_button.h"

#include "engine/core/testing.h"
#include "engine/scene/template.h"
#include "game/player_data/purse.h"

TEST(CurrencyButton, ButtonShowsTheCurrentBalanceAfterItWasHiddenDuringItsAnimation) {
  auto& pearls = Pearls();
  pearls = 100;
  Node* purse = Instantiate("Kit/Purse");
  purse->Add<CurrencyButton>();
  pearls = 2000;
  RunFrames(5);
  purse->SetActive(false);
  pearls = 500;
  purse->SetActive(true);
  RunFrames(50);
  EXPECT_EQ(purse->InChildren<Label>()->text, "500");
}
