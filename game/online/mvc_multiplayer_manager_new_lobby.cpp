#include "game/online/mvc_multiplayer_manager_new_lobby.h"

#include "engine/core/blank.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/json/json_record.h"
#include "engine/resources/preferences.h"
#include "game/battle_model/model/model_events.h"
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
}

void MVC_Multiplayer_Manager_NewLobby::OnStart() {
  MVC_Multiplayer_Manager_Base::OnStart();
  GameAudio::SwitchMusic(music.Get(), 0, 0);
  if (task != NextLobby::Task::Search) return;
  if (Character_GlobalInfo::isVOSKMode) return;                           // HostVOSKMatch hosts league matches
  if (Character_GlobalInfo::gameMode == GameMode::PVP_PRIVATE_NETWORKED)  // host it again: a friend may know its number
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
  if (search.secondsToBot > 0 && !isShuttingDown() && !ShowsLastOutcome()) UpdateBotCountdown();
}

void MVC_Multiplayer_Manager_NewLobby::OnMessageReceived(Controller_Network_Message message) {
  using Message = Controller_Network_Message;
  // The messages below are the host's answers, so only guests handle them.
  if (State() != State_Lobby || !MVCNetworkManager::Instance()->JoinPrivateMatch()) return;
  if (message == Message::PRIVATE_ACCEPTMATCH) SetState(State_CharacterSelect);
  if (message != Message::PRIVATE_DECLINEMATCH) return;
  Set_PrivateState(m_challengeDeclineCanvas, CloudOpponent::current());
  EndPrivateMatch();
}

// ---- An opponent has joined

void MVC_Multiplayer_Manager_NewLobby::OnReceivedPlayerData(const NetworkUserInfo& opponent) {
  search.secondsToBot = 0;  // gives the next search its full time if this match doesn't begin
  MVC_Multiplayer_Manager_Base::OnReceivedPlayerData(opponent);
  if (Character_GlobalInfo::gameMode == GameMode::PVP_PRIVATE_NETWORKED) return OnFriendFound(opponent);
  if (search.keepsFighter) WaitSkipping::KeepUntilBattle();
  auto goOn = IfHere([this] {
    if (!isShuttingDown()) SetState(State_CharacterSelect);
  });
  MatchFoundCanvasLoader::Instance()->OnUserFound(opponent, goOn);
}

// ---- Private matches

static void SetPrivate() { Character_GlobalInfo::gameMode = GameMode::PVP_PRIVATE_NETWORKED; }

void MVC_Multiplayer_Manager_NewLobby::Click_HostPrivateMatch() {
  next->privateRoomNumber.clear();
  OpenPrivateMatch();
}

void MVC_Multiplayer_Manager_NewLobby::ShowWaiting() {
  Txt_PrivateMatchPin->text = "...";
  pinCaption->text = "LK.Friends.Tell";
  m_joinRoomCanvas->SetActive(false);
  (Character_GlobalInfo::isVOSKMode ? m_waitingForOpponentVOSKCanvas : m_waitingForOpponentCanvas)->SetActive(true);
}

void MVC_Multiplayer_Manager_NewLobby::OpenPrivateMatch() {
  SetPrivate();
  ShowWaiting();
  auto& finder = *MVCNetworkManager::Instance();
  finder.HostPrivateMatchVOSK = Character_GlobalInfo::isVOSKMode;
  // The room's number is the id of the league match, which both players know.
  finder.HostPrivateMatchVOSKPin = Character_GlobalInfo::VOSKMatchID;
  finder.StartAutoPlayGame(false, true, "");
}

void MVC_Multiplayer_Manager_NewLobby::Input_EnterPin(const std::string& pin) {
  SetPrivate();
  LogInfo("Entered pin : " + pin);
  DialogManager::ShowLoading();
  MVCNetworkManager::Instance()->StartAutoPlayGame(false, false, IsBlank(pin) ? MVCNetworkManager::UnusedPin : pin);
}

void MVC_Multiplayer_Manager_NewLobby::OnCreatePrivateRoom(const std::string& pin) {
  if (!next->privateRoomNumber.empty()) pinCaption->text = "LK.Friends.TellAgain";
  Txt_PrivateMatchPin->text = Txt_PrivateVOSKMatchPin->text = pin;
  next->privateRoomNumber = pin;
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
  for (auto& panel : {m_challengeAcceptCanvas, m_challengeWaitingCanvas, m_challengeDeclineCanvas})
    panel->node->SetActive(panel == shown);
  shown->OnUserFound(opponent.userName, opponent.playerPoint, std::move(onAccept), std::move(onDecline));
}

void MVC_Multiplayer_Manager_NewLobby::OnChallengeAccept() {
  SetState(State_CharacterSelect);
  Model_Events::Instance().OnMessageSent.Raise(Controller_Network_Message::PRIVATE_ACCEPTMATCH);
}

void MVC_Multiplayer_Manager_NewLobby::OnChallengeDecline() {
  Model_Events::Instance().OnMessageSent.Raise(Controller_Network_Message::PRIVATE_DECLINEMATCH);
  ShowWaiting();  // waits for another guest
  EndPrivateMatch();
}

// Called in both games when the host has declined the match.
void MVC_Multiplayer_Manager_NewLobby::EndPrivateMatch() {
  ConnectionStarted = false;
  ShutdownNetwork({.forceAutoStart = ContinuesInNextLobby(), .delay = 2});
}

// ---- Bots

// While the player searches, a countdown runs until a bot joins. Each constant is the number of seconds left when a
// step of the search begins.
static constexpr float mayAcceptFrom = MVC_Multiplayer_Manager_NewLobby::PublicMatchTimeout_UseBot - 4;
static constexpr float anySkillFrom = 7;  // opponents of any skill may join, if the player accepts them
// When the player accepts anybody, the countdown is cut to this time, in which another player may still join.
static constexpr float secondsAfterAccepting = 2;
static constexpr float botIsNextFrom = 0.5f;

void MVC_Multiplayer_Manager_NewLobby::PrepareBot() {
  constexpr int enough = 2;
  if (next->interruptedMatches >= enough) {
    next->interruptedMatches = 0;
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
  if (!StartAutoPlayGame(search.TakesAnySkill())) search.secondsToBot = 0;  // stops the countdown, which may be running
}

// False in the first seconds of a search, so that other searching players can find this player first.
bool MVC_Multiplayer_Manager_NewLobby::MayAcceptAnybody() const {
  const float left = search.secondsToBot;
  return !MVCNetworkManager::Instance()->WaitsForHost() && !isShuttingDown() && left > 0 && left <= mayAcceptFrom;
}

void MVC_Multiplayer_Manager_NewLobby::UpdateBotCountdown() {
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

static NetworkUserInfo ToSharedPlayerData(const Model::MVC_Bot_Profile& bot, Model::MatchRandom& random) {
  NetworkUserInfo info;
  info.flag = ValueOf<Flag>(bot.Country).value_or(Flag::NAFlag);
  info.playerPoint = bot.PlayerPoints;
  info.userName = bot.name;
  info.win = bot.Wins;
  info.draw = bot.Draws;
  info.lose = bot.Losses;
  info.avatarID = AvatarCollection::GetRandom()->GetIntId();
  info.titleID = TitleCollection::GetRandom()->GetIntId();
  info.currentCharacterBP = bot.BattlePoints;
  info.currentCharacterRank = RankingCollection::GetRankByBP(bot.BattlePoints);
  info.allTimeHighScore = bot.highScore;
  const bool playersHaveSome = SelectedBattleEnhancer() != 0;
  if (auto fighter = CharacterDataManager::Get(bot.FavoriteCharacter); fighter && playersHaveSome) {
    auto& status = *fighter;
    auto choice =
        bot.SkillSettings.PickEnhancer({status.BestSuited_ReboundStopper, status.BestSuited_RapidRainbow,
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

// The device saves which bots the player has met, and starts again after the last one.
static std::optional<Model::MVC_Bot_Profile> NextBot(bool anySkill, Model::MatchRandom& random) {
  constexpr const char* queueKey = "BotNames";
  Model::BotNameStore queue;
  try {
    queue = FromJson<Model::BotNameStore>(Preferences::Current().Text(queueKey)).value_or(queue);
  } catch (const std::exception&) {}  // starts with the first bot
  const NetworkUserInfo own = UserDataDictionary::ToNetworkUserInfo();
  const auto points = anySkill ? std::nullopt : std::optional(own.playerPoint);
  auto next = Model::MVC_Bot_Profile::GetNextBot(own.win, queue, random, points);
  if (!next) return {};
  constexpr int most = MVCNetworkManager::IDEAL_PP_DELTA;
  if (points && std::abs(next->PlayerPoints - *points) > most)  // no bot has similar points, so change them
    next->PlayerPoints = std::max(0, *points + Random(-most, most));
  Preferences::Current().Set(queueKey, ToJson(queue));
  Preferences::Current().Save();
  return next;
}

// Lets a bot join in place of a player.
void MVC_Multiplayer_Manager_NewLobby::StartBotMatch() {
  Model::MatchRandom random(Random(1, 1 << 30));
  BotProfile = NextBot(search.TakesAnySkill(), random);
  if (!*BotProfile) return LogError("No bot profile for an online match");
  Cancel(&MVC_Multiplayer_Manager_Base::SearchAutomatically);  // a lobby that was just reloaded may be about to search
  Character_GlobalInfo::onlineOpponent = Character_GlobalInfo::OnlineOpponent::Bot;
  MVCNetworkManager::Instance()->AddBot();
  OnReceivedPlayerData(ToSharedPlayerData(**BotProfile, random));
}

void MVC_Multiplayer_Manager_NewLobby::ShowResults() { showResults(true); }
void MVC_Multiplayer_Manager_NewLobby::HideResults() { showResults(false); }

SCENE_NAMES(MVC_Multiplayer_Manager_NewLobby, Txt_PrivateMatchPin, Txt_PrivateVOSKMatchPin, pinCaption, pinField,
            m_joinRoomCanvas, m_waitingForOpponentCanvas, m_waitingForOpponentVOSKCanvas, m_challengeAcceptCanvas,
            m_challengeWaitingCanvas, m_challengeDeclineCanvas, ClickSkillType, Click_FindMatch, Click_HostPrivateMatch,
            Click_JoinPrivateMatch, Input_EnterPin)
