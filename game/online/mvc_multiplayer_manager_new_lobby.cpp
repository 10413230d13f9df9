#include "game/online/mvc_multiplayer_manager_new_lobby.h"

#include "engine/core/blank.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/json/json_record.h"
#include "engine/resources/preferences.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/mvc_game_scene_activator.h"
#include "game/character_select/character_select_panel.h"
#include "game/economy/boosts/battle_enhancer_item.h"
#include "game/economy/currency/zorp_client_user.h"
#include "game/economy/stakes/public_wager_data.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/online/controller_network_nf.h"
#include "game/online/match_found_canvas.h"
#include "game/online/mvc_network_manager.h"
#include "game/online/nf_user.h"
#include "game/player_data/character_data.h"
#include "game/player_data/choices.h"
#include "game/player_data/cosmetics.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/profile_unlockables.h"
#include "game/player_data/ranking_collection.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/widgets/wait_skipping.h"

using Model::Model_Events;
using NetworkState = Controller_Network_PlayerState;

// ---- Life

void MVC_Multiplayer_Manager_NewLobby::OnCreate() {
  MVC_Multiplayer_Manager_Base::OnCreate();
  DialogManager::HideLoading();
  if (auto left = MVC_GameScene_Activator::instance.value.Get()) left->KillSwitch();
}

void MVC_Multiplayer_Manager_NewLobby::OnStart() {
  MVC_Multiplayer_Manager_Base::OnStart();
  GameAudio::SwitchMusic(music.Get(), 0, 0);
  if (task != NextLobby::Task::Search) return;
  if (Character_GlobalInfo::isVOSKMode) return;                           // a league's page opens the match by itself
  if (Character_GlobalInfo::gameMode == GameMode::PVP_PRIVATE_NETWORKED)  // a friend may still have the number
    return Call(&MVC_Multiplayer_Manager_NewLobby::OpenPrivateMatch, 0);
  if (Character_GlobalInfo::gameMode != GameMode::PVP_NETWORKED) return;
  Call(&MVC_Multiplayer_Manager_Base::SearchAutomatically, 0);
}

void MVC_Multiplayer_Manager_NewLobby::OnEnable() {
  MVC_Multiplayer_Manager_Base::OnEnable();
  Listen(Model_Events::Instance().OnMessageReceived, &MVC_Multiplayer_Manager_NewLobby::OnMessageReceived);
}

void MVC_Multiplayer_Manager_NewLobby::OnFrame() {
  MVC_Multiplayer_Manager_Base::OnFrame();
  if (search.secondsToBot > 0 && !isShuttingDown() && !ShowsLastOutcome()) CountWaiting();
}

void MVC_Multiplayer_Manager_NewLobby::OnMessageReceived(Controller_Network_Message message) {
  using Message = Controller_Network_Message;
  if (State() != State_Lobby || !MVCNetworkManager::Instance()->JoinPrivateMatch()) return;  // only a host answers
  if (message == Message::PRIVATE_ACCEPTMATCH) SetState(State_CharacterSelect);
  if (message != Message::PRIVATE_DECLINEMATCH) return;
  Set_PrivateState(m_challengeDeclineCanvas, CloudOpponent::current());
  LeaveFriend();
}

// ---- Meeting an opponent

void MVC_Multiplayer_Manager_NewLobby::OnReceivedPlayerData(const NetworkUserInfo& opponent) {
  search.secondsToBot = 0;  // if this meeting comes to nothing, the next search has all its time to find a person
  MVC_Multiplayer_Manager_Base::OnReceivedPlayerData(opponent);
  if (Character_GlobalInfo::gameMode == GameMode::PVP_PRIVATE_NETWORKED) return OnFriendFound(opponent);
  if (search.keepsFighter) WaitSkipping::KeepUntilBattle();
  auto goOn = IfHere([this] {
    if (!isShuttingDown()) SetState(State_CharacterSelect);
  });
  MatchFoundCanvasLoader::Instance()->OnUserFound(opponent, goOn);
}

// ---- Friends

static void SetPrivate() { Character_GlobalInfo::gameMode = GameMode::PVP_PRIVATE_NETWORKED; }

void MVC_Multiplayer_Manager_NewLobby::Click_HostPrivateMatch() {
  next->numberTold.clear();
  OpenPrivateMatch();
}

void MVC_Multiplayer_Manager_NewLobby::ShowWaiting() {
  Txt_PrivateMatchPin->text = "...";
  pinWords->text = "LK.Friends.Tell";
  m_joinRoomCanvas->SetActive(false);
  (Character_GlobalInfo::isVOSKMode ? m_waitingForOpponentVOSKCanvas : m_waitingForOpponentCanvas)->SetActive(true);
}

void MVC_Multiplayer_Manager_NewLobby::OpenPrivateMatch() {
  SetPrivate();
  ShowWaiting();
  auto& finder = *MVCNetworkManager::Instance();
  finder.HostPrivateMatchVOSK = Character_GlobalInfo::isVOSKMode;
  finder.HostPrivateMatchVOSKPin = Character_GlobalInfo::VOSKMatchID;  // both players of a league bring it
  finder.StartAutoPlayGame(false, true, "");
}

void MVC_Multiplayer_Manager_NewLobby::Input_EnterPin(const std::string& pin) {
  SetPrivate();
  LogInfo("Entered pin : " + pin);
  DialogManager::ShowLoading();
  MVCNetworkManager::Instance()->StartAutoPlayGame(false, false, IsBlank(pin) ? MVCNetworkManager::PinOfNobody : pin);
}

void MVC_Multiplayer_Manager_NewLobby::OnCreatePrivateRoom(const std::string& pin) {
  if (!next->numberTold.empty()) pinWords->text = "LK.Friends.TellAgain";
  Txt_PrivateMatchPin->text = Txt_PrivateVOSKMatchPin->text = pin;
  next->numberTold = pin;
}

void MVC_Multiplayer_Manager_NewLobby::OnFriendFound(const NetworkUserInfo& opponent) {
  m_waitingForOpponentCanvas->SetActive(false);
  m_waitingForOpponentVOSKCanvas->SetActive(false);
  if (MVCNetworkManager::Instance()->JoinPrivateMatch()) return Set_PrivateState(m_challengeWaitingCanvas, opponent);
  Set_PrivateState(
      m_challengeAcceptCanvas, opponent, [this] { OnChallengeAccept(); }, [this] { OnChallengeDecline(); });
}

void MVC_Multiplayer_Manager_NewLobby::Set_PrivateState(const Ref<ChallengingAcceptCanvas>& shown,
                                                        const NetworkUserInfo& opponent, Answer onAccept,
                                                        Answer onDecline) {
  m_joinRoomCanvas->SetActive(false);
  for (auto& sheet : {m_challengeAcceptCanvas, m_challengeWaitingCanvas, m_challengeDeclineCanvas})
    sheet->node->SetActive(sheet == shown);
  shown->OnUserFound(opponent.userName, opponent.playerPoint, std::move(onAccept), std::move(onDecline));
}

void MVC_Multiplayer_Manager_NewLobby::OnChallengeAccept() {
  SetState(State_CharacterSelect);
  Model_Events::Instance().OnMessageSent.Raise(Controller_Network_Message::PRIVATE_ACCEPTMATCH);
}

void MVC_Multiplayer_Manager_NewLobby::OnChallengeDecline() {
  Model_Events::Instance().OnMessageSent.Raise(Controller_Network_Message::PRIVATE_DECLINEMATCH);
  ShowWaiting();  // the match opens again
  LeaveFriend();
}

// One of them said no.
void MVC_Multiplayer_Manager_NewLobby::LeaveFriend() {
  ConnectionStarted = false;
  ShutdownNetwork({.forceAutoStart = ContinuesInNextLobby(), .delay = 2});
}

// ---- Nobody came

// A search counts down to the computer. This many seconds before:
static constexpr float mayAcceptFrom = MVC_Multiplayer_Manager_NewLobby::PublicMatchTimeout_UseBot - 4;
static constexpr float anySkillFrom = 7;           // unless the player wants the same skill
static constexpr float secondsAfterAccepting = 2;  // to meet them
static constexpr float botIsNextFrom = 0.5f;

void MVC_Multiplayer_Manager_NewLobby::PrepareBot() {
  constexpr int enough = 2;
  if (next->spoiledMatches >= enough) {
    next->spoiledMatches = 0;
    search.secondsToBot = botIsNextFrom;
  }
  if (search.secondsToBot <= 0) search.secondsToBot = PublicMatchTimeout_UseBot;
}

void MVC_Multiplayer_Manager_NewLobby::OnNobodyFound() {
  if (search.acceptsAnybody) search.secondsToBot = std::min(search.secondsToBot, botIsNextFrom);
}

bool MVC_Multiplayer_Manager_NewLobby::BotIsNext() const {
  return search.secondsToBot > 0 && search.secondsToBot <= botIsNextFrom;
}

void MVC_Multiplayer_Manager_NewLobby::Click_FindMatch() {
  if (!StartAutoPlayGame(search.TakesAnySkill())) search.secondsToBot = 0;  // it may still count
}

// Not at once: whoever else searches has to look around first.
bool MVC_Multiplayer_Manager_NewLobby::MayAcceptAnybody() const {
  const float left = search.secondsToBot;
  return !MVCNetworkManager::Instance()->WaitsForHost() && !isShuttingDown() && left > 0 && left <= mayAcceptFrom;
}

void MVC_Multiplayer_Manager_NewLobby::CountWaiting() {
  float& left = search.secondsToBot;
  left -= now.delta;
  const bool hurries = search.acceptsAnybody && MayAcceptAnybody();
  if (!searchesAnySkill && search.TakesAnySkill() && (hurries || left <= anySkillFrom)) {
    searchesAnySkill = true;
    MVCNetworkManager::Instance()->SearchAnySkill();
  }
  if (hurries) left = std::min(left, secondsAfterAccepting);
  if (left <= 0) StartBotMatch();
}

static NetworkUserInfo ToSharedPlayerData(const Model::MVC_Bot_Profile& computer, Model::MatchRandom& random) {
  NetworkUserInfo info;
  info.flag = ValueOf<Flag>(computer.Country).value_or(Flag::NAFlag);
  info.playerPoint = computer.PlayerPoints;
  info.userName = computer.name;
  info.win = computer.Wins;
  info.draw = computer.Draws;
  info.lose = computer.Losses;
  info.avatarID = AvatarCollection::GetRandom()->GetIntId();
  info.titleID = TitleCollection::GetRandom()->GetIntId();
  info.currentCharacterBP = computer.BattlePoints;
  info.currentCharacterRank = RankingCollection::GetRankByBP(computer.BattlePoints);
  info.allTimeHighScore = computer.highScore;
  const bool playersHaveSome = SelectedBattleEnhancer() != 0;
  if (auto fighter = CharacterDataManager::Get(computer.FavoriteCharacter); fighter && playersHaveSome) {
    auto& status = *fighter;
    auto choice =
        computer.SkillSettings.PickEnhancer({status.BestSuited_ReboundStopper, status.BestSuited_RapidRainbow,
                                             status.BestSuited_StunEnhancer, status.BestSuited_DisposalMeterGainer,
                                             status.BestSuited_SuperMeterSealer, status.BestSuited_StunBreakDisabler},
                                            random);
    if (choice.type != Model::BattleEnhancerType::NA)
      info.enhancerID = BattleEnhancerItem::ToInt(choice.type, choice.level, 1);
  }
  info.battleGridID = BattleGridCollection::instance().GetRandomBattleGridID();
  info.switcherID = SwitcherCollection::instance().GetRandomSwitcherID();
  return info;
}

// This device remembers whom it has met of the round.
static std::optional<Model::MVC_Bot_Profile> NextBot(bool anySkill, Model::MatchRandom& random) {
  constexpr const char* queueKey = "BotNames";
  Model::BotNameStore queue;
  try {
    queue = FromJson<Model::BotNameStore>(Preferences::Current().Text(queueKey)).value_or(queue);
  } catch (const std::exception&) {}  // a new round
  const NetworkUserInfo own = UserDataDictionary::ToNetworkUserInfo();
  const auto points = anySkill ? std::nullopt : std::optional(own.playerPoint);
  auto next = Model::MVC_Bot_Profile::GetNextBot(own.win, queue, random, points);
  if (!next) return {};
  constexpr int most = MVCNetworkManager::IDEAL_PP_DELTA;
  if (points && std::abs(next->PlayerPoints - *points) > most)  // there are only a few
    next->PlayerPoints = std::max(0, *points + Random(-most, most));
  Preferences::Current().Set(queueKey, ToJson(queue));
  Preferences::Current().Save();
  return next;
}

// It takes the place, and looks like anybody else.
void MVC_Multiplayer_Manager_NewLobby::StartBotMatch() {
  Model::MatchRandom random(Random(1, 1 << 30));
  BotProfile = NextBot(search.TakesAnySkill(), random);
  if (!*BotProfile) return LogError("There is no computer to play online with");
  Cancel(&MVC_Multiplayer_Manager_Base::SearchAutomatically);  // a lobby that opened again just now
  Character_GlobalInfo::onlineOpponent = Character_GlobalInfo::OnlineOpponent::Bot;
  MVCNetworkManager::Instance()->AddBot();
  OnReceivedPlayerData(ToSharedPlayerData(**BotProfile, random));
}

void MVC_Multiplayer_Manager_NewLobby::ShowResults() { showResults(true); }
void MVC_Multiplayer_Manager_NewLobby::HideResults() { showResults(false); }

SCENE_NAMES(MVC_Multiplayer_Manager_NewLobby, Txt_PrivateMatchPin, Txt_PrivateVOSKMatchPin, pinWords, pinField,
            m_joinRoomCanvas, m_waitingForOpponentCanvas, m_waitingForOpponentVOSKCanvas, m_challengeAcceptCanvas,
            m_challengeWaitingCanvas, m_challengeDeclineCanvas, ClickSkillType, Click_FindMatch, Click_HostPrivateMatch,
            Click_JoinPrivateMatch, Input_EnterPin)
