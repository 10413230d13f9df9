// Which side are you on? Squids or octopuses, before the adventure; the mermaid and the shark are on neither.
#pragma once
#include "engine/core/component.h"

class Image;

class scenePlayerChange : public Component {
public:
  void OnStart() override;  // the halves slam together

  void buttonIka();
  void buttonTako();
  void backButton();

private:
  Routine Take(bool squids);  // that half pushes the other one off the screen

  Ref<Node> squidHalf, octopusHalf;

  SCENE_COMPONENT(scenePlayerChange, Component)
};

class OtherFighterButton : public Component {  // on the way: back to the ring of one's own side
public:
  void OnEnable() override;
  void OnClick();

  SCENE_COMPONENT(OtherFighterButton, Component)
};

class MermaidSelection : public Component {  // a button for her, who belongs to no clan
public:
  void OnCreate() override;
  void OnSelectMermaid();

private:
  Ref<Image> lockImg;

  SCENE_COMPONENT(MermaidSelection, Component)
};

class SharkSelection : public Component {  // the machine's, for who owns it
public:
  void OnStart() override;
  void OnSelectShark();

  SCENE_COMPONENT(SharkSelection, Component)
};
