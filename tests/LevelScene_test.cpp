// Seconds: 70
#include "tests/LevelScene.h"

#include <doctest/doctest.h>

#include "ecs/components/Infrastructure.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Visibility.h"
#include "engine/templates/TreeFile.h"
#include "playfield/presentation/intro/ExtraCardDeal.h"
#include "playfield/views/cards/ExtraCardParticleView.h"
#include "playfield/views/contracts/ViewContracts.h"

using namespace Features::Playfield;

TEST_CASE("a level is dealt step by step, then the player may play") {
  LevelScene level(Board());
  std::vector<std::pair<Data::PlayFieldUnfoldState, double>> steps;
  for (int frame = 0; level.World().hasUnfoldStatesQueue() && frame < 1200; level.Step(), ++frame) {
    if (!level.World().hasPlayFieldUnfold()) continue;
    auto step = level.World().playFieldUnfold().CurrentUnfoldState;
    if (steps.empty() || steps.back().first != step) steps.emplace_back(step, 0);
    steps.back().second += 1 / 60.;
  }
  using enum Data::PlayFieldUnfoldState;
  std::vector<Data::PlayFieldUnfoldState> order;
  for (auto& [step, seconds] : steps) order.push_back(step);
  CHECK(order ==
        std::vector{FadeIn, DealPlayfield, DealStack, TurnOverPlayField, FinalizeStackUnfold, FirstStackCardToTray});
  CHECK(steps[1].second == doctest::Approx(1.5).epsilon(0.02));
  CHECK(steps[2].second == doctest::Approx(20 * 2 / 60. + 1).epsilon(0.05));

  level.Wait(0.6);
  CHECK(!level.World().isDisallowPlayerInput());
  for (int i = 0; i < 13; ++i) CHECK(!level.Card(i).isCardFrontShowed());
  for (int i = 13; i < 20; ++i) CHECK(level.Card(i).isCardFrontShowed());
  auto& tray = *level.World().trayCardEntity();
  CHECK(tray.isPlacedOnCurrentTrayPos());
  CHECK(LevelScene::NodeOf(tray).Parent() == &level.Canvas->TrayTransform());
}

TEST_CASE("a tap plays a card in the same frame; what lay below it turns over once it has left") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& nine = level.Card(13);
  level.Tap(LevelScene::NodeOf(nine));
  level.Step(2);  // a step ends in the middle of a frame: the first one brings the touch
  CHECK(nine.hasPlayedCard());
  CHECK(nine.cardAnimationType().Value == Data::Cards::CardAnimationType::PlayfieldToTray);
  level.Wait(0.8);
  CHECK(level.Credits->Shown > 0);
  CHECK(nine.isPlacedOnCurrentTrayPos());
  CHECK(!nine.hasCardAnimationType());
  auto& tray = level.Canvas->TrayTransform();
  CHECK(glm::distance(LevelScene::NodeOf(nine).WorldPosition(), tray.WorldPosition()) < 0.1f);

  // The eight below it is no longer drawn.
  int seen = 0;
  for (auto& card : tray.Children()) seen += card->IsActive();
  CHECK(seen == 1);
}

TEST_CASE("a card that is touched together with the stack was not missed, and flies at once") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& nine = level.Card(13);
  level.TapStack();
  level.Tap(LevelScene::NodeOf(nine));
  level.Step(2);
  CHECK(nine.hasPlayedCard());
  CHECK(nine.cardAnimationType().Value == Data::Cards::CardAnimationType::PlayfieldToTray);
}

TEST_CASE("a wrong tap shakes the card, a draw shakes what could have been played, and all come to rest") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& four = level.Card(15);
  auto& nine = level.Card(13);
  auto place = [](PlayFieldEntity& card) { return LevelScene::NodeOf(card).World(); };
  auto fourLay = place(four), nineLay = place(nine);
  level.Tap(LevelScene::NodeOf(four));
  level.Step(3);
  CHECK(!four.hasPlayedCard());
  CHECK(place(four) != fourLay);

  level.TapStack();
  level.Step(3);
  CHECK(place(nine) != nineLay);
  level.Wait(0.5);
  level.TapStack();  // breaks the first shake off
  level.Wait(1.5);
  for (auto [card, lay] : {std::pair(&four, fourLay), {&nine, nineLay}}) {
    CHECK(!card->hasCardAnimationType());
    for (int i = 0; i < 4; ++i) CHECK(glm::distance(place(*card)[i], lay[i]) < 0.01f);
  }
}

TEST_CASE("pictures to look at: a level on all kinds of screens, from its intro to a draw" *
          doctest::skip(!PictureTest::WantedPictures())) {
  for (auto [name, size] : std::initializer_list<std::pair<std::string, Engine::vec2>>{
           {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}}) {
    LevelScene level(Board(), size);
    auto save = [&](const std::string& moment) { level.Write("level_" + name + "_" + moment); };
    level.Wait(1.9);
    save("deal");
    for (int frames = 0;
         level.World().playFieldUnfold().CurrentUnfoldState != Data::PlayFieldUnfoldState::TurnOverPlayField &&
         frames < 600;
         ++frames)
      level.Step();
    level.Wait(0.4);
    save("turn");
    level.WaitForIntro();
    save("ready");
    level.Tap(LevelScene::NodeOf(level.Card(13)));
    level.Wait(0.45);
    save("play");
    level.Wait(0.5);
    level.TapStack();
    level.Wait(0.2);
    save("draw");
    level.Wait(2);
    save("after");
  }
}

TEST_CASE("the highest card that a board may have lies below the meters, and stays on the screen on its way") {
  using enum CardFaceType;
  for (Engine::vec2 size : {Engine::vec2(2340, 1080), {2160, 1080}, {2048, 1536}, {1280, 720}}) {
    CAPTURE(size.x);
    Data::LevelPropertyBase deal;
    deal.Playfield = {MakeCard(SIX, {-700, 410}), MakeCard(KING, {0, 0})};
    deal.Stack = {MakeCard(FIVE), MakeCard(FIVE)};
    LevelScene level(deal, size);
    level.WaitForIntro();
    auto& card = LevelScene::NodeOf(level.Card(0));
    for (auto* meter : {"_creditsMeterView", "_starMeterView"}) {
      CHECK(Engine::WorldBounds(*level.Canvas->Owner().FindBelow(meter)).Min.y > Engine::WorldBounds(card).Max.y);
    }
    level.Tap(card);
    for (int frame = 0; frame < 45; ++frame, level.Step()) {
      Engine::vec3 corner(0, Engine::WorldBounds(card).Max.y, card.WorldPosition().z);
      REQUIRE(level.View->WorldToScreen(corner).y < size.y);
    }
    CHECK(level.Card(0).hasPlayedCard());
  }
}

TEST_CASE("pictures to look at: cards of all kinds" * doctest::skip(!PictureTest::WantedPictures())) {
  using namespace Data::Cards;
  Data::LevelPropertyBase deal = Board();
  deal.Playfield.clear();
  float x = -700;
  auto add = [&](auto change, float y = 250) {
    auto card = Card(CardFaceType::SEVEN, CardSuitType::HEARTS, {x, y});
    card.ShowFront = true;
    change(card);
    deal.Playfield.push_back(card);
    x += 250;
  };
  add([](auto& card) {
    card.CardSuit2 = CardSuitType::SPADES;
    card.CardFace2 = CardFaceType::TEN;
  });
  add([](auto& card) {
    card.ExtraType = CardExtraType::COLOR_CARD;
    card.ColorCardType = ColorCardType::RED;
  });
  add([](auto& card) {
    card.ExtraType = CardExtraType::COLOR_CARD;
    card.ColorCardType = ColorCardType::BLACK;
  });
  add([](auto& card) {
    card.ExtraType = CardExtraType::ADD_CARDS;
    card.NumberOfCardsToAdd = 3;
  });
  add([](auto& card) { card.AddonType = CardAddonType::LILY; });
  add([](auto& card) { card.AddonType = CardAddonType::REFLECTION; });
  x = -700;
  for (auto back : {CardBackType::WILD, CardBackType::REMOVE_PLAYABLES, CardBackType::LILY, CardBackType::SURPRISE,
                    CardBackType::ADD_CARDS, CardBackType::CARROT}) {
    auto turn = [&](auto& card) {
      card.CardBack = back;
      card.ShowFront = false;
    };
    add(turn, -120);
    auto cover = deal.Playfield.back();
    cover.Position.y -= 200;
    deal.Playfield.push_back(cover);
  }
  LevelScene level(deal);
  level.Wait(3.2);
  level.Write("level_kinds");
}

TEST_CASE("a row of quick taps flies one after the other and lies in its order") {
  using enum CardFaceType;
  Data::LevelPropertyBase deal;
  float x = -600;
  for (auto face : {NINE, TEN, JACK, QUEEN, KING}) {
    deal.Playfield.push_back(Card(face, CardSuitType::HEARTS, {x, 100}));
    x += 300;
  }
  deal.Playfield.push_back(Card(FIVE, CardSuitType::CLUBS, {0, 400}));
  for (int i = 0; i < 4; ++i) deal.Stack.push_back(Card(TWO, CardSuitType::SPADES));
  deal.Stack.push_back(Card(EIGHT, CardSuitType::SPADES));
  LevelScene level(deal);
  level.WaitForIntro();
  for (int i = 0; i < 5; ++i) {
    level.Tap(LevelScene::NodeOf(level.Card(i)));
    level.Step(4);
    CHECK(level.Card(i).hasPlayedCard());
  }
  for (int i = 1; i < 5; ++i) {
    CHECK(level.Card(i).sortingGroup().SortingGroup->Sorting().Order >
          level.Card(i - 1).sortingGroup().SortingGroup->Sorting().Order);
  }
  level.Write("level_row");
  level.Wait(1);
  auto& world = level.World();
  CHECK(world.trayCardEntity() == &level.Card(4));
  for (int i = 0; i < 5; ++i) CHECK(LevelScene::NodeOf(level.Card(i)).IsActive() == (i == 4));
}

namespace {
/// Remembers when it was to sound.
struct EntranceSounds : Engine::Component, Views::Infrastructure::IExtraCardSoundPlayer {
  float In = -1, Back = -1;
  void PlayExtraEntranceCardInSound(float delay, CancellationToken) override { In = delay; }
  void PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken) override { Back = delay; }
  static void Describe(Fields<EntranceSounds>&) {}
};
}  // namespace

TEST_CASE("a card from outside shows itself in the middle, then flies to its place") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& card = level.Card(13);
  auto& node = LevelScene::NodeOf(card);
  auto lay = node.World();
  auto& helper = level.Canvas->PlayfieldTransform().Add("helper");
  auto sparks = Engine::ReadTree(R"({"name": "sparks", "components": ["ExtraCardParticleView"],
                                      "children": [{"name": "_particle", "components": ["ParticleSystem"]}]})");
  helper.Adopt(sparks);
  auto& sounds = helper.Add<EntranceSounds>();

  auto deal = Extensions::DealExtraCard(level.World(), card,
                                        {.CardIndex = 1,
                                         .NumberOfCards = 2,
                                         .HalfVisibleSize = {1424, 976},
                                         .TempParticleTransform = level.Canvas->PlayfieldTransform(),
                                         .Particles = sparks->Get<Views::ExtraCardParticleView>(),
                                         .Sounds = sounds},
                                        {});
  CHECK(sounds.In == doctest::Approx(0.1));
  CHECK(sounds.Back == doctest::Approx(3.1));
  level.Wait(1);
  level.Write("level_outside");
  level.Wait(0.3);
  CHECK(node.Position() == glm::vec3(225, 50, 0));
  CHECK(node.Scale().x == doctest::Approx(1.7));
  level.Wait(1.2);
  CHECK(!deal.IsDone());
  level.Wait(0.2);
  CHECK(deal.IsDone());
  CHECK(glm::distance(node.World()[3], lay[3]) < 0.01f);
  CHECK(node.Scale() == glm::vec3(1));
  card.RemoveCardAnimationType();
}
