// Elements that suit themselves to the shape of the screen, or to the side on which the player plays.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/image.h"

struct ScreenShape {
  size_t index;  // 0 for the widest, 3 for tablets
  const char* name;
};
ScreenShape NearestShape();  // of 18.5:9, 16:9, 16:10, 4:3
float ScreenAspect();        // width by height
float UsualAspect();         // the same for what was drawn for 4:3 to 21:9: beyond, it only gets more room
float FromTabletToWide();    // 0 at 4:3, 1 at 16:9

class ScreenAspectScaler : public Component {  // one size at each of three shapes, and between them what lies between
public:
  float scaleAt4By3 = 1, scaleAt16By9 = 1, scaleAtIPhoneX = 1;

  void OnStart() override { OnFrame(); }
  void OnFrame() override;

private:
  float shape = 0;  // that it suits now

  SCENE_COMPONENT(ScreenAspectScaler, Component)
};

// Pictures behind a screen are made for 4:3 up to 21:9: 960 units high, 1680 wide. On a higher or wider one this makes
// them grow, away from where they are anchored.
class Backdrop : public Component {
public:
  void OnCreate() override { place = node->rect->position; }
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

private:
  Vec2 place;

  SCENE_COMPONENT(Backdrop, Component)
};

// What divides a screen in two leans less on one higher than 4:3, and so ends between the same buttons.
class Slant : public Component {
public:
  void OnCreate() override { lean = node->angle; }
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

private:
  float lean = 0;

  SCENE_COMPONENT(Slant, Component)
};

class CanvasScaler : public Component {  // a little smaller on very wide screens
public:
  void OnEnable() override;

  SCENE_COMPONENT(CanvasScaler, Component)
};

// Screens of the shape of a tablet: less than three by two. A window may become one and cease to be one at any time, so
// what holds for other shapes is kept meanwhile in the place of what holds for tablets.

class RatioRectTransformAdjuster : public Component {
public:
  void OnStart() override { OnFrame(); }
  void OnFrame() override;

private:
  bool suitsTablet = false;
  Vec2 TabletPosition, TabletWidthHeight{1, 1};

  SCENE_COMPONENT(RatioRectTransformAdjuster, Component)
};

class RatioRepositionRescale : public Component {
public:
  void OnCreate() override { OnFrame(); }
  void OnFrame() override;

private:
  bool suitsTablet = false;
  Vec2 TabletPosition, TabletScale{1.25f, 1.25f};

  SCENE_COMPONENT(RatioRepositionRescale, Component)
};

class RatioSpriteSwapper : public Component {
public:
  void OnStart() override { forceSwap(); }
  void forceSwap();

private:
  Ref<Image> currentImage;
  Ref<Picture> Ratio16by9, Ratio4by3;

  SCENE_COMPONENT(RatioSpriteSwapper, Component)
};

class HandFix : public Component {  // what stands or reads differently when the player plays on the right
public:
  void OnStart() override;

private:
  bool isLeftHandOnly = false, isRightHandOnly = false;
  std::string TextSwap;
  Ref<Picture> ImageSwap;
  bool FlipThis = false;
  std::vector<Ref<Node>> Unflip;  // below it, so that their words can be read

  SCENE_COMPONENT(HandFix, Component)
};

class GameModeButtonTitleAdjuster : public Component {  // keeps a button's title beside what its picture shows
public:
  void OnEnable() override;

private:
  void Adjust();

  bool offsetXToLeft = false;

  SCENE_COMPONENT(GameModeButtonTitleAdjuster, Component)
};

class TweenUpOnStart : public Component {
public:
  Vec2 WhereToTweenTo{0, 1000}, WhereToTweenToTablet{0, 1000};  // places in what holds it
  float TweenTime = 4;

  void OnStart() override;

  SCENE_COMPONENT(TweenUpOnStart, Component)
};
