#include "game/online/sign_up_instruction_controller.h"

#include "engine/motion/moves.h"
#include "engine/text/lettering.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/online/nf_user.h"
#include "game/online/signing_in.h"
#include "game/player_data/device_prefs_manager.h"
#include "game/player_data/firebase_db_cache.h"
#include "game/player_data/game_save.h"
#include "game/player_data/once.h"
#include "game/player_data/settings.h"
#include "game/player_data/stored_date.h"
#include "game/player_data/user_data_dictionary.h"

using States = SignUpInstructionController::SignUpInstructionStates;

Group* SignUpInstructionController::PanelOf(States of) const {
  switch (of) {
    case States::NONE: return nullptr;
    case States::USER_NAME: return namePanel.Get();
    case States::USER_COUNTRY: return countryPanel.Get();
    case States::METHOD_SELECTION: return selectionPanel.Get();
    case States::EMAIL_SIGN_UP: return emailSignUpPanel.Get();
  }
  return nullptr;
}

void SignUpInstructionController::HideOtherPanels(const Group* one) {
  for (auto panel : {&namePanel, &countryPanel, &selectionPanel, &emailSignUpPanel}) {
    if (panel->Get() == one) continue;
    (*panel)->opacity = 0;
    (*panel)->node->SetActive(false);
  }
}

void SignUpInstructionController::OnEnable() {
  HideOtherPanels(nullptr);
  SwitchToState(States::NONE, false);
  rootFade.Kill();
  rootFade = Fade(contentRoot.Get(), 1, 0.5f).From(0.0f);
  SwitchToState(States::USER_NAME, true);
}

void SignUpInstructionController::OnDisable() {
  if (!contentRoot) return;
  rootFade.Kill();
  rootFade = Fade(contentRoot.Get(), 0, 0.5f).From(1.0f).Done(this, [this] {
    SwitchToState(States::NONE, false);
    node->SetActive(false);
  });
}

void SignUpInstructionController::OnFrame() { FirebaseAuth::UpdateAppleAuthManager(); }

void SignUpInstructionController::SwitchToState(States next, bool animate) {
  if (next == state) return;
  States before = std::exchange(state, next);
  nextButton->node->SetActive(state <= States::USER_COUNTRY);
  LogInfo(NameOf(before) + " - " + NameOf(state));
  if (!animate) return;
  stateSwitchAnim.Kill();
  stateSwitchAnim = Sequence(this);
  HideOtherPanels(PanelOf(before));  // an interrupted animation may have left a panel half visible
  if (auto old = PanelOf(before)) {
    stateSwitchAnim.Append(Fade(old, 0, 0.5f)).Then([old] { old->node->SetActive(false); });
  }
  if (auto panel = PanelOf(state)) {
    stateSwitchAnim.Then([panel] { panel->node->SetActive(true); }).Append(Fade(panel, 1, 0.5f));
  }
}

void SignUpInstructionController::OnNext() {
  // Ignores a second tap during the animation.
  if (auto panel = PanelOf(state); panel && !panel->node->Active()) return;
  if (state == States::USER_COUNTRY && NFUser::current().loginUserInfo.isFacebookAccount()) return CreateNewUserData();
  if (state < States::EMAIL_SIGN_UP) SwitchToState(States(int(state) + 1), true);
}

void SignUpInstructionController::OnBack() {
  // Forgets a failed login by name: OnNext would overwrite the name of that account.
  if (state == States::METHOD_SELECTION) NFUser::current().loginUserInfo.Clear();
  if (state > States::USER_NAME) return SwitchToState(States(int(state) - 1), true);
  AnimToScene::ScaleOutThenLoad(Character_GlobalInfo::isOfflineMode ? "OfflineTitleScreen" : "QuickPlay",
                                {Ref(contentRoot->node)});
}

void SignUpInstructionController::SignUpBy(const IdentitySignIn& identity, const std::string& failedTitle) {
  SignInBy(
      identity, failedTitle, [] {},
      [](bool isKnown) {
        if (isKnown) MoveToFetchData();
        else CreateNewUserData();
      });
}

void SignUpInstructionController::OnFacebookCallback() { SignUpBy(socialNetwork, "Sign In Facebook Fail"); }
void SignUpInstructionController::OnAppleCallback() {
  if (HasPlatformSignIn()) SignUpBy(platformSignIn, "Sign In Apple Fail");
}

void SignUpInstructionController::CreateNewUserData() {
  MainThreadDispatcher::Invoke([] {
    DialogManager::ShowLoading();
    FirebaseDB_Cache::EnableCache(true);
    FirebaseDB_Cache::EnableSaveCache(true);
    SaveNewUserData();
  });
}

void SignUpInstructionController::SaveNewUserData() {
  FirebaseDB_Cache::CleanCache();
  FirebaseDB_Cache::SetRecordLoaded(true);  // a new record needn't be downloaded
  SetupNewUserData();
  FirebaseDB_Cache::SaveCache([](bool success, const std::string&) {
    DialogManager::HideLoading();
    if (success) Once::ClearGuestFlags(), MoveToFetchData();
    else DialogManager::Show("Error", "Create user fail, please try again.", "Close");
  });
}

void SignUpInstructionController::SetupNewUserData() {
  auto& settings = UserDataDictionary::Settings();
  auto& login = NFUser::current().loginUserInfo;
  settings.Email = FirebaseAuth::Email();
  settings.UserName = *userName;
  settings.UserFlag = *userCountry;
  if (login.isFacebookAccount()) settings.FacebookID = login.account;
  if (login.isAppleAccount()) settings.AppleID = login.account;
  CopyGuestData();
}

void SignUpInstructionController::CopyGuestData() {
  auto& settings = UserDataDictionary::Settings();
  UserDataDictionary::Gamesave().SignUpDate = WriteDate(DeviceTime());
  Once::CopyGuestFlags();
  settings.MusicEnabled = true;
  settings.SoundEnabled = true;
  settings.ControllerSensitivity = DevicePrefsManager::GuestSensitivity;  // as the player has set it before signing up
  settings.SelectedGameDuration = DevicePrefsManager::GuestPVPTime;
}

void SignUpInstructionController::MoveToFetchData() {
  EnterGameServer([] { DialogManager::HideLoading(); },
                  [] {
                    AnimToScene::ScaleOutThenLoad("FetchData", {});
                    DialogManager::HideLoading();
                  });
}

void UserNameInput::OnCreate() {
  userNameInput->text = FirebaseAuth::DisplayName();  // suggests the name of the account
}

void UserNameInput::OnEnable() {
  Listen(userNameInput->ended, &UserNameInput::CheckForError);
  Listen(userNameInput->changed, &UserNameInput::WhileTyping);
  nextButton->interactable = false;
  errorIcon->color.a = 0;
  if (canCheckError || !userNameInput->text.empty()) CheckForError(userNameInput->text);
}

// Returns the text key of the first rule that the name breaks, or null.
static const char* Complaint(const TextField& field) {
  auto& name = field.text;
  if (field.LetterCount() < 3 || field.LetterCount() > 20) return "LK.SIGNUP.ERROR.NAME_TOO_SHORT";
  if (name.find("  ") != name.npos) return "LK.SIGNUP.ERROR.NAME_CONTAIN_SPACE";
  if (name.front() == ' ') return "LK.SIGNUP.ERROR.NAME_START_SPACE";
  if (name.back() == ' ') return "LK.SIGNUP.ERROR.NAME_END_SPACE";
  if (!HasShapes(name)) return "LK.SignUp.NoSuchLetter";
  return nullptr;
}

void UserNameInput::WhileTyping(std::string name) {
  const bool complains = !errorText->text.empty();
  if (complains || !Complaint(*userNameInput) || nextButton->interactable || !HasShapes(name)) CheckForError(name);
}

void UserNameInput::CheckForError(std::string) {
  if (userNameInput->Untouched()) return;
  auto complaint = Complaint(*userNameInput);
  errorIcon->color = {1, 1, 1, 1};
  errorIcon->picture = complaint ? incorrectFieldSprite : correctFieldSprite;
  errorText->text = complaint ? LanguageManager::GetText(complaint) : "";
  nextButton->interactable = !complaint;
  if (!complaint) SignUpInstructionController::userName = userNameInput->text;
}

SCENE_NAMES(SignUpInstructionController, namePanel, countryPanel, selectionPanel, emailSignUpPanel, contentRoot,
            nextButton, OnNext, OnBack, OnEmailClick, OnFacebookCallback, OnAppleCallback)
SCENE_NAMES(UserNameInput, userNameInput, errorIcon, errorText, incorrectFieldSprite, correctFieldSprite, nextButton)
