#include "game/online/local_identity_panel.h"

#include "engine/core/blank.h"
#include "engine/json/json_record.h"
#include "engine/resources/preferences.h"
#include "engine/scene/scene.h"
#include "game/online/sign_up_instruction_controller.h"
#include "game/online/signing_in.h"
#include "game/player_data/firebase_auth.h"

// If the server has moved, a player without a password would begin anew. So the question about it is repeated here,
// before this device gets a new key.
SET_HOOK(FirebaseAuth::askName, [](LocalIdentityPanel::Answer answer) {
  DialogManager::HideLoading();  // the caller may have shown the loading indicator
  AskIfServerMoved(FirebaseAuth::PreviousServersByName(), [answer](bool) { LocalIdentityPanel::Ask(answer); });
})

static constexpr const char* key = "identities";
static constexpr size_t mostNames = 4;

static std::vector<std::string> KnownNames() {
  return FromJson<std::vector<std::string>>(Preferences::Current().Text(key, "[]"))
      .value_or(std::vector<std::string>());
}

static void SaveName(const std::string& name) {
  auto names = KnownNames();
  std::erase(names, name);
  names.insert(names.begin(), name);
  names.resize(std::min(names.size(), mostNames));
  Preferences::Current().Set(key, ToJson(names));
  Preferences::Current().Save();
}

void LocalIdentityPanel::Ask(Answer answer) {
  // At sign-up, takes the name that the player has just chosen, unless a player on this device already has it.
  const std::string& name = SignUpInstructionController::userName;
  if (FindFirst<SignUpInstructionController>() && !std::ranges::count(KnownNames(), name)) {
    SaveName(name);
    DialogManager::ShowLoading();
    return answer(&name);
  }
  auto panel = instance();
  panel->Reply(nullptr);  // cancels an earlier request
  panel->answer = std::move(answer);
  Show();
}

void LocalIdentityPanel::OnCreate() {
  confirmButton->interactable = false;
  confirmButton->click.Add(this, [this] { Choose(nameInput->text); });
  nameInput->changed.Add(this, [this](const std::string& name) { confirmButton->interactable = !IsBlank(name); });
  nameInput->Set(SignUpInstructionController::userName);  // suggests the name chosen at sign-up
  FillNames();
}

void LocalIdentityPanel::FillNames() {
  auto names = KnownNames();
  known->SetActive(!names.empty());
  for (auto& name : names) {
    auto button = nameTemplate->node->Copy(nameTemplate->node->Parent(), false)->Get<Button>();
    button->node->InChildren<Label>()->text = name;
    button->click.Add(this, [this, name] { Choose(name); });
    button->node->SetActive(true);
  }
}

void LocalIdentityPanel::Choose(const std::string& name) {
  SaveName(name);
  DialogManager::ShowLoading();
  Reply(&name);
  Leave();
}

void LocalIdentityPanel::Close() {
  Reply(nullptr);
  DynamicUISingleton::Close();
}

void LocalIdentityPanel::Reply(const std::string* name) {
  if (auto waiting = std::exchange(answer, nullptr)) waiting(name);
}

SCENE_NAMES(LocalIdentityPanel, nameInput, confirmButton, known, nameTemplate)
