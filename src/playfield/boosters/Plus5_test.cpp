/*
 * Tests the sale of five cards in a tiny level with two cards on the field and one in the stack.
 * The fixture swaps in a purse that records payments, a generator with a fixed result and a player
 * record that the tests can read, then binds the plus five and discount systems and starts the
 * level. Buy raises the request and runs one tick, after which the tests compare cards, price,
 * payments and the player's counter.
 */
#include <doctest/doctest.h>

#include "base/Errors.h"
#include "common/player/records/CropRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/LevelViews.h"
#include "playfield/boosters/BoosterDiscounts.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/boosters/BoosterRequests.h"
#include "playfield/boosters/UsePlus5System.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/helping-hand/HelpingHandSettings.h"

using namespace Features::Playfield;
using Features::BoosterDiscount::BoosterDiscountsConfig;
using enum Data::Cards::CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

namespace {
/// Free items are gone; credits last.
struct NoFreeItems : OpenPurse {
  std::vector<int> Paid;
  bool Refuses = false;
  // Answering no sends UpdatePlus5PriceSystem down its credits branch, while Process can still
  // accept the payment.
  bool IsEnough(const Common::IPrice&) const override { return false; }
  bool Process(Ref<Common::IPrice> price, const Common::SkuChangeInfo&, bool) override {
    if (Refuses) return false;
    Paid.push_back(std::dynamic_pointer_cast<Common::PriceWithAmount>(price)->Amount);
    return true;
  }
  using OpenPurse::Process;
};

// Gives each card the same face and suit, so nothing in the tests hangs on chance.
struct Sevens : Object, CardGenerator::ICardGenerator {
  void GenerateCards(Data::LevelPropertyBase&) override {}
  void GenerateCardProperty(Data::LevelPropertyBase&, Data::Cards::CardProperty& card) override {
    card.CardFace = SEVEN;
    card.CardSuit = Data::Cards::CardSuitType::CLUBS;
  }
  void GenerateCardPropertyPlusMinus(Data::LevelPropertyBase&, Data::Cards::CardProperty&) override {}
};

struct Plus5Level : LevelFixture {
  Ref<NoFreeItems> Money = std::make_shared<NoFreeItems>();
  Ref<HeldRecord<Common::UnmappedPlayerDataPart>> Player =
      std::make_shared<HeldRecord<Common::UnmappedPlayerDataPart>>();
  Ref<Data::HelpingHand::HelpingHandSettings> Help = std::make_shared<Data::HelpingHand::HelpingHandSettings>();
  Ref<Common::OptionsProvider<BoosterDiscountsConfig>> Discounts =
      std::make_shared<Common::OptionsProvider<BoosterDiscountsConfig>>(BoosterDiscountsConfig());

  explicit Plus5Level(BoosterDiscountsConfig discounts = {}) : LevelFixture(Deal()) {
    // The fixture's own purse has to go first, so that the systems resolve this one.
    Services->Unbind<Common::IFinanceProcessor>();
    Services->Bind<NoFreeItems>(Money).As<Common::IFinanceProcessor>();
    Services->Bind<HeldRecord<Common::UnmappedPlayerDataPart>>(Player)
        .As<Common::IRepository<Common::UnmappedPlayerDataPart>>();
    Services->Bind<HeldRecord<Common::CropDataPart>>(std::make_shared<HeldRecord<Common::CropDataPart>>())
        .As<Common::IRepository<Common::CropDataPart>>();
    Services->Bind(Help);
    Services->Bind<Sevens>().As<CardGenerator::ICardGenerator>().Transient();
    // Discounts and costs are set before Start, so the very first price includes them and the
    // tests can read it without a tick.
    Discounts->ChangeValue(std::move(discounts));
    Discounts->RegisterInRoot(*Services->Resolve<Common::OptionsRoot>());
    Costs->ChangeValue({.LevelStartCost = 300, .Plus5Cost = 25});
    using namespace Common::Ecs::Installer;
    BindEcsSystems<Features::BoosterDiscount::Playfield::Systems::InitializeBoosterDiscountsConfigSystem,
                   InputProcessors::ProcessRequestUsePlus5InputSystem, Plus5::UsePlus5System,
                   Plus5::UpdatePlus5PriceSystem>(*Services);
    Start({CoreFeature, Plus5Feature, BoosterDiscountsFeature});
  }
  // Static, because the constructor calls it to build the base, before the members of this struct
  // exist. The one stack card is on the tray once the level has started, which leaves the stack
  // empty and a purchase possible.
  static Data::LevelPropertyBase Deal() {
    Data::LevelPropertyBase deal;
    deal.Playfield = {MakeCard(SIX), MakeCard(NINE, {300, 0})};
    deal.Stack = {MakeCard(TWO)};
    return deal;
  }
  int Price() { return std::dynamic_pointer_cast<Common::PriceWithAmount>(World().plus5Price().Value)->Amount; }
  void Buy() {
    World().isRequestPlus5(true);
    Tick();
  }
  // Unlike the group in UsePlus5System, this one would count hidden cards as well.
  int StackCards() {
    return World()
        .GetGroup(PlayFieldMatcher::AllOf(PlayFieldMatcher::StackCard).NoneOf(PlayFieldMatcher::PlayedCard))
        .Count();
  }
};
}  // namespace

TEST_CASE("five cards come into an empty stack, dearer each time") {
  Plus5Level level;
  CHECK(level.Price() == 25);
  level.Buy();
  CHECK(level.StackCards() == 5);
  // The tick of the purchase has already raised the price from 25 to 37 for the second use.
  CHECK(level.Price() == 37);
  CHECK(level.World().isRequiredNextUnfoldState());
  CHECK(*level.Help == Data::HelpingHand::HelpingHandSettings::FirstPlusFiveEver());
  CHECK(level.Player->Data->NumberOfAdditional5Cards == 1);
  level.Buy();  // the stack isn't empty
  CHECK(level.StackCards() == 5);
  // The second try ended at the check for an empty stack, before any payment, yet its request was
  // lowered all the same.
  CHECK(level.Money->Paid == std::vector{25});
  CHECK(!level.World().isRequestPlus5());
}

TEST_CASE("a payment that is refused brings no cards") {
  Plus5Level level;
  // The refusal comes before the player's record and the use count are touched, so the price stays
  // at 25 and the counter at 0.
  level.Money->Refuses = true;
  level.Buy();
  CHECK(level.StackCards() == 0);
  CHECK(level.Price() == 25);
  CHECK(level.Player->Data->NumberOfAdditional5Cards == 0);
}

TEST_CASE("discounts lower the price of their mode") {
  using namespace Features::BoosterDiscount;
  BoosterDiscountsConfig config;
  config.Discounts = {
      {.Plus5 = BoosterDiscountDto{90}},
      {.DiscountMode = BoosterDiscountMode::MODE1, .Plus5 = BoosterDiscountDto{50}, .Wild = BoosterDiscountDto{101}},
      {.DiscountMode = BoosterDiscountMode::MODE1, .Undo = BoosterDiscountDto{10}}};
  // A discount of 101 is out of range and is read as none.
  CHECK(GetDiscount(config, Common::GamePriceMode::Mode1, &BoosterDiscountsPerMode::Wild) == 0);
  // The 10 for undo stands in the second entry for MODE1, and the expected 0 shows that it isn't
  // picked up from there.
  CHECK(GetDiscount(config, Common::GamePriceMode::Mode1, &BoosterDiscountsPerMode::Undo) == 0);
  Plus5Level level(config);
  // Half of 25 is 12.5, which goes up to 13. The 90 of the entry without a mode would have given a
  // far lower price.
  CHECK(level.Price() == 13);
  CHECK(level.World().plus5PriceEntity()->hasPriceWithoutDiscount());
  // 15 less 10 percent is 13.5 and goes up to 14, just as 1.5 goes up to 2 below.
  CHECK(ApplyDiscount(15, 10) == 14);
  CHECK(ApplyDiscount(3, 50) == 2);
  CHECK_THROWS_AS(ApplyDiscount(3, 101), ArgumentOutOfRange);
}
