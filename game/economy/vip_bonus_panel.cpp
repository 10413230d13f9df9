#include "game/economy/vip_bonus_panel.h"

#include "game/characters/character_avatar_controller.h"
#include "game/characters/characters_in_order.h"
#include "game/economy/vip.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/vip_collection.h"

static constexpr int PICTURES_IN_A_ROW = 6;

static void SayHowManyMore(Node* row, int count) {
  Node* sign = row->Children().front();
  sign->InChildren<Label>()->text = "+" + std::to_string(count - PICTURES_IN_A_ROW);
  sign->SetActive(count > PICTURES_IN_A_ROW);
  sign->SetAsLast();
}

void VIPBonusPanel::OnShow() {
  auto& promo = VIPCollection::GetPromoData();
  medalCtrl->SetVIPMedal(promo.levelForNewUserGiftVIP);
  ShowFighters(promo.levelForNewUserGiftVIP);
  ShowBoards(promo.levelForNewUserGiftVIP);
  descTxt->text =
      LanguageManager::GetTextFormat("LK.VIP.BONUS.DESC", {std::to_string(promo.freeDaysForNewUserGiftVIP)});
  GameAudio::sound().PlayOneShot(giftSFX.Get());
}

void VIPBonusPanel::ShowFighters(int level) {
  int count = 0;
  for (auto id : CHARACTERS_IN_ORDER)
    if (VIP::OpensCharacter(level, id) && ++count <= PICTURES_IN_A_ROW)
      face->Copy(fighters.Get())
          ->Get<CharacterAvatarController>()
          ->Init(id, CharacterAvatarMaskType::ROUND, true, false);
  SayHowManyMore(fighters.Get(), count);
}

void VIPBonusPanel::ShowBoards(int level) {
  int count = 0;
  for (auto& look : BattleGridCollection::instance().list) {
    const int lowest = VIP::GetLevelForBattleGrid(look.id);
    if (look.id && lowest && lowest <= level && ++count <= PICTURES_IN_A_ROW)
      board->Copy(boards.Get())->Get<Image>()->picture = BattleGridCollection::GetBattleGridTileSpriteByData(look);
  }
  SayHowManyMore(boards.Get(), count);
}

SCENE_NAMES(VIPBonusPanel, medalCtrl, fighters, boards, face, board, descTxt, giftSFX)
