#include "game/ring_battle/scene/pop_text_script.h"

#include "engine/motion/moves.h"
#include "game/foundation/language_manager.h"
#include "game/ring_battle/scene/instance_animator.h"

void popTextScript::OnCreate() {
  Control_Base::OnCreate();
  if (auto board = InstanceAnimator::Instance()) board->events.OnDamage.Add(this, &popTextScript::OnDamage);
}

void popTextScript::OnDamage(Model::Player who, int pops) {
  static constexpr float SWELLS = 0.1f, FADES = 1, GONE = 2;  // seconds
  if (!IsMine(who)) return;
  popBlobText->text = LanguageManager::GetTextFormat("LK.Classic.Pop", {std::to_string(pops)});
  popBlob->opacity = 1;
  popBlobImage->scale = {1, 1};
  burst.Kill();
  burst = Sequence(this);
  burst.Append(Shake(popBlobText->node, FADES - SWELLS * 3, {14, 14}));
  burst.Insert(SWELLS, Scale(popBlobImage.Get(), 1.5f, 0.2f).Ease(Ease::OutBack));
  burst.Insert(FADES, Fade(popBlob.Get(), 0, GONE - FADES));
}

SCENE_NAMES(popTextScript, popBlob, popBlobImage, popBlobText)
