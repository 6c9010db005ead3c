#include <set>

#include "common/player/records/PlayerData.h"
#include "ecs/components/LevelViews.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/animals/AnimalFixture.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/FinishSystems.h"
#include "playfield/power-ups/PowerUpSystems.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::PlayFieldUnfoldState;
using Data::StartLevelConfig;
using enum CardFaceType;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
struct PowerUpLevel : AnimalFixture {
  PowerUpLevel(Data::LevelPropertyBase deal, bool StartLevelConfig::* powerUp, int seed = 1)
      : AnimalFixture(std::move(deal)) {
    (*Config).*powerUp = true;
    Services->Unbind<IRandom>();
    Services->Bind(std::make_shared<Random>(seed)).As<IRandom>();
    Installers::InstallPowerUpSystems(*Services);
    Common::Ecs::Installer::BindEcsSystems<Finish::ProposeLooseSystem>(*Services);
    Start({CoreFeature, StarsFeature, StreakFeature, UndoFeature, WildCardFeature, AddNCardsFeature, FrogFeature,
           MouseFeature, SquirrelFeature, SamsTreatFeature, ProposeFinishLevelFeature, WindmillFeature,
           SliceCardFeature, WildDropFeature, RemoveBombsFeature, RemoveValueChangerFeature,
           RemoveCodeBreakersFeature});
  }
  void RunIntroStep(PlayFieldUnfoldState step) {
    World().ReplacePlayFieldUnfold(step);
    if (step == PlayFieldUnfoldState::Windmill) Windmill().isVisibleCardView(true);  // as its deal does
    Tick();
    Settle();
    World().RemovePlayFieldUnfold();
    Tick();
  }
  PlayFieldEntity& Windmill() { return *World().GetGroup(M::WindmillCard).First(); }
  void DrawWindmill() {
    while (!Windmill().isHiddenCard()) Draw();
  }
  std::vector<int> Ids(const Common::Ecs::Matcher& matcher) {
    std::vector<int> ids;
    for (auto& card : World().GetGroup(matcher)) ids.push_back(card.CreationIndex());
    std::ranges::sort(ids);
    return ids;
  }
};

Data::LevelPropertyBase Board(std::vector<CardProperty> cards, size_t stack = 4) {
  Data::LevelPropertyBase deal;
  deal.Playfield = std::move(cards);
  deal.Stack.assign(stack, MakeCard(FIVE));
  return deal;
}

std::vector<CardProperty> KingsApart(int count) {
  std::vector<CardProperty> cards;
  for (int i = 0; i < count; ++i) cards.push_back(MakeCard(KING, {400 * i, 0}));
  return cards;
}
}  // namespace

TEST_CASE("the windmill plays the open cards away one by one, and the offer for more cards waits for it") {
  auto cards = KingsApart(5);
  cards.push_back(MakeCard(KING, {0, 50}));
  PowerUpLevel level(Board(cards, 1), &StartLevelConfig::PowerUpClearPlayables);
  CHECK(level.Services->Resolve<Common::IRepository<Common::ITutorialDataPart>>()
            ->Get()
            ->TutorialPowerUpClearPlayablesShown);
  auto& tray = level.Tray();
  auto away = M::AllOf(M::PlayfieldCard, M::PlayedCard, M::HiddenCard);
  level.DrawWindmill();
  for (size_t played = 1; played <= 5; ++played) {
    CHECK(!level.World().isProposeLoose());
    level.Tick();
    CHECK(level.Ids(away).size() == played);
  }
  level.Tick();
  CHECK(level.Ids(away) == std::vector{1, 2, 3, 4, 5});
  CHECK(&level.Tray() == &tray);
  CHECK(level.World().isProposeLoose());
  level.Undo();
  CHECK(level.Ids(away).empty());
  CHECK(!level.Windmill().isHiddenCard());
}

TEST_CASE("the windmill lies anywhere behind the first tray card, and no stack card is skipped") {
  std::set<int> places;
  for (int seed = 0; seed < 20; ++seed) {
    PowerUpLevel level(Board({}, 3), &StartLevelConfig::PowerUpClearPlayables, seed);
    places.insert(level.Windmill().stackCard().Order);
    for (int draws = 0; draws < 3; ++draws) level.Draw();
    CHECK(level.Ids(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard)).empty());
  }
  CHECK(places == std::set{1, 2, 3});
}

TEST_CASE("the slice takes open cards first, then the highest covered ones, and leaves the animals alone") {
  using enum CardAddonType;
  struct Row {
    std::vector<CardProperty> Cards;
    std::vector<int> Sliced;
  };
  auto addN = MakeCard(CardFaceType::NONE);
  addN.ExtraType = CardExtraType::ADD_CARDS;
  addN.NumberOfCardsToAdd = 2;
  const Row rows[] = {{KingsApart(3), {0, 1, 2}},
                      {std::vector(25, MakeCard(SIX)), {22, 23, 24}},
                      {{addN, MakeCard(KING)}, {0, 1}},
                      {{MakeCard(KING), MakeCardWith(SQUIRREL, {0, 0}), MakeCardWith(NUT, {400, 0}, KING)}, {2}},
                      {{MakeCardWith(REFLECTION, {0, 0})}, {}}};
  for (auto& row : rows) {
    PowerUpLevel level(Board(row.Cards), &StartLevelConfig::PowerUpRemoveCardsAtStart);
    auto& tray = level.Tray();
    level.RunIntroStep(PlayFieldUnfoldState::SliceCard);
    CHECK(level.Ids(M::AllOf(M::PlayfieldCard, M::PlayedCard, M::HiddenCard)) == row.Sliced);
    CHECK(&level.Tray() == &tray);
    CHECK(level.Ids(M::AllOf(M::StackCard)).size() == 4);
    CHECK(level.Ids(M::AllOf(M::UndoStep)).empty());
    CHECK(level.World().isRequiredNextUnfoldState() == row.Sliced.empty());
  }
}

TEST_CASE("what plays itself after the slice can't be taken back, and no undo of it is sold") {
  auto cards = KingsApart(3);
  for (int i = 0; i < 3; ++i) {
    auto freed = MakeCard(NONE, {400 * i, -50});
    freed.ExtraType = i < 2 ? CardExtraType::WILD : CardExtraType::ADD_CARDS;
    freed.NumberOfCardsToAdd = 2;
    cards.insert(cards.begin() + i, freed);
  }
  PowerUpLevel level(Board(cards), &StartLevelConfig::PowerUpRemoveCardsAtStart);
  level.RunIntroStep(PlayFieldUnfoldState::SliceCard);
  level.Settle();
  level.Tick();
  auto freed = M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard);
  REQUIRE(level.Ids(freed).empty());
  int credits = level.Owned(Common::RewardSkuId::Credits);
  level.Undo();
  CHECK(level.Ids(freed).empty());
  CHECK(level.Owned(Common::RewardSkuId::Credits) == credits);
}

TEST_CASE("dropped wild cards lie under their cards and play themselves when those have gone") {
  auto cards = KingsApart(3);
  cards[0].CardFace = SIX;
  PowerUpLevel level(Board(cards), &StartLevelConfig::PowerUpWildDrop);
  level.RunIntroStep(PlayFieldUnfoldState::WildDrop);
  auto wilds = level.World().GetGroup(M::WildDropCard);
  REQUIRE(wilds.Count() == 3);
  for (auto& wild : wilds) {
    auto& above = level.BoardCard(wild.lockedByCards().EntitiesCreationIndex.at(0));
    CHECK(wild.cardPosition().Position == above.cardPosition().Position + glm::vec2(-10, 10));
    CHECK(wild.cardRotation().Angle == doctest::Approx(0.17453));
  }
  level.Play(0);
  CHECK(level.Tray().isWildDropCard());
}

TEST_CASE("no wild card is dropped onto something that the cards over it wait for") {
  using enum CardAddonType;
  struct Row {
    std::string Name;
    CardAddonType Lowest = CardAddonType::NONE, Upper = CardAddonType::NONE, Highest = CardAddonType::NONE;
    std::function<void(PowerUpLevel&)> Set = [](auto&) {};
  };
  auto tie = [](PowerUpLevel& level) {
    level.BoardCard(4).AddConnectedCardId(2);
    level.BoardCard(2).AddConnectedCardId(4);
  };
  auto lock = [](PowerUpLevel& level) {
    auto& lock = level.World().CreateEntity();
    lock.AddCodeBreaker(Data::CodeBreaker::DirectionType::LEFT);
    lock.AddCardPosition(glm::vec2(50, 0));
  };
  for (auto& row : {Row{"nut", NUT, SQUIRREL}, Row{"cheese", CHEESE, MOUSE}, Row{"next lily", LILY, {}, FROG},
                    Row{.Name = "partner", .Set = tie}, Row{.Name = "card that may open the lock", .Set = lock}}) {
    CAPTURE(row.Name);
    // The third lies on the first, the others in a pile beside it, whose second card touches only what lies between.
    auto deal = Board({MakeCardWith(row.Lowest, {190, -200}, KING), MakeCard(KING), MakeCard(SIX, {100, -90}),
                       MakeCardWith(row.Upper, {0, 200}, KING), MakeCardWith(row.Highest, {0, 240}, KING)});
    for (int seed = 0; seed < 8; ++seed) {
      PowerUpLevel level(deal, &StartLevelConfig::PowerUpWildDrop, seed);
      row.Set(level);
      REQUIRE(level.BoardCard(2).isOpened());
      level.RunIntroStep(PlayFieldUnfoldState::WildDrop);
      CHECK(!level.World().GetGroup(M::WildDropCard).IsEmpty());
      CHECK(level.BoardCard(2).isOpened());
    }
  }
}

TEST_CASE("a wild card that is dropped between a hunter and its card doesn't lock that card for good") {
  auto under = MakeCard(KING);
  under.ShowFront = true;
  PowerUpLevel level(
      Board({under, MakeCardWith(CardAddonType::SQUIRREL, {0, 80}), MakeCardWith(CardAddonType::NUT, {600, 0}, SIX)}),
      &StartLevelConfig::PowerUpWildDrop);
  level.RunIntroStep(PlayFieldUnfoldState::WildDrop);
  level.Play(2);
  CHECK(!level.BoardCard(0).isUnplayableCard());
}

TEST_CASE("a remover waits for its step, then takes each obstacle off as its card comes free") {
  struct Row {
    bool StartLevelConfig::* PowerUp;
    CardAddonType Addon;
    Common::Ecs::Kind Obstacle, Held;
  };
  for (auto& row : {Row{&StartLevelConfig::PowerUpRemoveSuicide, CardAddonType::SUICIDE, M::Bomb,
                        M::BlockVisualApplyingPowerUpRemoveBomb},
                    {&StartLevelConfig::PowerUpRemoveValueChanger, CardAddonType::CHANGER, M::ValueChanger,
                     M::BlockVisualApplyingPowerUpRemoveValueChanger}}) {
    auto card = MakeCardWith(row.Addon, {0, 0}, SIX);
    card.CardChangerType = CardChangerType::FACE_INC;
    PowerUpLevel level(Board({card, card}), row.PowerUp);
    CHECK(level.Ids(M::AllOf(row.Obstacle)).size() == 2);
    level.World().Single(row.Held)->SetFlag(row.Held, false);
    level.Tick();
    CHECK(level.Ids(M::AllOf(row.Obstacle)) == std::vector{0});
    level.Play(1);
    level.Undo();
    CHECK(level.Ids(M::AllOf(row.Obstacle)).empty());
  }
}

TEST_CASE("with any power-up among the animals every undo brings back what was before the move") {
  for (auto [powerUp, step] : {std::pair(&StartLevelConfig::PowerUpClearPlayables, PlayFieldUnfoldState::Windmill),
                               {&StartLevelConfig::PowerUpWildDrop, PlayFieldUnfoldState::WildDrop},
                               {&StartLevelConfig::PowerUpRemoveCardsAtStart, PlayFieldUnfoldState::SliceCard}}) {
    int undos = 0;
    for (int seed = 0; seed < 12; ++seed) {
      CAPTURE(int(step));
      PowerUpLevel level(BoardOfAllAnimals(seed), powerUp, seed);
      level.RunIntroStep(step);
      undos += CheckUndoInRandomGame(level, seed, 120);
    }
    CHECK(undos > 100);
  }
}
