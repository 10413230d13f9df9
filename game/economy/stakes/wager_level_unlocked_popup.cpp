#include "game/economy/stakes/wager_level_unlocked_popup.h"

#include "engine/core/write_number.h"
#include "game/economy/currency/currency_collection.h"
#include "game/economy/stakes/public_wager_data.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/main_thread_dispatcher.h"

void WagerLevelUnlockedPopup::Show(int unlockedLevel, int wagerCount, int prizeCount) {
  const Currency currency = PublicWagerData::GetDataByLevel(unlockedLevel).m_currency;
  auto popup = instance();
  popup->level->text = std::to_string(unlockedLevel);
  popup->wager->text = WithCommas(wagerCount);
  popup->prize->text = WithCommas(prizeCount);
  popup->redBackground->SetActive(currency == Currency::SHELL);
  popup->blueBackground->SetActive(currency == Currency::PEARL);
  for (auto& coin : popup->coins) coin->picture = CurrencyCollection::Get(currency).icon;
  popup->heap->picture = popup->heaps.at(size_t(unlockedLevel) - 1);
  MainThreadDispatcher::Invoke(
      [popup = Ref<WagerLevelUnlockedPopup>(popup)] {
        if (popup) DialogManager::OpenWhenIdle(popup.Get(), [popup] { popup->Appear(); });
      },
      0.5f);
}

void WagerLevelUnlockedPopup::Appear() {
  DialogManager::ShowCustomDialog(node);
  GameAudio::sound().PlayOneShot(sound.Get());
}

SCENE_NAMES(WagerLevelUnlockedPopup, level, wager, prize, coins, heap, heaps, blueBackground, redBackground, sound)
