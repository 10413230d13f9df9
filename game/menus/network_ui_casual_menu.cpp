#include "game/menus/network_ui_casual_menu.h"

#include "game/economy/express_purchase_currency_canvas.h"
#include "game/economy/public_wager_data.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/language_manager.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"
#include "game/online/mvc_network_manager.h"
#include "game/player_data/game_save.h"
#include "game/player_data/ranking_collection.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"

using Lobby = MVC_Multiplayer_Manager_NewLobby;

static Lobby* TheLobby() { return dynamic_cast<Lobby*>(MVC_Multiplayer_Manager_Base::Instance()); }

void NetworkUI_CasualMenu::OnEnable() {
  Listen(*MVCNetworkManager::OnMatchButtonInteractableChange,
         &NetworkUI_CasualMenu::OnNetworkProcessInteractableChanged);
  const CharacterNameID last = UserDataDictionary::Gamesave().LastPlayedPVPCharacter;
  const bool played = last != CharacterNameID::UNKNOWN;
  Character_GlobalInfo::SetLeftPlayer(played ? last : CharacterNameID::IKA_PRINCESS);  // whose rank is shown
  fighter->Show(Character_GlobalInfo::GetLeftPlayer().ID);
  ShowRank();
  ShowSkill();
  idle->SetActive(true);
  searching->SetActive(false);
}

void NetworkUI_CasualMenu::ShowRank() {
  auto& stats = UserDataDictionary::Stats();
  const int own = stats.CurrentCharacterBP(), missing = RankingCollection::BPtoNextRank(own);
  const PlayerRank reached = RankingCollection::GetRankByBP(own);
  rank->picture = RankingCollection::GetRankSprite(reached);
  points->text = std::to_string(own) + " BP";
  auto ladder = RankingCollection::Get(reached);
  const int from = ladder ? std::max(ladder->PointsToRankDown(), 0) : 0;
  rankFill->fill = missing < 0 ? 1 : float(own - from) / float(std::max(own + missing - from, 1));
  toNextRank->text = missing < 0 ? LanguageManager::GetText("LK.Lobby.TopRank")
                                 : LanguageManager::GetTextFormat("LK.Lobby.ToNextRank", {std::to_string(missing)});
}

void NetworkUI_CasualMenu::ShowSkill() {
  skill->text = TheLobby()->m_skillType == Lobby::AllSkill ? "LK.Lobby.AnySkill" : "LK.Lobby.MySkill";
}

void NetworkUI_CasualMenu::SwitchSkill() {
  auto lobby = TheLobby();
  lobby->ClickSkillType(lobby->m_skillType == Lobby::AllSkill ? Lobby::MySkill : Lobby::AllSkill);
  ShowSkill();
}

void NetworkUI_CasualMenu::FindMatch() {
  const WagerData& stake = PublicWagerData::GetSelectedWagerData();
  if (ExpressShellPurchaseCanvas::IsNoShellAndShowExpressPurchase()) return;
  if (!stake.HasUserGotEnoughCurrency()) return stake.OfferCurrency();
  TheLobby()->Click_FindMatch();
}

void NetworkUI_CasualMenu::OnNetworkProcessInteractableChanged(bool enable) {
  idle->SetActive(enable);
  searching->SetActive(!enable);
  Stop(&NetworkUI_CasualMenu::AnimateFindingMatchText);
  if (!enable) Start(&NetworkUI_CasualMenu::AnimateFindingMatchText);
}

Routine NetworkUI_CasualMenu::AnimateFindingMatchText() {
  const std::string words = LanguageManager::GetText("LK.Lobby.Searching");
  for (size_t dots = 0;; dots = (dots + 1) % 4) {
    findingMatchText->text = words + std::string(dots, '.');
    co_await Seconds{1};
  }
}

SCENE_NAMES(NetworkUI_CasualMenu, FindMatchButton, idle, searching, rank, rankFill, fighter, points, toNextRank, skill,
            findingMatchText, FindMatch, SwitchSkill)
