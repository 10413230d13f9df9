// Parts of all VIP screens: the medal of a level, and the items that it unlocks.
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

// Shows what a membership unlocks: a row of pictures for each kind of item. If there is a `pictureGrid`, it contains
// all pictures, and each row is only a line of text.
class VIPItemGroup : public Component {
public:
  void SetVIPItems(int level, int includedLevel = 0);  // leaves out items that `includedLevel` already unlocks
  void SetBundleItems();
  // Only those that the player would lose without the membership. False: none.
  bool SetLentFighters(int level);

private:
  struct Row {
    const char* title;
    std::vector<Ref<Picture>> pictures;
    bool faces = false;
    bool counted = true;  // true: shows the number of items beside the title; false: the title contains it
  };
  void Show(const std::vector<Row>& rows);
  void Fill(Node* place, const Row& content, size_t room);
  void AddPicture(Node* place, const Row& content, size_t at);

  Ref<Template> itemTemplate, picture;
  Ref<Node> pictureGrid;  // may be missing
  // The pictures per line, and the lines that all kinds of items share; each kind gets at least one line. Not used if
  // there is a `pictureGrid`.
  int columns = 3, lines = 2;

  SCENE_COMPONENT(VIPItemGroup, Component)
};
