#include "engine/core/event.h"

#include "engine/core/probe.h"

namespace {
class Listens : public Component {
public:
  void A(int value) { Record("a" + std::to_string(value)); }
  void B(int value) { Record("b" + std::to_string(value)); }
  void Fails(int) { throw std::runtime_error("out of ink"); }
  void Splash() { Record("splash"); }
  void OnEnable() override {
    if (source) Listen(*source, &Listens::A);
  }
  Event<int>* source = nullptr;
  SCENE_COMPONENT(Listens, Component)
};
SCENE_NAMES(Listens, A, Splash)

struct Events : testing::Test {
  Event<int> event;
  Listens* who = (new Node("Who"))->Add<Listens>();
  Listens* other = (new Node("Other"))->Add<Listens>();
};

TEST_F(Events, ListenersRunInTheOrderInWhichTheyWereAdded) {
  event.Add(who, &Listens::A);
  event.Add(who, &Listens::B);
  event.Add(who, &Listens::A);
  event.AddOnce(who, &Listens::B);  // no effect: it is a listener already
  event.Raise(1);
  EXPECT_EQ(Recorded(), "a1b1a1");
}

TEST_F(Events, RemoveDropsOnlyTheFirstOfTwoEqualListeners) {
  event.Add(who, &Listens::A);
  event.Add(who, &Listens::B);
  event.Add(who, &Listens::A);
  event.Remove(who, &Listens::A);
  event.Remove(other, &Listens::B);
  event.Raise(2);
  EXPECT_EQ(Recorded(), "b2a2");
}

TEST_F(Events, ListenersMayAddRemoveAndDestroyEachOther) {
  event.Add(who, [&](int) {
    event.Clear(who);
    event.Add(other, &Listens::A);
    DestroyNow(other->node);
    Record("first");
  });
  event.Add(other, &Listens::B);
  event.Raise(1);
  EXPECT_EQ(Recorded(), "first");
  event.Raise(2);
  EXPECT_EQ(Recorded(), "");
  EXPECT_TRUE(event.Empty());
}

TEST_F(Events, ListenersErrorIsThrownByRaiseButLoggedByRaiseEach) {
  event.Add(who, &Listens::Fails);
  event.Add(who, &Listens::A);
  EXPECT_THROW(event.Raise(1), std::runtime_error);
  EXPECT_EQ(Recorded(), "");
  ExpectError("Who Listens listener: out of ink");
  event.RaiseEach(2);
  EXPECT_EQ(Recorded(), "a2");
}

TEST_F(Events, ListeningComponentReceivesEventsOnlyWhileEnabledAndShown) {
  who->source = &event;
  auto raisedWhen = [&](int number, auto change) {
    change();
    event.Raise(number);
    return Recorded();
  };
  EXPECT_EQ(raisedWhen(1, [&] { who->Enable(false), who->Enable(true); }), "a1");
  EXPECT_EQ(raisedWhen(2, [&] { who->node->SetActive(false); }), "");
  EXPECT_EQ(raisedWhen(3, [&] { who->node->SetActive(true); }), "a3");
  EXPECT_EQ(raisedWhen(4, [&] { DestroyNow(who); }), "");
}

TEST_F(Events, CallByNameRunsTheMethodOnEachComponent) {
  who->node->Add<Listens>();
  CallByName(*who->node, "A", 3);
  CallByName(*who->node, "Splash");
  EXPECT_EQ(Recorded(), "a3a3splashsplash");
  EXPECT_THROW(CallByName(*who->node, "B"), std::runtime_error);
}
}  // namespace
