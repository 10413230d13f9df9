#include "game/menus/escaped_bubble.h"

#include "engine/motion/moves.h"
#include "game/foundation/game_audio.h"

constexpr float nextSize = 0.8f, smallest = 0.3f;

void EscapedBubble::OnStart() {
  start = PlaceOf(node);
  Rise();
}

void EscapedBubble::Rise() {
  PlaceOf(node) = start;
  MoveY(node, -start.y + node->Parent()->LocalBox().Size().y, seconds);
  MoveX(node, start.x - 60, 3).Ease(Ease::InOutSine).Loops(Forever, Loop::BackAndForth);
}

void EscapedBubble::Pop() {
  GameAudio::PlayBubblePopSound();
  burst->node->SetWorldPosition(node->WorldPosition());
  burst->Play();
  KillTweens(node);
  node->scale *= nextSize;
  if (node->scale.x < smallest) node->SetActive(false);
  else Rise();
}

SCENE_NAMES(EscapedBubble, burst, seconds, Pop)
