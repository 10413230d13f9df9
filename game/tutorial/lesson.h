// A lesson is a list of rows in content/Tutorial, one for each thing to learn. So a new lesson is a new file, and needs
// no code. DemoManager plays them on the classic battle's board, MVCTutorialManager in today's battle, where a row has
// a caption, a board, a goal and praise.
//
//   <Lesson>
//     <steps name="TrashABubble" title="LK.Lesson.Throwing" caption="LK.Lesson.Throw" announce="4"
//            queue="Green, Green" shows="Shot" aim="Trash" watch="4" until="Thrown" count="2"
//            praise="LK.Lesson.GoodStuff"/>
//     <steps caption="LK.Lesson.Speed.Who" pair="1" seconds="3"/>
//     <steps caption="LK.Lesson.Speed.Race" counts="Shots"/>
//     <steps caption="LK.Lesson.Speed.Result" seconds="4"/>                     You {0}, Butcher {1}: speed wins.
//   </Lesson>
//
// A row is played in this order, without what it says nothing of:
//   the board changes, the title stands large in the middle, the glove shows what to do until the player wants to try,
//   the player does it, and is praised.
#pragma once
#include "engine/core/component.h"
#include "game/battle_model/model/aim_target.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/match_setup.h"

enum class LessonGoal {
  Time,             // `seconds` have passed; the player only reads
  Shot,             // `count` shots at anything
  Switched,         // the bubbles in hand, `count` times
  Thrown,           // `count` bubbles away, into the drain
  Popped,           // three or more at once; only in today's battle
  RingEmpty,        // the one that `aim` leads to
  BoardEmpty,       // all three
  OpponentStunned,  // and awake again
  PlayerStunned,    // the same; the opponent shoots once for it
};
SCENE_ENUM(LessonGoal, Time, Shot, Switched, Thrown, Popped, RingEmpty, BoardEmpty, OpponentStunned, PlayerStunned)

enum class LessonCount { Nothing, Shots, Rainbows, Matches };  // a match: a shot of a colour that it can pop
SCENE_ENUM(LessonCount, Nothing, Shots, Rainbows, Matches)

enum class LessonShowing {
  Nothing,
  Shot,        // by the glove, where `aim` says
  Switch,      // by the glove
  Recharging,  // the fighter shoots by himself; the player, too, then sees when the next shot is ready
};
SCENE_ENUM(LessonShowing, Nothing, Shot, Switch, Recharging)

// What the paper speaks of: a ring lies around each while the player reads.
enum class LessonTopic { Nothing, OwnBase, Bases, Signs, Armour, OwnBubbles, TheirBubbles };
SCENE_ENUM(LessonTopic, Nothing, OwnBase, Bases, Signs, Armour, OwnBubbles, TheirBubbles)

struct LessonStep {
  std::string name;            // what DemoManager::currentSequence says meanwhile
  std::string title, caption;  // on the paper. {0} and {1} are what was counted last: the player's and the opponent's
  float announce = 0;          // seconds that the title stands in the middle before it flies up to the paper
  LessonTopic about = LessonTopic::Nothing;

  // The board. What isn't named stays as it is
  int pair = 0;                           // other fighters, as InteractiveTutorialManager::SetPlayers has them
  Model::JSONGridData own, theirs;        // rings
  std::vector<Model::BubbleTypes> queue;  // the player's loaded bubble and the next one
  std::vector<Model::BubbleTypes> theirQueue;
  bool bringsSuper = false;  // the player's meter is full; only in today's battle
  bool leavesBoard = false;  // only the words are seen from now on

  // What is shown first
  LessonShowing shows = LessonShowing::Nothing;
  float watch = 0;  // seconds until the player is asked to try

  // What the player does
  LessonGoal until = LessonGoal::Time;
  int count = 1;
  Model::AimTarget aim = Model::AimTarget::NA;  // the only one that counts, and the one that is marked; NA: any
  std::string hint;                             // words at the mark, or below the drain where nothing is marked
  LessonCount counts = LessonCount::Nothing;    // both play for DemoManager::SpeedSegmentTimer seconds
  float seconds = 0;                            // for `Time`

  std::string praise;

  // What the fighters say to it, each in a speech bubble: with the praise, or while the player reads
  std::string playerSays, opponentSays;

  bool BringsBoard() const { return pair > 0 || !theirs.ring_1.empty(); }
};
SCENE_RECORD(LessonStep, name, title, caption, announce, about, pair, own, theirs, queue, theirQueue, bringsSuper,
             leavesBoard, shows, watch, until, count, aim, hint, counts, seconds, praise, playerSays, opponentSays)

class Lesson : public Component {
public:
  std::vector<LessonStep> steps;

  void CheckSettings() override;

  SCENE_COMPONENT(Lesson, Component)
};
