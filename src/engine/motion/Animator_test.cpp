/*
 * Checks an Animator from outside: states led on by triggers and conditions, fields written by
 * clips, calls to a component that listens, and what remains after switching off. Each case builds
 * its own AnimatedStage, one node with a Chest and the Animator, and moves time with Steps or by
 * hand with Advance. Chest notes its calls in Seen, so one string shows which came and in what
 * order.
 */
#include "engine/motion/Animator.h"

#include <doctest/doctest.h>

#include "engine/motion/Steps.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"

using namespace Engine;

namespace {
class Chest : public Component {
 public:
  std::string Seen;
  bool IsLit = false;
  int Prize = 1;
  void OnIntro() { Seen += "intro "; }
  void OnOpened() { Seen += "opened "; }
  void OnHalf() { Seen += "half "; }
  static void Describe(Fields<Chest>& f) {
    f("_isLit", &Chest::IsLit);
    f("_prize", &Chest::Prize);
    f.Raises<&Chest::OnIntro>("OnIntro", "", 1);
    // The last number is a share of the state: 1 is its end. For OnHalf the clip "open" also has
    // an event of its own, at 0.1 seconds.
    f.Raises<&Chest::OnOpened>("OnOpened", "open", 1);
    f.Raises<&Chest::OnHalf>("OnHalf", "open", 0.5f);
  }
};

struct AnimatedStage {
  // The references below are made from this scene and from each other, so the order of these
  // members must stay.
  Scene In;
  Node& Thing = In.Root().Add("thing");
  Chest& Box = Thing.Add<Chest>();
  Animator& Moves = Thing.Add<Animator>();
  void Use(const char* json) {
    Moves.SetController(std::make_shared<const AnimatorController>(ParseJson<AnimatorController>(json)));
  }
};

// "open" leads to "glow" by time alone, "glow" to "rest" by its conditions. The track on "missing"
// has no node to write to and must not disturb the other two.
constexpr auto kChest = R"({
  "states": [
    {"name": "rest"},
    {"name": "open", "next": [{"to": "glow", "after": 1}]},
    {"name": "glow", "speedBy": "rate", "next": [{"to": "rest", "if": ["!warm", "cold > 2"], "mix": 0.2}]}],
  "fromAny": [{"to": "open", "if": ["Open"]}],
  "parameters": [{"name": "rate", "kind": "Float", "default": 1}, {"name": "warm", "kind": "Bool"}],
  "clips": [
    {"name": "rest", "length": 0.2, "loops": true, "tracks": [{"field": "position", "keys": [{"value": [0, 0]}]}]},
    {"name": "open", "length": 0.4, "tracks": [
      {"field": "position.x", "keys": [{"value": 0}, {"at": 0.4, "value": 40}]},
      {"part": "Chest", "field": "_isLit", "keys": [{"value": false}, {"at": 0.3, "value": true}]},
      {"node": "missing", "field": "scale", "keys": [{"value": 5}]}],
     "events": [{"at": 0.1, "name": "OnHalf"}]},
    {"name": "glow", "length": 0.2, "loops": true, "tracks": [{"field": "position.y", "keys": [{"value": 10}]}]}]})";
}  // namespace

// A step goes from update to update: what is seen after it was drawn before the last tenth of a second.
TEST_CASE("triggers lead through states; clips write fields and call what listens") {
  AnimatedStage stage;
  stage.Use(kChest);
  Steps(3);
  CHECK(stage.Moves.Current().Name == "rest");
  stage.Moves.SetTrigger("Open");
  auto chain = stage.Moves.WaitForChain({});
  Steps(1);
  CHECK(stage.Moves.Current().Name == "open");
  CHECK(stage.Thing.Position().x == 0);
  Steps(2);
  // The first step only entered "open", so 0.2 of its 0.4 seconds have passed: half of the way to
  // 40. The key that lights the box is at 0.3, still ahead.
  CHECK(stage.Thing.Position().x == doctest::Approx(20));
  CHECK(stage.Box.Seen == "intro half ");
  CHECK(!stage.Box.IsLit);
  Steps(2);
  CHECK(stage.Moves.Current().Name == "glow");
  CHECK(stage.Box.IsLit);
  CHECK(stage.Box.Seen == "intro half opened ");  // no clip has the event "OnOpened": its table says when
  CHECK(!chain.IsDone());
  Steps(2);
  CHECK(chain.IsDone());

  stage.Moves.SetInt("cold", 3);
  Steps(1);
  CHECK(stage.Moves.IsInTransition());
  CHECK(stage.Thing.Position().y == doctest::Approx(10));
  Steps(1);
  // One step is half of the mix of 0.2 seconds: 10 + (0 - 10) * 0.5 = 5.
  CHECK(stage.Thing.Position().y == doctest::Approx(5));
  Steps(1);
  CHECK(!stage.Moves.IsInTransition());
  CHECK(stage.Thing.Position().y == doctest::Approx(0));
}

TEST_CASE("a frame longer than a clip still leaves what the clip leads to") {
  AnimatedStage stage;
  stage.Use(kChest);
  Steps(1);
  stage.Moves.Play("open");
  stage.Moves.Advance(0);
  // Two seconds at once, where "open" has 0.4: its last values, 40 and lit, must still be written
  // though "glow" follows.
  stage.Moves.Advance(2);
  CHECK(stage.Moves.Current().Name == "glow");
  CHECK(stage.Thing.Position().x == doctest::Approx(40));
  CHECK(stage.Box.IsLit);
}

TEST_CASE("without a controller every state lasts, and calls what is declared for it") {
  AnimatedStage stage;
  auto& group = stage.Thing.Add<CanvasGroup>();
  // The first step enters the state and three more bring it to its end, 0.3 seconds later, where
  // the call is due.
  Steps(3);
  CHECK(stage.Box.Seen == "");
  Steps(1);
  CHECK(stage.Box.Seen == "intro ");
  group.SetAlpha(0);
  stage.Moves.SetTrigger("show_popup");
  auto shown = stage.Moves.WaitForChain({});
  Steps(3);
  CHECK(!shown.IsDone());
  Steps(1);
  CHECK(shown.IsDone());
  CHECK(group.Alpha() == 1);
  // Starts short of the mark at 0.5, so both calls are still to come.
  stage.Moves.Play("open", 0.4f);
  Steps(4);
  CHECK(stage.Box.Seen == "intro half opened ");
}

TEST_CASE("time by hand, speed, first pose and what is left when it is switched off") {
  AnimatedStage stage;
  stage.Use(kChest);
  stage.Thing.SetPosition({7, 0, 0});
  stage.Moves.Play("open", 0.5f);
  stage.Moves.Advance(0);
  CHECK(stage.Thing.Position().x == doctest::Approx(20));
  // A share, not seconds: 0.2 of 0.4 seconds have passed.
  CHECK(stage.Moves.Current().Time == doctest::Approx(0.5));
  stage.Moves.SetEnabled(false);
  Steps(3);
  stage.Moves.SetEnabled(true);
  stage.Moves.Speed = 0;
  Steps(3);
  CHECK(stage.Moves.Current().Time == doctest::Approx(0.5));
  CHECK(stage.Moves.LengthOf("open") == 0.4f);
  CHECK(stage.Moves.PlayingClips()[0].Name == "open");
  stage.Thing.SetActive(false);
  // The place from before the clip, not the 20 that it wrote.
  CHECK(stage.Thing.Position().x == 7);
  stage.Thing.SetActive(true);
  CHECK(stage.Moves.Current().Name == "rest");
  stage.Moves.Play("unheard");
  // The controller has neither a state nor a clip of this name, so it counts as played through at
  // once.
  CHECK(stage.Moves.Current().Time == 1);
}
