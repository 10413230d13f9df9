// Adapts parts of a battle's screen to its aspect ratio, or keeps them over an object in the world.
#pragma once
#include "engine/core/component.h"

class AspectRatioFix : public Component {
public:
  enum AspectRatioFixTypes {
    XPositionOnly = 0,
    XAndY = 1,
    PhoneOnly = 2,
    TabletOnly = 3,
    BubbleOverlays = 4,  // follows the bubble with index `ringId` (0: top) in the ring `ringIndex` (0: outer)
    YOnly = 5,
    SideStats = 6,
    SideCounters = 7,
    Anchored = 8,  // follows `anchoredObject` in the world
    CanvasAnchored = 9,
  };

  int ringIndex = 0, ringId = 0;

  void OnStart() override;
  void OnLateFrame() override;

private:
  void FollowBubble();
  void SizeSideStats();

  AspectRatioFixTypes FixType = XPositionOnly;
  bool FlipFix = false;  // mirrors the node when it starts
  bool isPlayerBubble = false;
  Ref<Node> anchoredObject;

  SCENE_COMPONENT(AspectRatioFix, Component)
};
SCENE_ENUM(AspectRatioFix::AspectRatioFixTypes, XPositionOnly, XAndY, PhoneOnly, TabletOnly, BubbleOverlays, YOnly,
           SideStats, SideCounters, Anchored, CanvasAnchored)
