/*
 * Checks Figure, ClipPlayer and TimelineDirector by letting frames of 0.1 seconds pass and reading
 * positions, scales, sprites and the calls that were heard. Each case builds its own Pond, a scene
 * with a frog node that carries an Ears, and adds the player with data read from JSON. What starts
 * between two steps shows its time 0 in the next one, so n steps bring it to (n - 1) * 0.1
 * seconds.
 */
#include "engine/motion/Figure.h"

#include <doctest/doctest.h>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Steps.h"
#include "engine/motion/TimelineDirector.h"
#include "engine/scene/Scene.h"

using namespace Engine;

namespace {
// Writes down each call, so the tests see the order and also a call made twice.
class Ears : public Component {
 public:
  std::string Heard;
  void OnCroak() { Heard += "croak "; }
  void OnBow() { Heard += "bow "; }
  static void Describe(Fields<Ears>& f) {
    f.Raises<&Ears::OnCroak>("OnCroak", "sing");
    f.Raises<&Ears::OnBow>("OnBow", "timeline", 0.5f);
  }
};
template <class T>
Ref<const T> Read(const char* json) {
  return std::make_shared<const T>(ParseJson<T>(json));
}
struct Pond {
  Scene In;
  Node& Frog = In.Root().Add("frog");
  Ears& Hears = Frog.Add<Ears>();
  template <class T, class D>
  T& Play(const char* field, const char* json) {
    // The data goes straight into the described field, found by its name. D must be the type that
    // the field refers to, since the cast isn't checked.
    auto& part = Frog.Add<T>();
    *static_cast<Ref<const D>*>(part.Type().Fields.Find(field)->Of(&part)) = Read<D>(json);
    return part;
  }
};

// Both animations move the same field to different values, so the position tells which one is
// showing. Only the crown belongs to another skin.
constexpr auto kFrog = R"({
  "animations": [
    {"name": "sing", "length": 0.2, "tracks": [{"field": "position.y", "keys": [{"value": 1}]}],
     "events": [{"at": 0.1, "name": "OnCroak"}]},
    {"name": "idle", "length": 0.3, "tracks": [{"field": "position.y", "keys": [{"value": 2}]}]}],
  "slots": [{"name": "hat", "node": "head", "attachments": [
    {"name": "straw", "sprite": "Hats[straw]"}, {"name": "cap", "sprite": "Hats[cap]"},
    {"name": "crown", "sprite": "Hats[crown]", "skin": "king"}]}]})";
}  // namespace

TEST_CASE("a figure plays one animation after the other and tells when each has played once") {
  Pond stage;
  auto& frog = stage.Play<Figure, FigureData>("data", kFrog);
  Steps(1);
  CHECK(frog.IsComplete());
  frog.SetAnimation("sing", false);
  frog.AddAnimation("idle", true);
  CHECK(!frog.IsComplete());
  // These show times 0 and 0.1: the event at 0.1 is due, but the length of 0.2 isn't reached.
  Steps(2);
  CHECK(stage.Hears.Heard == "croak ");
  CHECK(frog.CurrentAnimation() == "sing");
  // The third step reaches 0.2 and takes idle from the queue, which has yet to play.
  Steps(1);
  CHECK(frog.CurrentAnimation() == "idle");
  CHECK(!frog.IsComplete());
  // Another 0.5 seconds take idle past its length of 0.3; it loops, so it stays the current one.
  Steps(5);
  CHECK(frog.IsComplete());
  CHECK(frog.CurrentAnimation() == "idle");
  CHECK(stage.Frog.Position().y == 2);
  CHECK_THROWS_AS(frog.SetAnimation("fly", true), InvalidOperation);
  frog.SetEnabled(false);
  frog.SetAnimation("sing", true);
  // A disabled figure gets no OnMove, so it is moved by hand. 0.2 seconds are more than the mix of
  // 0.1, so nothing of idle's 2 is left.
  frog.Advance(0.2);
  CHECK(stage.Frog.Position().y == 1);
  frog.Rest();
  CHECK(frog.IsComplete());
  CHECK(stage.Frog.Position().y == 0);
}

TEST_CASE("a figure wears what its skins have") {
  Pond stage;
  auto hats = std::make_shared<ImageData>();
  hats->Pages.emplace_back();
  for (auto* name : {"cap", "crown", "straw"}) hats->Sprites.push_back({.Name = name});
  Sprites::Add("Hats", hats);
  auto& head = stage.Frog.Add("head").Add<SpriteRenderer>();
  auto& frog = stage.Play<Figure, FigureData>("data", kFrog);
  CHECK(frog.Slots() == std::vector<std::string>{"hat"});
  CHECK(frog.AttachmentsOf("hat") == std::vector<std::string>{"straw", "cap"});
  frog.SetAttachment("hat", "cap");
  CHECK(head.Picture().Name() == "cap");
  frog.SetSkin("king");
  CHECK(head.Picture().Name() == "crown");
  // Takes the first attachment of the default skin, straw, and not the cap worn earlier.
  frog.SetSkin("default");
  CHECK(head.Picture().Name() == "straw");
  frog.SetAttachment("hat", "");
  CHECK(!head.Picture());
  CHECK_THROWS_AS(frog.SetSkin("queen"), InvalidOperation);
}

TEST_CASE("single clips play by name") {
  Pond stage;
  auto& clips = stage.Play<ClipPlayer, ClipSet>("clips", R"({"clips": [
    {"name": "open", "length": 0.3, "tracks": [{"field": "scale", "keys": [{"value": [1, 1, 1]}, {"at": 0.3, "value": [4, 4, 1]}]}]},
    {"name": "spin", "length": 0.1, "loops": true}]})");
  auto opens = clips.PlayAsync("open", {});
  // Time 0.2 of 0.3 is two thirds of the way from 1 to 4, which makes 3.
  Steps(3);
  CHECK(clips.IsPlaying("open"));
  CHECK(stage.Frog.Scale().x == doctest::Approx(3));
  Steps(1);
  CHECK(opens.IsDone());
  CHECK(!clips.IsPlaying());
  CHECK(stage.Frog.Scale() == vec3(4, 4, 1));
  // Shows a moment without starting the clip: 0.1 of 0.3 gives 2.
  clips.Sample("open", 0.1f);
  CHECK(stage.Frog.Scale().x == doctest::Approx(2));
  CHECK(!clips.Play("close"));
  clips.Play("spin");
  // These 0.4 seconds are several rounds of spin's 0.1, and a loop doesn't stop by itself.
  Steps(5);
  CHECK(clips.IsPlaying());
  // The name stays set; IsPlaying turns false because the node is inactive.
  clips.Owner().SetActive(false);
  CHECK(!clips.IsPlaying());
}

TEST_CASE("a timeline moves whoever is bound to its streams and signals into code") {
  Pond stage;
  auto& bunny = stage.In.Root().Add("bunny");
  auto& director = stage.Play<TimelineDirector, Timeline>("timeline", R"({"length": 0.3,
    "streams": [{"name": "bunny_animation", "tracks": [{"field": "position.x", "keys": [{"value": 0}, {"at": 0.2, "value": 20}]}]},
                {"name": "nobody", "tracks": [{"field": "position.x", "keys": [{"value": 5}]}]}],
    "signals": [{"at": 0.2, "name": "OnCroak"}]})");
  director.Bind("bunny_animation", bunny);
  std::string heard;
  auto listens = director.Signalled.Subscribe([&](const std::string& signal) { heard += signal; });
  director.Play();
  // At 0.1, halfway to the key at 0.2, x is 10 and the signal isn't due. The second stream has no
  // actor, so it is skipped.
  Steps(2);
  CHECK(bunny.Position().x == doctest::Approx(10));
  CHECK(heard.empty());
  Steps(1);
  CHECK(heard == "OnCroak");
  CHECK(stage.Hears.Heard == "croak ");
  CHECK(director.IsPlaying());
  Steps(1);
  CHECK(!director.IsPlaying());

  director.SetTimeline(nullptr);
  director.Play();
  // Without a timeline the run lasts 0.5 seconds, and seven steps reach 0.6. Only OnBow is
  // declared for the state "timeline", so no second croak is heard.
  Steps(7);
  CHECK(!director.IsPlaying());
  CHECK(stage.Hears.Heard == "croak bow ");
}

TEST_CASE("what code asks of a new figure beats its first animation, and leaves nothing of the one before") {
  Pond stage;
  auto& frog = stage.Play<Figure, FigureData>("data", R"({"animations": [
    {"name": "hop", "tracks": [{"field": "position.x", "keys": [{"value": 5}]}]},
    {"name": "idle", "tracks": [{"field": "position.y", "keys": [{"value": 2}]}]}]})");
  *static_cast<std::string*>(frog.Type().Fields.Find("first")->Of(&frog)) = "idle";
  // Start clears the first animation, so the next frames don't put idle in its place.
  frog.SetAnimation("hop", false);
  Steps(2);
  CHECK(stage.Frog.Position() == vec3(5, 0, 0));
  frog.SetAnimation("idle", true);
  // The second step brings the mix to 0.1, which as a double is just below 0.1f; only the third
  // passes it and lets x go back to 0 entirely.
  Steps(3);
  CHECK(stage.Frog.Position() == vec3(0, 2, 0));
  CHECK_NOTHROW(stage.In.Root().Add("without data").Add<Figure>().SetAttachment("hat", "straw"));
}
