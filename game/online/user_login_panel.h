// The sign-in screen: e-mail and password, or another identity, and from there into the game.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text_field.h"
#include "game/network/nf_client_user.h"
#include "game/widgets/button_to_scene.h"

struct IdentitySignIn;

class UserLoginPanel : public Component {
public:
  void Show();  // empty, growing from nothing; works once it has grown

  // Without an answer from the game server only offline play is left.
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
  bool IsFilled(TextField& field);  // an empty one shakes, and is asked for

  Ref<TextField> emailInput, passwordInput;
  Ref<Button> loginButton, facebookLoginButton, createAccountButton, resetPasswordButton;
  Ref<ButtonToScene> exitButton;
  Ref<Label> speech;             // of who leads through the form
  Ref<Button> appleLoginButton;  // only seen on devices that have such a sign-in

  SCENE_COMPONENT(UserLoginPanel, Component)
};

class UserLogin {  // to the phone's game services: achievements and scores
public:
  static void Login(std::function<void(bool success)> callback);  // at once when that was done before
};

class LoginCtrl : public Component {  // for a scene with both: which one it begins with
public:
  static inline Global<bool> isLogin{false};

  void OnStart() override { (isLogin ? loginPanel : signUpInstruction)->SetActive(true); }

private:
  Ref<Node> signUpInstruction, loginPanel;

  SCENE_COMPONENT(LoginCtrl, Component)
};
