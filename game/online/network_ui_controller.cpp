#include "game/online/network_ui_controller.h"

#include "engine/core/log.h"
#include "engine/motion/moves.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/economy/shop/shop_screen.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/scene_instance.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/online/mvc_network_manager.h"
#include "game/online/network_ui_menu.h"
#include "game/online/network_ui_sidebar.h"
#include "game/player_data/game_save.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/widgets/pulses.h"

NetworkUIController* NetworkUIController::Instance() { return SceneInstance<NetworkUIController>(); }

void NetworkUIController::SelectMenu(MenuType menu) {
  if (auto hub = Instance()) hub->m_Sidebar->SelectMenu(menu);
}

void NetworkUIController::OnCreate() {
  // The player's card shows the rank of this fighter.
  const CharacterNameID last = UserDataDictionary::Gamesave().LastPlayedPVPCharacter;
  Character_GlobalInfo::SetMainPlayer(last == CharacterNameID::UNKNOWN ? CharacterNameID::IKA_PRINCESS : last);
  PopulateList();
}

void NetworkUIController::PopulateList() {
  m_MenuList.clear();
  for (auto menu : node->AllInChildren<NetworkUIMenu>(true)) m_MenuList.emplace_back(menu);
}

void NetworkUIController::OnEnable() {
  canRefreshDescText = true;
  Listen(*MVCNetworkManager::OnMatchButtonInteractableChange, &NetworkUIController::OnNetworkProcessing);
}

void NetworkUIController::OnStart() {
  const MenuType before = shopScreen::HasJustReturned() ? *shownLast : Main;
  const auto match = OnlineMatch::Instance();  // null in previews of the panel
  const NextLobby::Task task = match ? match->task : NextLobby::Task::WaitForPlayer;
  const bool isRanked = Character_GlobalInfo::gameMode == GameMode::PVP_NETWORKED;  // false for private matches
  const bool searches = task == NextLobby::Task::OfferSearch || (task == NextLobby::Task::Search && isRanked);
  const MenuType next = searches ? Ranked : before;
  m_Sidebar->SelectMenu(Main);  // remains open if the player has no shells for the next page
  if (next != Main) m_Sidebar->SelectMenu(next);
  if (m_FirstTimeOpeningNetworkMode) MarkRankedButton();
}

// ---- The first visit

void NetworkUIController::MarkRankedButton() {
  auto pulse = m_SidebarRankedButton->Add<StationaryPulseUIElement>();
  auto& options = pulse->Options();
  options.ScaleMultiplier = 1.25f;
  options.AnimateFromStart = options.Looping = true;
  options.LoopType = Loop::BackAndForth;
  options.LoopDuration = 0.5f;
}

void NetworkUIController::UnmarkRankedButton() {
  auto pulse = m_SidebarRankedButton->Get<StationaryPulseUIElement>();
  if (!pulse) return;
  pulse->StopAnimation();
  Destroy(pulse);
  m_FirstTimeOpeningNetworkMode = false;
}

// ---- Changing pages

void NetworkUIController::ResetTransition() {
  m_Sequence.Kill();
  m_TransitionImage->color.a = 0;
  m_Sequence = Sequence(this);
  m_Sequence.RealTime();
}

void NetworkUIController::ShowMenu(MenuType menu) {
  UnmarkRankedButton();
  ResetTransition();
  m_Sequence.Append(Fade(m_TransitionImage.Get(), 1, 0.05f).Ease(Ease::OutQuad));
  m_Sequence.Then([this, menu] { ChangeTo(menu); });
  m_Sequence.Wait(0.25f).Append(Fade(m_TransitionImage.Get(), 0, 0.15f));
}

void NetworkUIController::ChangeTo(MenuType type) {
  LogInfo("Menu Type: " + NameOf(type));
  shownLast = type;
  for (auto& menu : m_MenuList)
    if (menu->MenuType() != type) menu->Hide();
  for (auto& menu : m_MenuList)
    if (menu->MenuType() == type) menu->Show(), Introduce(*menu);
}

void NetworkUIController::Introduce(const NetworkUIMenu& menu) {
  menu.ApplyGradientToMaterial(*m_GradientMaterial);
  ShowCard(menu.Title().empty());
  m_MenuTitleText->node->SetActive(!menu.Title().empty());
  m_MenuTitleText->text = menu.Title();
  // In the gem lobby, the description doesn't fit beside the player's card.
  const bool hasRoom = !menu.Title().empty() || !Character_GlobalInfo::isCryptoZORPMode;
  m_MenuDescriptionText->node->SetActive(hasRoom);
  std::string& words = m_MenuDescriptionText->text;
  if (canRefreshDescText || words.empty()) words = menu.Description();
}

// Shows or hides the player's small card. It appears by shrinking from the size of the large card on the main page.
void NetworkUIController::ShowCard(bool on) {
  Node* card = m_CharacterInformationPanel.Get();
  if (on == card->Active()) return;
  card->SetActive(on);
  card->scale = {1.7f, 1.7f};
  Scale(card, 1, 0.25f).Ease(Ease::OutQuad).RealTime();
}

void NetworkUIController::OnNetworkProcessing(bool enable) { canRefreshDescText = enable; }

SCENE_NAMES(NetworkUIController, m_Sidebar, m_SidebarRankedButton, m_CharacterInformationPanel, m_TransitionImage,
            m_GradientMaterial, m_MenuTitleText, m_MenuDescriptionText)
