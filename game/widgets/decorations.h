// Life in the background of screens, and small help with lists and touches.
#pragma once
#include "engine/graphics/effects/particles.h"
#include "engine/ui/control.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"

class Generator : public Component {  // bubbles that rise here and there
public:
  void OnCreate() override;
  void OnStart() override { Start(&Generator::Spawn); }

private:
  Routine Spawn();

  Ref<Particles> m_ParticleTemplate;
  int m_NumberOfParticles = 3;
  Vec2 m_RandomSpawnRate;  // shortest and longest wait
  std::vector<Ref<Particles>> m_PooledParticlesList;

  SCENE_COMPONENT(Generator, Component)
};

class PDAutoLoop : public Component {  // the effect below it goes on and on, from two seconds after the start
public:
  void OnStart() override { Call(&PDAutoLoop::Loop, 2); }

private:
  void Loop();

  SCENE_COMPONENT(PDAutoLoop, Component)
};

class ReactivateFXOnLoad : public Component {  // two effects run out of sight until somebody wants them
public:
  void OnStart() override;
  void ResetPosition() { MoveTo({}); }

private:
  void MoveTo(Vec2 place);

  Ref<Node> postEffect, preEffect;

  SCENE_COMPONENT(ReactivateFXOnLoad, Component)
};

class autodel : public Component {  // an effect that is gone after four seconds
public:
  void OnStart() override;
  void destroythis() { Destroy(node); }

  SCENE_COMPONENT(autodel, Component)
};

class Movingwallpaper : public Component {  // rows of tiles that wander to the right and never end
public:
  void OnStart() override;
  void OnFixedStep() override;

private:
  Node* NewTile(float x, size_t row);

  Ref<Image> templateImage;  // one tile, with a Group
  float speed = 5;
  Vec2 tile, screen;
  std::vector<std::vector<Ref<Node>>> imagesList;

  SCENE_COMPONENT(Movingwallpaper, Component)
};

class MovingAwardText : public Component {  // points fly from one number to another, a few at a time
public:
  void StartAnim() { Start(&MovingAwardText::Animate); }
  void Fly(int points);  // all of them at once

private:
  Routine Animate();
  void FlyOne(Label* copy);

  Ref<Label> start, end;
  int amount = 0;
  float gapBetweenText = 0, AnimationTime = 0;
  std::vector<Ref<Node>> LearpPoints;  // where they begin and end
  Ref<Label> text;                     // what is copied, with a Group
  Ref<Node> parent;

  SCENE_COMPONENT(MovingAwardText, Component)
};

class SmartAnimatedArrows : public Component {  // say that a long list goes on
public:
  void OnEnable() override;

private:
  void Check(Vec2 position);

  Ref<Node> m_downArrow, m_upArrow;
  Ref<ScrollView> m_scrollRect;
  float m_upperLimit = 0.9f, m_LowerLimit = 0.1f;
  int maxItemsCount = 21;

  SCENE_COMPONENT(SmartAnimatedArrows, Component)
};

class ActivenessScrollAnimation : public Component {  // marks such an arrow
public:
  Ref<Image> m_image;

  SCENE_COMPONENT(ActivenessScrollAnimation, Component)
};

class ObjectsHideWithClick : public Component {  // with any key or touch
public:
  std::vector<Ref<Node>> m_toBeDisabled;

  void OnFrame() override;

  SCENE_COMPONENT(ObjectsHideWithClick, Component)
};

class OnMouseOverPurchaseBubble : public Component {  // shows a hint beside the mouse; on a node with a Control
public:
  void OnEnable() override;

private:
  void Enter();
  void Leave() { purchaseBubble->node->SetActive(false); }

  Ref<Image> purchaseBubble;

  SCENE_COMPONENT(OnMouseOverPurchaseBubble, Component)
};

class SpeechTip : public Component {  // of a speech bubble, on that side of it where the speaker stands
public:
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

private:
  Ref<Node> speaker;  // none: it stays where it is

  SCENE_COMPONENT(SpeechTip, Component)
};

class Shock_Wave : public Component {  // leaves a copy wherever the world is touched
public:
  Ref<Node> target;

  void OnFrame() override;

  SCENE_COMPONENT(Shock_Wave, Component)
};
