// Who hosts a match in this house: one row for each, in order of names, also when his device stands in several
// networks. Who is silent for five seconds is gone.
#pragma once
#include <map>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/lan/network_discovery_custom.h"

class NameText;

class HostTemplate : public Component {  // one row; a touch challenges
public:
  HostData Value;

  void SetData(const HostData& value, bool evenRow);
  void Clicked();

private:
  bool SameVersion() const;

  Ref<NameText> PlayerName;
  Ref<Label> Version, Timer, Wins, Losses, Draws;
  Ref<Image> EvenRowBG, sign;

  SCENE_COMPONENT(HostTemplate, Component)
};

class HostManager : public Component {
public:
  static constexpr float expireTime = 5;

  static HostManager* instance();  // null while nobody looks for hosts

  void HostRefreshed(HostData host);
  void NoAnswerFrom(const std::string& address) { silentAddress = address; }  // another one of that host is tried next

  void OnCreate() override;
  void OnFixedStep() override;

private:
  void ShowRows();

  Ref<HostTemplate> OriginalHostTemplate;
  Ref<Node> ContentHolder, nobody;
  std::map<std::string, HostData> Hosts;  // by caller
  std::string silentAddress;
  std::vector<Ref<HostTemplate>> HostTemplates;
  bool isDirty = true;

  SCENE_COMPONENT(HostManager, Component)
};
