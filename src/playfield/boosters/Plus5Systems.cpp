/*
 * Sells five more cards for an empty stack and keeps their price up to date. The input processor
 * lowers a request at once while the player may not act. Otherwise UsePlus5System takes the
 * payment, updates the player's record, creates the cards and queues the states that unfold them.
 * Lowering the request then wakes UpdatePlus5PriceSystem, which works out the next price from the
 * raised use count.
 */
#include "playfield/boosters/Plus5Systems.h"

#include "common/player/records/PlayerData.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Statistics.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/boosters/BoosterDiscounts.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/core/ExtraCardStatistics.h"
#include "playfield/core/SetCard.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/requests/PlayfieldRequests.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Common::PriceWithAmount;
using Common::RewardSkuId;

void InputProcessors::ProcessRequestUsePlus5InputSystem::Initialize() {
  _requested = _playField->GetGroup(M::RequestPlus5).OnAdded([this](PlayFieldEntity&) {
    if (_playField->isDisallowPlayerInput() || _playField->isDisallowPlayerStepByLogic()) {
      _playField->isRequestPlus5(false);
    }
  });
}

namespace Plus5 {

// ---- the cards

UsePlus5System::UsePlus5System(Needs needs)
    : _use(std::move(needs)),
      _left(_use.PlayField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void UsePlus5System::Execute() {
  if (!_use.PlayField->isRequestPlus5()) return;
  TryUsePlus5Cards();
  // Lowered after a failed try too, so it isn't repeated each tick. This removal is also the
  // trigger for the new price.
  _use.PlayField->isRequestPlus5(false);
}

void UsePlus5System::TryUsePlus5Cards() {
  // Hidden cards aren't in _left, so a stack with nothing but hidden or played cards counts as
  // empty.
  if (!_use.PlayField->hasPlus5Price() || !_left.IsEmpty()) return;
  auto price = _use.PlayField->plus5Price().Value;
  if (_use.Finance->Process(price, Common::SkuChangeSource::InLevel)) {
    // Runs before the cards are dealt, so the statistics are taken while the stack is still empty.
    UpdatePlayer();
    UsePlus5Cards(*price);
    return;
  }
  Logger().Debug("Have not enough resources to use plus 5 card");
  using enum Common::PurchaseSourceType;
  BubbleEvent(StateMirrorEvent(
      *this, Common::OpenStorePlayfieldEvent(OUT_OF_CREDITS_WHEN_PURCHASING_PLUS_5_IN_PROGRESSION_LEVEL)));
}

void UsePlus5System::UpdatePlayer() {
  auto player = _use.Player->Get();
  Extensions::IncrementStatsLevelAlmostLostAndUsedExtra(*_use.PlayField, *_use.Config, *player, *_use.Crops->Get());
  // Tested before the counter is raised below, so zero means the first purchase ever. The settings
  // object is overwritten in place, so others that hold the same reference see the change.
  if (player->NumberOfAdditional5Cards == 0) {
    *_use.Help = Data::HelpingHand::HelpingHandSettings::FirstPlusFiveEver();
  } else {
    _use.Help->OptimizeHelpingHandLimits();
  }
  ++player->NumberOfAdditional5Cards;
  _use.Player->Update(player);
}

void UsePlus5System::UsePlus5Cards(const Common::IPrice& price) {
  constexpr int kCards = 5;
  // The new cards carry on from the index of the tray card: if that is 7, they get 8 to 12. The
  // tray card must have its PlayedCard component by now.
  int lastDrawn = _use.PlayField->trayCardEntity()->playedCard().StackCardIndex;
  for (int i = 1; i <= kCards; ++i) {
    Data::Cards::CardProperty property;
    property.CardBack = Data::Cards::CardBackType::DEFAULT;
    property.ShowFront = false;
    property.GroupIndex = 1;
    auto& card = _use.PlayField->CreateEntity();
    card.AddStackCard(lastDrawn + i);
    _use.Generator->GenerateCardProperty(*_use.Deal, property);
    card.isRequireCardUnfoldAnimation(true);
    Extensions::SetCard(card, property);
    card.isVisibleCardView(true);
  }
  // A cast to a reference, so a price without an amount throws std::bad_cast instead of giving
  // null.
  int amount = dynamic_cast<const Common::ITransactionWithAmount&>(price).Amount;
  auto& world = *_use.PlayField;
  if (price.Kind == RewardSkuId::Credits) {
    world.ReplacePlus5CreditsSpent((world.hasPlus5CreditsSpent() ? world.plus5CreditsSpent().Value : 0) + amount);
  } else if (price.Kind == RewardSkuId::FreePlus5) {
    world.ReplacePlus5FreeSpent((world.hasPlus5FreeSpent() ? world.plus5FreeSpent().Value : 0) + amount);
  }
  // Counts purchases, not cards. The next price depends on it.
  world.ReplaceUsedPlus5Count((world.hasUsedPlus5Count() ? world.usedPlus5Count().Value : 0) + 1);
  using enum Data::PlayFieldUnfoldState;
  // Replaces the queue, so states still waiting in it are dropped. It is filled before the flag
  // below asks for the next state.
  world.ReplaceUnfoldStatesQueue(std::vector{DealPlus5, FinalizeStackUnfold});
  world.isRequiredNextUnfoldState(true);
}

// ---- the price

UpdatePlus5PriceSystem::UpdatePlus5PriceSystem(Ref<PlayFieldContext> playField,
                                               Ref<Common::IOptionsMonitor<Costs>> costs,
                                               Ref<Common::IFinanceProcessor> finance)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::BoosterDiscountsConfig).AddedOrRemoved(), M::AllOf(M::RequestPlus5).Removed()}),
      _playField(playField),
      _costs(costs->CurrentValue()),
      _finance(std::move(finance)),
      _freePrice(std::make_shared<PriceWithAmount>(RewardSkuId::FreePlus5, 1)) {}

// The first price is worked out right away and doesn't wait for a change in what the player owns.
// Until a price exists, TryUsePlus5Cards turns requests down.
void UpdatePlus5PriceSystem::Initialize() {
  _enoughChanged = _finance->SubscribeEnoughChanged(_freePrice, [this](bool owns) { UpdatePriceComponents(owns); });
  UpdatePriceComponents(_finance->IsEnough(*_freePrice));
}
void UpdatePlus5PriceSystem::Execute(EntitySpan<PlayFieldEntity>) {
  UpdatePriceComponents(_finance->IsEnough(*_freePrice));
}

void UpdatePlus5PriceSystem::UpdatePriceComponents(bool ownsFreeItem) {
  auto& world = *_playField;
  // The undiscounted price sits on the same entity as the price itself. It has to be taken off
  // when no discount applies, or it would linger beside a free or full price.
  auto forgetDiscount = [&world] {
    auto& price = *world.plus5PriceEntity();
    if (price.hasPriceWithoutDiscount()) price.RemovePriceWithoutDiscount();
  };
  if (ownsFreeItem) {
    world.ReplacePlus5Price(_freePrice);
    return forgetDiscount();
  }
  int used = world.hasUsedPlus5Count() ? world.usedPlus5Count().Value : 0;
  int amount = Map::Data::LevelCost::GetPlus5Cost(*_costs, used);
  auto credits = [](int amount) { return std::make_shared<PriceWithAmount>(RewardSkuId::Credits, amount); };
  int discount = world.hasBoosterDiscountsConfig() ? world.boosterDiscountsConfig().Plus5Discount : 0;
  // With a cost of 25 and a discount of 50 the price becomes 13, and 25 is kept as the price
  // without discount. The price is set first, because the lines below need its entity.
  world.ReplacePlus5Price(credits(BoosterDiscount::ApplyDiscount(amount, discount)));
  if (discount > 0) {
    world.plus5PriceEntity()->ReplacePriceWithoutDiscount(credits(amount));
  } else {
    forgetDiscount();
  }
}

}  // namespace Plus5
}  // namespace Features::Playfield
