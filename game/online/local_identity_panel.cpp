#include "game/online/local_identity_panel.h"

#include "engine/core/blank.h"
#include "engine/json/json_record.h"
#include "engine/resources/preferences.h"
#include "engine/scene/scene.h"
#include "game/online/sign_up_instruction_controller.h"
#include "game/player_data/firebase_auth.h"

SET_HOOK(FirebaseAuth::askName, LocalIdentityPanel::Ask)

static constexpr const char* key = "identities";
static constexpr size_t mostNames = 4;

static std::vector<std::string> NamesHere() {
  return FromJson<std::vector<std::string>>(Preferences::Current().Text(key, "[]"))
      .value_or(std::vector<std::string>());
}

static void Remember(const std::string& name) {
  auto names = NamesHere();
  std::erase(names, name);
  names.insert(names.begin(), name);
  names.resize(std::min(names.size(), mostNames));
  Preferences::Current().Set(key, ToJson(names));
  Preferences::Current().Save();
}

void LocalIdentityPanel::Ask(Answer answer) {
  // Whoever signs up has just chosen a name. If somebody else has it here, the two have to find out who plays.
  const std::string& name = SignUpInstructionController::userName;
  if (FindFirst<SignUpInstructionController>() && !std::ranges::count(NamesHere(), name)) {
    Remember(name);
    return answer(&name);
  }
  auto panel = instance();
  panel->Tell(nullptr);  // who asked before
  panel->answer = std::move(answer);
  DialogManager::HideLoading();  // whoever waits for the answer has covered the screen
  Show();
}

void LocalIdentityPanel::OnCreate() {
  confirmButton->interactable = false;
  confirmButton->click.Add(this, [this] { Choose(nameInput->text); });
  nameInput->changed.Add(this, [this](const std::string& name) { confirmButton->interactable = !IsBlank(name); });
  nameInput->Set(SignUpInstructionController::userName);  // whoever signs up has just chosen one
  FillNames();
}

void LocalIdentityPanel::FillNames() {
  auto names = NamesHere();
  known->SetActive(!names.empty());
  for (auto& name : names) {
    auto button = nameTemplate->node->Copy(nameTemplate->node->Parent(), false)->Get<Button>();
    button->node->InChildren<Label>()->text = name;
    button->click.Add(this, [this, name] { Choose(name); });
    button->node->SetActive(true);
  }
}

void LocalIdentityPanel::Choose(const std::string& name) {
  Remember(name);
  DialogManager::ShowLoading();
  Tell(&name);
  Leave();
}

void LocalIdentityPanel::Close() {
  Tell(nullptr);
  DynamicUISingleton::Close();
}

void LocalIdentityPanel::Tell(const std::string* name) {
  if (auto waiting = std::exchange(answer, nullptr)) waiting(name);
}

SCENE_NAMES(LocalIdentityPanel, nameInput, confirmButton, known, nameTemplate)
