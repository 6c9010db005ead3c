#include <doctest/doctest.h>

#include "ecs/components/CardViews.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/InputSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/data/SpecialCards.h"

using namespace Features::Playfield;
using enum Data::Cards::CardFaceType;
using Data::CodeBreaker::DirectionType;

namespace {
struct TouchedLevel : LevelFixture {
  TouchedLevel() : LevelFixture(Deal()) {
    Start({Feature::CoreFeature}, {Common::Ecs::GetSystemType<InputProcessors::ProcessTapCardInputViewSystem>(),
                                   Common::Ecs::GetSystemType<InputProcessors::ProcessDisablePlayerInputSystem>()});
  }
  static Data::LevelPropertyBase Deal() {
    Data::LevelPropertyBase deal;
    deal.Playfield = {MakeCard(SIX, {-400, 0}), MakeCard(FOUR, {400, 0})};
    deal.Stack = {MakeCard(FIVE), MakeCard(TWO)};
    return deal;
  }
  bool IsTapTaken(int card) {
    BoardCard(card).isTap(true);
    return BoardCard(card).isTap();
  }
  PlayFieldEntity& AddCodeBreaker(float x, DirectionType direction, Data::Cards::CardFaceType face) {
    auto& breaker = World().CreateEntity();
    breaker.AddCardPosition(glm::vec2(x, 0));
    breaker.AddCodeBreaker(direction);
    auto values = std::make_shared<std::vector<Data::Cards::CardValue>>(1);
    values->at(0).CardFace = face;
    breaker.AddCodeBreakerValues(values);
    breaker.isPresentVisuallyOnPlayfield(true);
    return breaker;
  }
};
}  // namespace

TEST_CASE("touches are refused while something is to be seen first") {
  TouchedLevel level;
  auto& world = level.World();
  auto& busy = world.CreateEntity();
  using Mark = void (*)(PlayFieldEntity&, bool);
  for (Mark mark : {Mark([](auto& e, bool is) { e.isPowerUpAnimationProcess(is); }),
                    Mark([](auto& e, bool is) { e.isAddNCardQueueElementView(is); }),
                    Mark([](auto& e, bool is) { e.isRequestFinish(is); })}) {
    mark(busy, true);
    level.Tick();
    CHECK(!level.IsTapTaken(0));
    world.isRequiredNextStackCard(true);
    CHECK(!world.isRequiredNextStackCard());
    mark(busy, false);
    level.Tick();
    CHECK(level.IsTapTaken(1));
    level.BoardCard(1).isTap(false);
  }
}

TEST_CASE("a card takes touches when it lies still and shows its face") {
  TouchedLevel level;
  auto& card = level.BoardCard(0);
  CHECK(level.IsTapTaken(0));
  card.isTap(false);
  card.AddCardView(Engine::Link<Views::CardView>());
  CHECK(!level.IsTapTaken(0));
  card.isCardFrontShowed(true);
  CHECK(level.IsTapTaken(0));
  card.AddCardAnimationType(Data::Cards::CardAnimationType::Shaking);  // also when it begins to move afterwards
  CHECK(!card.isTap());
  CHECK(!level.IsTapTaken(0));
}

TEST_CASE("a code breaker on its way out still stops what it covers") {
  TouchedLevel level;
  auto& leaving = level.AddCodeBreaker(0, DirectionType::LEFT, KING);
  CHECK(level.IsTapTaken(0));
  level.BoardCard(0).isTap(false);
  leaving.isHiddenCard(true);
  CHECK(!level.IsTapTaken(0));
  CHECK(level.IsTapTaken(1));
  level.BoardCard(1).isTap(false);
  level.AddCodeBreaker(-100, DirectionType::LEFT, FOUR);  // covered, and the other card would break it
  CHECK(!level.IsTapTaken(1));
}
