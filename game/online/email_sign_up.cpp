#include "game/online/email_sign_up.h"

#include <regex>

#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/online/nf_user.h"
#include "game/online/sign_up_instruction_controller.h"
#include "game/online/signing_in.h"

const char* const RegExCheckEmail::CheckEmail::MatchEmailPattern =
    R"(^(([\w-]+\.)+[\w-]+|([a-zA-Z]{1}|[\w-]{2,}))@((([0-1]?[0-9]{1,2}|25[0-5]|2[0-4][0-9])\.([0-1]?[0-9]{1,2}|25[0-5]|2[0-4][0-9])\.([0-1]?[0-9]{1,2}|25[0-5]|2[0-4][0-9])\.([0-1]?[0-9]{1,2}|25[0-5]|2[0-4][0-9])){1}|([a-zA-Z]+[\w-]+\.)+[a-zA-Z]{2,4})$)";

bool RegExCheckEmail::CheckEmail::IsEmail(const std::string& text) {
  constexpr size_t longest = 254;  // letters that a valid address may have at most
  static const std::regex pattern(MatchEmailPattern);
  return text.size() <= longest && std::regex_match(text, pattern);
}

// Rejects only texts that can't be an address, because no pattern covers all valid addresses.
static bool MayBeEmail(const std::string& text) {
  const size_t at = text.rfind('@'), dot = text.rfind('.');
  const bool printable = std::ranges::none_of(text, [](unsigned char c) { return c <= ' ' || c == 127; });
  return printable && text.size() <= 254 && at != text.npos && at > 0 && dot != text.npos && dot > at + 1 &&
         dot + 1 < text.size();
}

static constexpr size_t shortestPassword = 5, longestPassword = 18;  // in letters

void EmailSignUp::OnEnable() {
  Listen(emailInput->ended, &EmailSignUp::CheckEmailError);
  Listen(emailInput->changed, &EmailSignUp::WhileTypingEmail);
  Listen(passwordInput->ended, &EmailSignUp::CheckPasswordError);
  Listen(passwordInput->changed, &EmailSignUp::WhileTypingPassword);
  nextButton->interactable = false;
  emailErrorIcon->color.a = passwordErrorIcon->color.a = 0;
  if (canCheckError) {
    CheckEmailError(emailInput->text);
    CheckPasswordError(passwordInput->text);
  }
  Listen(nextButton->click, &EmailSignUp::CreateUser);
}

void EmailSignUp::WhileTypingEmail(std::string text) {
  if (emailPass || MayBeEmail(text)) CheckEmailError(text);
}
void EmailSignUp::WhileTypingPassword(std::string text) {
  if (passwordPass || passwordInput->LetterCount() >= shortestPassword) CheckPasswordError(text);
}

// If both fields are invalid, the message is about the one that was checked last.
void EmailSignUp::ShowCheck(bool passed, Image& icon) {
  icon.color = {1, 1, 1, 1};
  icon.picture = passed ? correctFieldSprite : incorrectFieldSprite;
  auto isWrong = [&](const Ref<Image>& field) {
    return field->color.a > 0 && field->picture == incorrectFieldSprite && (passed || field.Get() == &icon);
  };
  errorText->text = isWrong(emailErrorIcon)      ? LanguageManager::GetText("Lk.Signup.Email.Error1")
                    : isWrong(passwordErrorIcon) ? LanguageManager::GetText("Lk.Signup.Email.Error2")
                                                 : "";
  nextButton->interactable = emailPass && passwordPass;
}

void EmailSignUp::CheckEmailError(std::string) {
  if (emailInput->Untouched()) return;
  emailPass = MayBeEmail(emailInput->text);
  if (emailPass) NFUser::current().loginUserInfo.account = emailInput->text;
  ShowCheck(emailPass, *emailErrorIcon);
}

void EmailSignUp::CheckPasswordError(std::string) {
  if (passwordInput->Untouched()) return;
  passwordPass = passwordInput->LetterCount() >= shortestPassword && passwordInput->LetterCount() <= longestPassword;
  if (passwordPass) NFUser::current().loginUserInfo.password = passwordInput->text;
  ShowCheck(passwordPass, *passwordErrorIcon);
}

void EmailSignUp::CreateUser() {
  DialogManager::ShowLoading();
  NFUser::current().loginUserInfo.accountType = NFUser::UserInfo::ACCOUNT_TYPE_EMAIL;
  auto login = NFUser::current().loginUserInfo;
  auto created = IfHere(&EmailSignUp::OnCreated);
  if (createdAccount == login.account) return FirebaseAuth::Signin(login.account, login.password, created);
  FirebaseAuth::CreateUser(login.account, login.password, SignUpInstructionController::userName,
                           SignUpInstructionController::userCountry,
                           [self = Ref(this), before = FirebaseAuth::UID(), account = login.account, created](
                               bool success, const std::string& message) {
                             if (self && FirebaseAuth::UID() != before) {
                               self->createdAccount = account;
                               self->passwordInput->interactable = false;  // a retry signs in with this password
                             }
                             created(success, message);
                           });
}

void EmailSignUp::OnCreated(bool success, const std::string& message) {
  if (!success) {
    DialogManager::HideLoading();
    return ShowCloudError("Error", message);
  }
  SignUpInstructionController::SaveNewUserData();
}

SCENE_NAMES(EmailSignUp, emailInput, passwordInput, emailErrorIcon, passwordErrorIcon, errorText, incorrectFieldSprite,
            correctFieldSprite, nextButton)
