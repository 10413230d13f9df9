// The steps of signing up: name, country, sign-in method and, for most players, e-mail address.
#pragma once
#include <string>

#include "engine/core/global.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "server/protocol/flag.h"

struct IdentitySignIn;

class SignUpInstructionController : public Component {
public:
  enum class SignUpInstructionStates { NONE, USER_NAME, USER_COUNTRY, METHOD_SELECTION, EMAIL_SIGN_UP };

  // The player's latest choices. They remain for another sign-up until the game is closed.
  static inline Global<std::string> userName;
  static inline Global<Flag> userCountry{Flag::NewZealand};

  SignUpInstructionStates currentState() const { return state; }

  void OnNext();
  void OnBack();  // on the first step, leaves the sign-up
  void OnEmailClick() { OnNext(); }
  void OnFacebookCallback();
  void OnAppleCallback();

  static void SetupNewUserData();  // writes the choices into the current player's record
  static void CopyGuestData();     // copies settings from before the sign-up, and saves the date of the sign-up
  static void SaveNewUserData();   // saves the record, hides the loading indicator and opens the next scene

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

private:
  Group* PanelOf(SignUpInstructionStates state) const;
  void HideOtherPanels(const Group* one);
  void SwitchToState(SignUpInstructionStates next, bool animate);
  void SignUpBy(const IdentitySignIn& identity, const std::string& failedTitle);
  static void CreateNewUserData();
  static void MoveToFetchData();  // signs in to the game server, then downloads the record

  SignUpInstructionStates state = SignUpInstructionStates::NONE;
  Ref<Group> namePanel, countryPanel, selectionPanel, emailSignUpPanel, contentRoot;
  Ref<Button> nextButton;
  Sequence stateSwitchAnim;
  Tween rootFade;

  SCENE_COMPONENT(SignUpInstructionController, Component)
};
SCENE_ENUM(SignUpInstructionController::SignUpInstructionStates, NONE, USER_NAME, USER_COUNTRY, METHOD_SELECTION,
           EMAIL_SIGN_UP)

class UserNameInput : public Component {  // the text field of the first step
public:
  void CheckForError(std::string);  // called when the player leaves the field

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override { canCheckError = true; }

private:
  void WhileTyping(std::string name);  // shows no error while the name is incomplete

  Ref<TextField> userNameInput;
  Ref<Image> errorIcon;
  Ref<Label> errorText;
  Ref<Picture> incorrectFieldSprite, correctFieldSprite;
  Ref<Button> nextButton;
  bool canCheckError = false;

  SCENE_COMPONENT(UserNameInput, Component)
};
