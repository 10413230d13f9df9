#include "game/characters/animation_previewer.h"

#include "engine/ui/touch.h"
#include "game/characters/char_bundle_manager.h"

void AnimationPreviewer::OnStart() {
  DD_Animation->options.clear();
  for (size_t i = 0; i < characterAnimationCount; i++)
    DD_Animation->options.push_back({NameOf(CharacterAnimationName(i)), nullptr});
  indexIdle = int(CharacterAnimationName::IDLE);
  DD_CharID->options.clear();
  for (auto& entry : CHARACTER_IDS)
    if (entry.id != CharacterNameID::UNKNOWN) DD_CharID->options.push_back({std::string(entry.name), nullptr});
  DD_CharID->SetSilently(int(DD_CharID->options.size()) - 1);
  DD_Animation->changed.Add(this, [this](int) { Change_Animation(); });
  DD_CharID->changed.Add(this, [this](int) { Change_Character(); });
  Change_Character();
}

void AnimationPreviewer::OnFrame() {
  if (input->Pressed(Key::R)) Button_PlayFromStart();
  const auto playing = animController->currentAnimationName;
  phoneDebugText->text = NameOf(playing) + "  picture " + std::to_string(animController->currentAnimationIndex) +
                         "  of " + CharBundleManager::GetBundlePath(animController->charID);
}

void AnimationPreviewer::Button_PlayFromStart() {
  animController->PlayAnimation(CharacterAnimationName(DD_Animation->value), true);
}

void AnimationPreviewer::Change_Character() {
  animController->RetrieveCharacterBundle(CharacterNameID(DD_CharID->value));
  animController->Start(&CharAnimationController_Physical::LoadAnimations_Gameplay);
  DD_Animation->SetSilently(indexIdle);
}

SCENE_NAMES(AnimationPreviewer, DD_Animation, DD_CharID, animController, phoneDebugText, Button_PlayFromStart,
            Button_ReloadCharacter)
