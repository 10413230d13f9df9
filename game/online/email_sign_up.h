// The last step of signing up: creates an account with an e-mail address and a password.
#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"

namespace RegExCheckEmail {
struct CheckEmail {
  static const char* const MatchEmailPattern;
  // True for common forms of addresses; signing up also accepts unusual ones.
  static bool IsEmail(const std::string& text);
};
}  // namespace RegExCheckEmail

class EmailSignUp : public Component {
public:
  void CheckEmailError(std::string aNewInput);  // called when the player leaves the field
  void CheckPasswordError(std::string aNewInput);
  void CreateUser();

  void OnEnable() override;
  void OnStart() override { canCheckError = true; }

private:
  void WhileTypingEmail(std::string text);  // shows no error while the address is incomplete
  void WhileTypingPassword(std::string text);
  void ShowCheck(bool passed, Image& icon);
  void OnCreated(bool success, const std::string& message);

  Ref<TextField> emailInput, passwordInput;
  Ref<Image> emailErrorIcon, passwordErrorIcon;
  Ref<Label> errorText;
  Ref<Picture> incorrectFieldSprite, correctFieldSprite;
  Ref<Button> nextButton;
  bool canCheckError = false, emailPass = false, passwordPass = false;
  std::string createdAccount;  // address of an account that was created here, but whose sign-up may be incomplete

  SCENE_COMPONENT(EmailSignUp, Component)
};
