// Shared by all VIP screens: the medal of a level, and its benefits.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

struct VIPData;

class VIPMedal : public Component {
public:
  void SetVIPMedal(int level);
  void SetBundleMedal();

private:
  void SetupFromVIPData(const VIPData* data);

  Ref<Image> medalImg;
  Ref<Label> titleTxt;
  Ref<Node> popularTagObject;

  SCENE_COMPONENT(VIPMedal, Component)
};

// What a membership unlocks: a row of pictures for each kind of thing.
class VIPItemGroup : public Component {
public:
  void SetVIPItems(int level, int beyond = 0);  // only what level `beyond` doesn't unlock
  void SetBundleItems();

private:
  struct Row {
    const char* title;
    std::vector<Ref<Picture>> pictures;
    bool faces = false;
  };
  void Show(const std::vector<Row>& rows);
  void Fill(Node* row, const Row& content, size_t room);

  Ref<Template> itemTemplate, picture;
  int columns = 3, lines = 2, linesOnTablets = 2;  // room for pictures; the last one says how many more there are

  SCENE_COMPONENT(VIPItemGroup, Component)
};
