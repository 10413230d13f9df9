// The last step of signing up: an e-mail address and a password make the account.
#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"

namespace RegExCheckEmail {
struct CheckEmail {
  static const char* const MatchEmailPattern;
  static bool IsEmail(const std::string& text);  // all of it, in one of the usual forms; signing up takes others, too
};
}  // namespace RegExCheckEmail

class EmailSignUp : public Component {
public:
  void CheckEmailError(std::string aNewInput);  // once typing is over
  void CheckPasswordError(std::string aNewInput);
  void CreateUser();

  void OnEnable() override;
  void OnStart() override { canCheckError = true; }

private:
  void WhileTypingEmail(std::string text);  // what isn't finished is no mistake yet
  void WhileTypingPassword(std::string text);
  void ShowCheck(bool passed, Image& icon);
  void OnCreated(bool success, const std::string& message);

  Ref<TextField> emailInput, passwordInput;
  Ref<Image> emailErrorIcon, passwordErrorIcon;
  Ref<Label> errorText;
  Ref<Picture> incorrectFieldSprite, correctFieldSprite;
  Ref<Button> nextButton;
  bool canCheckError = false, emailPass = false, passwordPass = false;
  std::string made;  // the account that was made, though its first values weren't written

  SCENE_COMPONENT(EmailSignUp, Component)
};
