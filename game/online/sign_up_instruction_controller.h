// The steps of signing up: a name, a country, a way to sign in, and for most players an e-mail form.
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

  // What the player chose last; each later step reads it, and so does the next sign-up of this run.
  static inline Global<std::string> userName;
  static inline Global<Flag> userCountry{Flag::NewZealand};

  SignUpInstructionStates currentState() const { return state; }

  void OnNext();
  void OnBack();  // out of the flow from the first step
  void OnEmailClick() { OnNext(); }
  void OnFacebookCallback();
  void OnAppleCallback();

  static void SetupNewUserData();  // into the record of who is signed in now
  static void TakeOverGuest();     // part of it: the sign-up date, and what the player had before
  static void SaveNewUserData();   // and leads on; the loading indicator is up and goes

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

private:
  Group* PanelOf(SignUpInstructionStates state) const;
  void HidePanelsBut(const Group* one);
  void SwitchToState(SignUpInstructionStates next, bool animate);
  void SignUpBy(const IdentitySignIn& identity, const std::string& failedTitle);
  static void CreateNewUserData();
  static void MoveToFetchData();  // by way of the game server

  SignUpInstructionStates state = SignUpInstructionStates::NONE;
  Ref<Group> namePanel, countryPanel, selectionPanel, emailSignUpPanel, contentRoot;
  Ref<Button> nextButton;
  Sequence stateSwitchAnim;
  Tween rootFade;

  SCENE_COMPONENT(SignUpInstructionController, Component)
};
SCENE_ENUM(SignUpInstructionController::SignUpInstructionStates, NONE, USER_NAME, USER_COUNTRY, METHOD_SELECTION,
           EMAIL_SIGN_UP)

class UserNameInput : public Component {  // the first step's field
public:
  void CheckForError(std::string);  // of what the field says, once typing is over

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override { canCheckError = true; }

private:
  void WhileTyping(std::string name);  // a name that isn't finished is no mistake yet

  Ref<TextField> userNameInput;
  Ref<Image> errorIcon;
  Ref<Label> errorText;
  Ref<Picture> incorrectFieldSprite, correctFieldSprite;
  Ref<Button> nextButton;
  bool canCheckError = false;

  SCENE_COMPONENT(UserNameInput, Component)
};
