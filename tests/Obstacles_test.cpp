// Seconds: 200
#include "common/player/records/TutorialRecords.h"
#include "ecs/components/CardAddons.h"
#include "presentation/windows/popups/GenericPopupView.h"
#include "tests/SurePlayer.h"

namespace {
// Takes a real level from the map to its last window. The two lesson flags are set after the map
// has come, when the player's records are there, and before the level starts.
struct ObstaclePlayer : SurePlayer {
  explicit ObstaclePlayer(int level) : SurePlayer({.Level = level}) {
    WaitForMap();
    auto& lessons = *Player().TutorialFlags;
    lessons.TutorialMode2InfoComplete = lessons.TutorialMode3InfoComplete = true;
    WaitForLevel();
  }
  /// Closes the popup by its one button.
  void AnswerPopup() {
    auto popup = [this] { return Screen.Scene.Root().GetBelow<GenericPopupView>(Engine::Search::ActiveOnly); };
    PlayUntil("the popup", popup);
    Play(1);
    for (auto* button : popup()->Owner().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
      // Only buttons with a text below them are clicked, which leaves out those without a caption.
      if (button->Owner().GetBelow<Engine::Text>()) Engine::Click(button->Owner());
    }
  }
  void WaitForLastWindow(std::string_view button) {
    PlayUntil("the last window", [&] { return FindButton(button); });
  }
};
}  // namespace

TEST_CASE("a level of each kind of obstacle is won by touches") {
  // Each level is paired with a component that must be present at its start, so a level that lost
  // its obstacle fails here instead of passing without testing it.
  const std::pair<int, Common::Ecs::Kind> levels[] = {
      {24, M::ValueChangerView},    {31, M::RopeView},         {39, M::BombView},
      {67, M::ScrollLevel},         {73, M::CodeBreakerView},  {132, M::LadderView},
      {165, M::ReflectionCardView}, {183, M::SurpriseCardView}};
  for (auto [number, kind] : levels) {
    CAPTURE(number);
    ObstaclePlayer game(number);
    auto& world = game.World();
    REQUIRE(!world.GetGroup(kind).IsEmpty());
    if (PictureTest::WantedPictures()) game.WritePictures("obstacle_" + std::to_string(number));
    for (auto& card : world.GetGroup(M::Bomb)) card.bomb() = {99, 99};  // this player is in no hurry
    game.Win();
    game.WaitForLastWindow("Next");
  }
}

TEST_CASE("a bomb that runs out ends the level as lost, and is reported once") {
  ObstaclePlayer game(39);
  auto& world = game.World();
  // The bombs get one move but two draws follow, so playing on after the end must not send a
  // second report.
  for (auto& card : world.GetGroup(M::Bomb)) card.bomb().LeftMovesToExplode = 1;
  game.Draw();
  game.Draw();
  CHECK(world.isBombFinish());
  game.AnswerPopup();
  game.WaitForLastWindow("Retry");
  CHECK(game.CountEvents("level_suicide") == 1);
}

TEST_CASE("a code that no free card can break any more ends the level as lost") {
  ObstaclePlayer game(78);
  auto& world = game.World();
  // Hides all cards that aren't blocked, leaving none to break the code. The group doesn't filter
  // on HiddenCard, so setting it doesn't change the group during the loop.
  for (auto& card : world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::UnplayableCard))) card.isHiddenCard(true);
  game.Play(0.5);
  CHECK(world.isCodeBreakerUnsolvable());
  game.AnswerPopup();
  game.WaitForLastWindow("Retry");
}
