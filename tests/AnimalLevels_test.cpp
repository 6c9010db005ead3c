// Seconds: 110
#include "ecs/components/LevelViews.h"
#include "engine/text/Text.h"
#include "playfield/obstacles/ObstacleDeals.h"
#include "playfield/views/animals/FrogViews.h"
#include "playfield/views/animals/MouseViews.h"
#include "playfield/views/animals/SquirrelViews.h"
#include "playfield/views/animals/TreatViews.h"
#include "presentation/windows/popups/GenericPopupView.h"
#include "tests/AnimalPlayer.h"

using namespace Features::Playfield;

namespace {
namespace Meadow {
using enum Data::Cards::CardFaceType;
using Addon = Data::Cards::CardAddonType;

enum Card { UnderSquirrel, UnderMouse, Cheese, Squirrel, Mouse, Nut6, Nut7, OnCheese8, Lily9, Frog10, Lily6, Spare };

/// On a five, the cards can be played in the order of their names' numbers.
Data::LevelPropertyBase Deal() {
  Data::LevelPropertyBase deal;
  deal.Playfield = {MakeCard(JACK, {-600, 380}),
                    MakeCard(QUEEN, {600, 380}),
                    MakeCardWith(Addon::CHEESE, {300, 380}),
                    MakeCardWith(Addon::SQUIRREL, {-600, 240}),
                    MakeCardWith(Addon::MOUSE, {600, 240}),
                    MakeCardWith(Addon::NUT, {-350, 240}, SIX),
                    MakeCardWith(Addon::NUT, {-130, 240}, SEVEN),
                    MakeCard(EIGHT, {300, 200}),
                    MakeCardWith(Addon::LILY, {-500, -140}, NINE),
                    MakeCardWith(Addon::FROG, {-100, -140}, TEN),
                    MakeCardWith(Addon::LILY, {500, -140}, SIX),
                    MakeCard(KING, {90, 240})};
  for (int shown : {UnderSquirrel, UnderMouse, Cheese}) deal.Playfield[size_t(shown)].ShowFront = true;
  deal.Stack.assign(4, MakeCard(FIVE));
  deal.FrogProperty = {
      .PrizeType = Data::Frog::FrogPrizeType::LARGE, .ThresholdJumpPointsMin = 30, .ThresholdJumpPointsMax = 30};
  auto bones = BoardOfAllAnimals(0);
  deal.Streaks = bones.Streaks;
  deal.RestoredBoneRewards = bones.RestoredBoneRewards;
  return deal;
}
}  // namespace Meadow

bool FrogSitsOn(AnimalPlayer& game, const PlayFieldEntity& card) {
  auto& frog = game.World().frogEntity()->frogView().Value->Owner();
  return glm::distance(frog.WorldPosition(), game.NodeOf(card).WorldPosition()) < 1 &&
         frog.Scale().x == doctest::Approx(1);
}

int CountOfBonuses(AnimalPlayer& game, const char* type) {
  return int(std::ranges::count_if(game.Sent("bonus"),
                                   [&](auto& event) { return event["bonus_type"].Text == ToJson(std::string(type)); }));
}
}  // namespace

TEST_CASE("the dog's bar fills by the bones of each reward, and no further than full") {
  using Bar = Features::Playfield::Views::SamsTreat::SamsTreatProgressBarView;
  for (auto [bones, fill] : {std::pair(0, 0.067), {2, 0.45}, {3, 0.5417}, {8, 1.}, {10, 1.}}) {
    CHECK(Bar::CountProgressValue({2, 3, 3}, bones) == doctest::Approx(fill).epsilon(0.001));
  }
}

TEST_CASE("a level with all animals is played by touches, each of them brought back by an undo, and won") {
  using namespace Meadow;
  AnimalPlayer game(Meadow::Deal());
  game.WaitForStep(Data::PlayFieldUnfoldState::DealCheese);
  game.Play(1);
  game.WritePictures("animals_cheese_deal");
  game.Rest();
  game.Play(2);
  game.WritePictures("animals_start");
  game.CheckBoardIsShown();
  CHECK(FrogSitsOn(game, game.Card(Frog10)));
  auto& counter = *game.Find("_counterText")->Get<Engine::Text>();
  CHECK(counter.Get() == "2");

  game.TapCard(Meadow::Mouse);
  CHECK(game.Card(Meadow::Mouse).mouseView().MouseView->IsCurrentClip("Say_Hi"));
  game.TapCard(Frog10);
  CHECK(game.World().frogEntity()->frogView().Value->IsCurrentClip("backflip"));

  game.Move(Nut6);
  CHECK(counter.Get() == "1");
  for (auto [move, animal, picture] : {std::tuple(Nut7, Meadow::Squirrel, "animals_squirrel_leaves"),
                                       {OnCheese8, Meadow::Mouse, "animals_mouse_catches"}}) {
    game.TapCard(move);
    game.Play(move == Nut7 ? 1.6 : 1);
    game.WritePictures(picture);
    game.Rest();
    CHECK(game.Card(animal).isHiddenCard());
    game.CheckBoardIsShown();
    game.Undo();
    game.Rest();
    CHECK(!game.Card(animal).isHiddenCard());
    if (move == Nut7) CHECK(counter.Get() == "1");
    game.CheckBoardIsShown();
    game.WritePictures(std::string(picture) + "_undone");
    game.Move(move);
  }
  CHECK(CountOfBonuses(game, "mouse") == 1);

  auto& bar = *game.World().samsTreatBarView().View;
  auto& reward = *game.World().GetGroup(M::BoneRewardView).First()->boneRewardView().View;
  game.Move(Lily9);
  game.WritePictures("animals_bone_flies");
  game.Play(4);
  game.WritePictures("animals_bone_reward");
  CHECK(bar.ShownBones() == 1);
  CHECK(reward.IsCollected());
  game.Undo();
  game.Rest();
  CHECK(bar.ShownBones() == 0);
  CHECK(!reward.IsCollected());
  game.Move(Lily9);

  game.Draw();
  game.Rest();
  game.TapCard(Lily6);
  game.WritePictures("animals_frog_leaves");
  game.Play(3);
  CHECK(!game.World().frogEntity()->frogView().Value->IsOnPlayfield);
  game.Undo();
  game.Play(2);
  CHECK(FrogSitsOn(game, game.Card(Frog10)));
  game.Move(Lily6);

  auto undos = game.Wallet()->FreeUndo;
  auto level = game.CurrentLevel();
  game.TapAt(*game.Find("_extraWildCardHolderView"));
  game.Rest();
  for (int card : {Frog10, UnderSquirrel, UnderMouse, Spare}) game.Move(card);
  game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
  game.Play(3);
  game.WritePictures("animals_won");
  CHECK(game.Wallet()->FreeUndo > undos);
  CHECK(CountOfBonuses(game, "zav_bonus") == 1);
  Ref<BoneRewardsProperty> stored = game.Level(level)->BoneRewardsProperty;
  REQUIRE(stored);
  CHECK(stored->Rewards[0]->Collected);
  CHECK(!stored->Rewards[2]->Collected);
}

TEST_CASE("giving up a collected reward of the dog asks first, and reports each answer") {
  using namespace Meadow;
  AnimalPlayer game(Meadow::Deal());
  game.Rest();
  for (int card : {Nut6, Nut7, OnCheese8, Lily9}) game.Move(card);
  for (int draws = 0; draws < 9 && !game.World().isProposeLoose(); ++draws) {
    game.Draw();
    game.Rest();
  }
  auto undos = game.Wallet()->FreeUndo;
  game.Press("End level");
  game.Play(1);
  game.WritePictures("animals_quit_question");
  game.Press("Keep playing");
  game.Play(1);
  game.Press("End level");
  game.Press("Leave");
  game.PlayUntil("the loss", [&] { return game.FindButton("Retry"); });
  auto answers = game.Sent("click_are_sure_zav_n_bones");
  REQUIRE(answers.size() == 2);
  CHECK(answers[0]["type"].Text + answers[1]["type"].Text + answers[1]["free_undo"].Text == "011");
  CHECK(game.Wallet()->FreeUndo == undos);
}

TEST_CASE("a hasty player among animals and power-ups always finds the board as the rules have it") {
  using Config = Data::StartLevelConfig;
  const std::vector<AnimalPlayer::PowerUp> powerUps[] = {
      {},
      {&Config::PowerUpClearPlayables},
      {&Config::PowerUpWildDrop, &Config::PowerUpRemoveCardsAtStart, &Config::PowerUpClearPlayables}};
  for (int seed = 0; auto& taken : powerUps) {
    CAPTURE(++seed);
    auto deal = BoardOfAllAnimals(seed);
    for (auto& card : deal.Playfield) {
      card.Position += glm::vec2(-900, 300);
      card.ShowFront |= card.HasCheese();
    }
    deal.Stack.resize(12);
    AnimalPlayer game(deal, taken);
    Random random(seed);
    auto& world = game.World();
    auto lying = world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard));
    for (int turn = 0; turn < 160 && lying.Count() > 5; ++turn) {
      auto* card = world.GetGroup(M::AvailableToPlay).First();
      if (random.Next(0, 4) == 0) {
        game.Undo();
      } else {
        card ? game.TapCard(card->CreationIndex()) : game.Draw();
      }
      game.Play(random.Next(0, 3) * 0.3);
      if (turn % 20 != 19) continue;
      game.Rest();
      game.Play(3);
      if (world.isRequestFinish()) break;
      game.CheckBoardIsShown();
      for (auto& seat : world.GetGroup(M::FrogSittingOnCard)) CHECK(FrogSitsOn(game, seat));
    }
    CHECK(Features::Playfield::Extensions::Counted(world, M::UsedUndoCount) > 5);
  }
}

TEST_CASE("a mouse whose leaving wins the level still pays its prize") {
  using namespace Meadow;
  AnimalPlayer game(MakeDeal(
      {MakeCardWith(Addon::MOUSE, {-300, 200}), MakeCardWith(Addon::CHEESE, {300, 300}), MakeCard(SIX, {300, 200})}));
  game.Rest();
  game.TapCard(2);
  game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
  CHECK(!game.Card(0).hasReward());
  CHECK(CountOfBonuses(game, "mouse") == 1);
}

TEST_CASE("a bomb that goes off as the cheese comes free drives the animals off and ends the level") {
  using namespace Meadow;
  auto deal = Meadow::Deal();
  deal.Playfield[Spare] = WithBomb(3, deal.Playfield[Spare]);
  AnimalPlayer game(deal);
  game.Rest();
  for (int card : {Nut6, Nut7}) game.Move(card);
  game.TapCard(OnCheese8);
  auto popup = [&] { return game.Screen.Scene.Root().GetBelow<GenericPopupView>(Engine::Search::ActiveOnly); };
  game.PlayUntil("the bomb's popup", popup);
  game.Play(1);
  for (auto* button : popup()->Owner().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
    if (button->Owner().GetBelow<Engine::Text>()) Engine::Click(button->Owner());
  }
  game.PlayUntil("the loss", [&] { return game.FindButton("Retry"); });
  CHECK(!game.World().frogEntity()->frogView().Value->IsOnPlayfield);
  CHECK(!game.NodeOf(game.Card(Meadow::Mouse)).IsActive());
}

TEST_CASE("boards with all animals that are wider or taller than the screen are won") {
  using Config = Data::StartLevelConfig;
  for (bool isTall : {false, true}) {
    CAPTURE(isTall);
    auto deal = BoardOfAllAnimals(2);
    for (int index = 0; auto& card : deal.Playfield) {
      int column = index % 10, row = index++ / 10;
      card.Position = isTall ? glm::vec2(column % 5 * 250 - 500, 200 + column / 5 * 700 - row * 150)
                             : glm::vec2(column * 380 - 900, 300 - row * 150);
    }
    AnimalPlayer game(deal, {&Config::PowerUpWildDrop, &Config::PowerUpClearPlayables});
    game.Rest();
    REQUIRE((isTall ? game.World().isLadderLevel() : game.World().isScrollLevel()));
    CHECK(game.PlayLevel());
    game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
  }
}
