// The sign-in screen: players sign in with e-mail and password, through a social network, or through their phone.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text_field.h"
#include "game/network/nf_client_user.h"
#include "game/widgets/button_to_scene.h"

struct IdentitySignIn;

class UserLoginPanel : public Component {
public:
  void Show();  // clears the fields; they are enabled after the animation

  // Without a response from the game server, opens the offline title.
  static void OnLoginFail(const IResponse& answer);

  bool enableExitButton() const { return exitButton->node->Active(); }
  void SetEnableExitButton(bool value) { exitButton->node->SetActive(value); }

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  void SignInByEmail();
  void SignInByIdentity(const IdentitySignIn& identity);
  void SignInBySocialNetwork();
  void SignInByPlatform();
  void LogInToGameServer();
  void AskForReset();
  void SetUsable(bool usable);
  bool IsFilled(TextField& field);  // if false, the field shakes

  Ref<TextField> emailInput, passwordInput;
  Ref<Button> loginButton, facebookLoginButton, createAccountButton, resetPasswordButton;
  Ref<ButtonToScene> exitButton;
  Ref<Label> speech;             // what the guide in the picture says
  Ref<Button> appleLoginButton;  // hidden on devices without this sign-in

  SCENE_COMPONENT(UserLoginPanel, Component)
};

class UserLogin {  // signs in to the phone's game services for achievements and scores
public:
  // Calls back at once if the player is signed in already.
  static void Login(std::function<void(bool success)> callback);
};

// For a scene with the panels for signing in and signing up: `isLogin` tells which one is shown.
class LoginCtrl : public Component {
public:
  static inline Global<bool> isLogin{false};

  void OnStart() override { (isLogin ? loginPanel : signUpInstruction)->SetActive(true); }

private:
  Ref<Node> signUpInstruction, loginPanel;

  SCENE_COMPONENT(LoginCtrl, Component)
};
