#include "game/economy/shop/follow_canvas.h"

#include "engine/app/browser.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/owned_characters.h"
#include "services/social/social_network.h"

void FollowCanvas::OnShow() {
  Reset();
  request.clear();
  pageButton->interactable = false;
  SocialNetwork::Default().RequestPermission(IfHere([this](const std::string& answer) {
    if (answer.empty()) return Fail("LK.Twitter.AuthorizeFailed1");
    request = answer;
    Reset();
    OpenPage();
  }));
}

void FollowCanvas::Reset() {
  pinInputField->SetSilently("");
  pinInputField->interactable = pinConfirmButton->interactable = pageButton->interactable = !request.empty();
}

void FollowCanvas::OpenPage() { OpenInBrowser(SocialNetwork::Default().PageOf(request)); }

void FollowCanvas::OnPinConfirmButtonClick() {
  if (!pinConfirmButton->interactable) return;
  pinInputField->interactable = pinConfirmButton->interactable = false;
  auto answered = IfHere([this](bool follows) {
    if (!follows) return Fail("LK.Twitter.AuthorizeFailed2");
    GameAudio::PlayPurchaseSound();
    Close();
    SetCharacterUnlock(CharacterNameID::IKA_BOXER, true, true);
  });
  SocialNetwork::Default().Follow(request, pinInputField->text, answered);
}

void FollowCanvas::Fail(const char* message) {
  DialogManager::Show("LK.MenuTitle.Ads.Error.Title", message, "LK.MenuTitle.Ads.Error.Close");
  if (request.empty()) Close();
  else Reset();
}

SCENE_NAMES(FollowCanvas, pinInputField, pinConfirmButton, pageButton, OpenPage, OnPinConfirmButtonClick)
SCENE_NAMES(TwitterFollowButton)
