#include "game/online/server_selection_panel.h"

#include "engine/core/log.h"
#include "engine/json/json_record.h"
#include "engine/motion/moves.h"
#include "engine/scene/scene.h"
#include "engine/ui/group.h"
#include "game/foundation/font_styles.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/online/game_server_list.h"
#include "game/online/nf_user.h"

static const GameServerLocalization* Localized(const GameServerInfo& server) {
  return server.GetLocalization(NameOf(LanguageManager::currentLanguage()));
}

void ServerSelectionPanel::Show(bool isLoginMode) {
  auto panel = instance();
  panel->isLoginMode = isLoginMode;
  panel->EnableLoginHelperText();
  if (!DialogManager::HasDialog(panel->node)) DialogManager::ShowCustomDialog(panel->node);
}

void ServerSelectionPanel::OnCreate() { confirmButton->click.Add(this, &ServerSelectionPanel::Confirm); }

void ServerSelectionPanel::PlayShowAnim() {
  loadingObj->SetActive(true);
  confirmButton->node->SetActive(false);
  PunchScale(confirmButton->node, {0.25f, 0.25f}, 0.5f, 1).Loops(Forever);
  auto listed = IfHere([this] {
    if (auto servers = GameServerManager::GetAllDisplayServers(); servers.size() == 1) {
      selection = servers.front();
      return Confirm();  // a single server needs no choice
    }
    InitServerItems();
    loadingObj->SetActive(false);
  });
  MainThreadDispatcher::Invoke([listed] { FetchGameServerIP(listed, false); });
}

void ServerSelectionPanel::InitServerItems() {
  for (auto& server : GameServerManager::GetAllDisplayServers()) {
    auto row = itemTemplate->node->Copy(itemTemplate->node->Parent(), false)->Get<ServerSelectionItemUI>();
    row->node->SetActive(true);
    row->Setup(this, server);
  }
  toggleGroup->AllOff();
  toggleGroup->allowNone = false;
}

void ServerSelectionPanel::OnSelectServer(const GameServerInfo& server) {
  selection = server;
  LogInfo(ToJson(server));
  confirmButton->node->SetActive(true);
}

void ServerSelectionPanel::SetSelectionToUser() {
  NFUser::current().SetupServer(*selection);
  NFUser::AIUser().SetupServer(*selection);
}

void ServerSelectionPanel::Confirm() {
  SetSelectionToUser();
  LoadScene(isLoginMode ? "SignIn" : "SignUp");
  Close();
}

void ServerSelectionPanel::PlayHideAnim() {
  Fade(fadeCanvasGroup.Get(), 0, 0.5f).Done(this, [this] { Destroy(node); });
}

void ServerSelectionItemUI::Setup(ServerSelectionPanel* panel, const GameServerInfo& gameServerInfo) {
  serverSelectionPanel = Ref<ServerSelectionPanel>(panel);
  serverInfo = gameServerInfo;
  auto words = Localized(serverInfo);
  serverNameText->text = words ? words->name : serverInfo.id;
  regionText->text = words ? words->region : "";
  serverNameFontResponser->Refresh();
  toggle->changed.Clear();
  toggle->changed.Add(this, [this](bool on) {
    if (on) serverSelectionPanel->OnSelectServer(serverInfo);
  });
}

void ServerRegionInfo::OnEnable() {
  auto& server = NFUser::current().clientUser().server;  // null before the first sign-in
  auto words = server ? Localized(*server) : nullptr;
  if (sign) sign->SetActive(words);
  if (!words) return;
  if (m_location == Lobby) {
    m_server->text = words->name + " " + words->region;
    return;
  }
  std::string region = words->region;
  std::erase_if(region, [](char letter) { return letter == '(' || letter == ')'; });
  m_server->text = LanguageManager::GetTextFormat("LK.ServerInfoUI.YourServer2",
                                                  {"<color=#FFFF00FF>", words->name, region, "</color>"});
}

SCENE_NAMES(ServerSelectionPanel, toggleGroup, fadeCanvasGroup, itemTemplate, confirmButton, loadingObj, loginText,
            isLoginMode)
SCENE_NAMES(ServerSelectionItemUI, serverNameText, regionText, serverNameFontResponser, toggle)
SCENE_NAMES(ServerRegionInfo, m_server, sign, m_location)
