#include "game/ring_battle/scene/pop_text_script.h"

#include "engine/motion/moves.h"
#include "game/foundation/language_manager.h"
#include "game/ring_battle/scene/instance_animator.h"

void popTextScript::OnCreate() {
  Control_Base::OnCreate();
  if (auto board = InstanceAnimator::Instance()) board->events.OnDamage.Add(this, &popTextScript::OnDamage);
}

void popTextScript::OnDamage(Model::Player who, int pops) {
  static constexpr float GROW_AT = 0.1f, FADE_AT = 1, HIDDEN_AT = 2;  // seconds
  if (!IsMine(who)) return;
  popBlobText->text = LanguageManager::GetTextFormat("LK.Classic.Pop", {std::to_string(pops)});
  popBlob->opacity = 1;
  popBlobImage->scale = {1, 1};
  burst.Kill();
  burst = Sequence(this);
  burst.Append(Shake(popBlobText->node, FADE_AT - GROW_AT * 3, {14, 14}));
  burst.Insert(GROW_AT, Scale(popBlobImage.Get(), 1.5f, 0.2f).Ease(Ease::OutBack));
  burst.Insert(FADE_AT, Fade(popBlob.Get(), 0, HIDDEN_AT - FADE_AT));
}

SCENE_NAMES(popTextScript, popBlob, popBlobImage, popBlobText)
