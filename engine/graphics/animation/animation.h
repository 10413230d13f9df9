// Plays clips on its node and what stands below: each clip is a state with the last part of its path as name.
#pragma once
#include "engine/core/component.h"
#include "engine/graphics/animation/animation_clip.h"

class Animation : public Component {
public:
  std::vector<Ref<AnimationClip>> clips;
  bool playsAtOnce = true;  // the first clip, each time it is enabled
  float speed = 1;
  bool realTime = false;  // goes on while the game stands still

  bool Play(const std::string& state = "");  // from its start; "": the first. An unknown one changes nothing: false
  void Stop();                               // where it is
  void Sample(const std::string& state, float seconds);  // shows that moment, without playing or calling anything

  const std::string& State() const { return current; }  // played last, also when it is over
  bool Playing(const std::string& state = "") const;    // "": any
  float Time() const { return time; }                   // of the clip that plays
  float Length(const std::string& state = "") const;    // in seconds; also when it was never shown

  Event<> ended;  // a clip without loop is over

  void OnEnable() override;
  void OnDisable() override;
  void Advance(float seconds);  // once a frame

private:
  // A value that a clip moves. Looked up when the clip begins.
  struct Target {
    const AnimationClip::Track* track;
    Ref<Object> owner;
    void* value;
  };
  AnimationClip* Find(const std::string& state) const;
  void Bind(AnimationClip& clip);
  void Show(float seconds);
  bool RunCalls(float after, float upTo);  // false when one of them changed what plays

  std::string current;
  Ref<AnimationClip> clip;
  std::vector<Target> targets;
  float time = 0;
  bool playing = false;
  uint32_t turn = 0;  // counts what was played

  SCENE_COMPONENT(Animation, Component)
};
