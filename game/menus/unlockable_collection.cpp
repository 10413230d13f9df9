#include "game/menus/unlockable_collection.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "engine/scene/template.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/menus/debug_panels.h"
#include "game/player_data/character_data.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/items.h"
#include "game/player_data/new_unlocks.h"

static Global<Ref<UnlockableCollection>> shown;
[[maybe_unused]] static const bool answered = DataStructs::Items::showNewUnlocks.Answer(UnlockableCollection::Setup);

UnlockableCollection* UnlockableCollection::Instance() {
  if (auto panel = shown.value.Get()) return panel;
  auto panel = Instantiate("DynamicUI/UnlockAvatar_TitleCanvas", nullptr, false)->Get<UnlockableCollection>();
  shown = Ref(panel);
  DialogManager::ShowCustomDialog(panel->node);
  return panel;
}

void UnlockableCollection::Setup(CharacterNameID charID) {
  using enum DebugUserSettingPanel::ObjectAppearanceBehaviour;
  const auto behaviour = *DebugUserSettingPanel::UnlockCollectionBehaviour;
  if (behaviour == DoNotShow) return;
  if (behaviour == ForceShow) return ShowAnything();
  if (!FirebaseAuth::successfullyLoggedIn() || Character_GlobalInfo::gameMode == GameMode::PVP_NETWORKED) return;
  auto panel = Instance();
  auto& unlocks = **NewUnlocks::NewUnlocksThisCheck;
  panel->avatars = unlocks.Avatars(charID);
  panel->titles = unlocks.Titles(charID);
  panel->Begin();
}

void UnlockableCollection::ShowAnything() {
  auto panel = Instance();
  panel->avatars = {AvatarCollection::GetRandom(), AvatarCollection::GetRandom()};
  panel->titles = {TitleCollection::GetRandom(), TitleCollection::GetRandom()};
  panel->Begin();
}

void UnlockableCollection::Begin() {
  IsProcessing = true;
  ProcessUnlockables();
}

void UnlockableCollection::DisplayNewUnlocksOneByOne() { Setup(Character_GlobalInfo::GetLeftPlayer().ID); }

void UnlockableCollection::ProcessUnlockables() {  // the last one first, titles before pictures
  if (!titles.empty()) {
    Show(*titles.back());
    titles.pop_back();
  } else if (!avatars.empty()) {
    Show(*avatars.back());
    avatars.pop_back();
  } else {
    IsProcessing = false;
    return Destroy(node);
  }
  Animate();
}

std::string UnlockableCollection::Words(const ProfileUnlockables_Base& unlocked, const char* common,
                                        const char* special, int number) const {
  if (unlocked.isCommon()) return LanguageManager::GetTextFormat(common);
  return LanguageManager::GetTextFormat(
      special, {CharacterHelper::GetLocalizedClanAndName(unlocked.CharID), WithZeros(number, 2)});
}

void UnlockableCollection::Show(const ProfileUnlockables_Avatar& avatar) {
  UnlockableImage->node->SetActive(true), Title->node->SetActive(false);
  UnlockableImage->picture = avatar.Sprite_Avatar();
  UnlockableText->text =
      Words(avatar, "LK.UnlockMsg.NewCommonAvatar", "LK.UnlockMsg.SpecialAvatar", int(avatar.SpecificKey));
}

void UnlockableCollection::Show(const ProfileUnlockables_Title& title) {
  UnlockableImage->node->SetActive(false), Title->node->SetActive(true);
  Title->Setup(&title);
  UnlockableText->text =
      Words(title, "LK.UnlockMsg.NewCommonTitle", "LK.UnlockMsg.SpecialTitle", int(title.SpecificKey));
}

void UnlockableCollection::OnStart() {
  Turn(RaysPanel.Get(), RaysPanel->angle + 360, 5).Ease(Ease::Linear).Loops(Forever).RealTime();
  Scale(RaysPanel.Get(), 1.15f, 0.85f).Ease(Ease::InOutCubic).Loops(Forever, Loop::BackAndForth).RealTime();
  Scale(UnlockableImage->node, 1.25f, 1)
      .Ease(Ease::InOutCubic)
      .Delay(0.25f)
      .Loops(Forever, Loop::BackAndForth)
      .RealTime();
  Scale(Title->node, 2, 1).Ease(Ease::InOutCubic).Loops(Forever, Loop::BackAndForth).RealTime();
}

void UnlockableCollection::Animate() {
  GameAudio::sound().PlayOneShot(unlockSFX.Get());
  transparency->opacity = 1;
  transparency->interactable = false;
  mainPanel->scale = UnlockableText->node->scale = {0, 0};
  Sequence steps(this);
  steps.RealTime();
  steps.Append(Scale(mainPanel.Get(), 1, 0.15f).Ease(Ease::OutBack))
      .Append(Scale(UnlockableText->node, 1, 0.15f).Ease(Ease::OutBack));
  steps.Then([this] { transparency->interactable = true; });
}

void UnlockableCollection::ClosePanel() {
  transparency->interactable = false;
  Fade(transparency.Get(), 0, 0.15f).RealTime().Done(this, [this] { ProcessUnlockables(); });
}

SCENE_NAMES(UnlockableCollection, transparency, mainPanel, RaysPanel, UnlockableImage, UnlockableText, Title, unlockSFX,
            closeButton, ClosePanel)
