#include "playfield/boosters/UsePlus5System.h"

#include "common/player/records/PlayerData.h"
#include "common/player/records/PurchaseRecords.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Statistics.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/core/Counters.h"
#include "playfield/core/ExtraCardStatistics.h"
#include "playfield/core/SetCard.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/helping-hand/HelpingHandSettings.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Common::RewardSkuId;

namespace Plus5 {

UsePlus5System::UsePlus5System(Needs needs)
    : _use(std::move(needs)),
      _left(_use.PlayField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void UsePlus5System::Execute() {
  if (!_use.PlayField->isRequestPlus5()) return;
  TryUsePlus5Cards();
  _use.PlayField->isRequestPlus5(false);
}

void UsePlus5System::TryUsePlus5Cards() {
  if (!_use.PlayField->hasPlus5Price() || !_left.IsEmpty()) return;
  auto price = _use.PlayField->plus5Price().Value;
  using enum Common::PurchaseSourceType;
  if (!PayOrOpenStore(*this, *_use.Finance, price, "plus 5 card",
                      OUT_OF_CREDITS_WHEN_PURCHASING_PLUS_5_IN_PROGRESSION_LEVEL)) {
    return;
  }
  UpdatePlayer();
  UsePlus5Cards(*price);
}

void UsePlus5System::UpdatePlayer() {
  Update(*_use.Player, [&](auto& player) {
    Extensions::IncrementStatsLevelAlmostLostAndUsedExtra(*_use.PlayField, *_use.Config, player, *_use.Crops->Get());
    if (player.NumberOfAdditional5Cards == 0) {
      *_use.Help = Data::HelpingHand::HelpingHandSettings::FirstPlusFiveEver();
    } else {
      _use.Help->OptimizeHelpingHandLimits();
    }
    ++player.NumberOfAdditional5Cards;
  });
}

void UsePlus5System::UsePlus5Cards(const Common::IPrice& price) {
  constexpr int kCards = 5;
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
  int amount = AmountOf(price);
  auto& world = *_use.PlayField;
  if (price.Kind == RewardSkuId::Credits) {
    world.ReplacePlus5CreditsSpent(Extensions::Counted(world, M::Plus5CreditsSpent) + amount);
  } else if (price.Kind == RewardSkuId::FreePlus5) {
    world.ReplacePlus5FreeSpent(Extensions::Counted(world, M::Plus5FreeSpent) + amount);
  }
  world.ReplaceUsedPlus5Count(Extensions::Counted(world, M::UsedPlus5Count) + 1);
  using enum Data::PlayFieldUnfoldState;
  world.ReplaceUnfoldStatesQueue(std::vector{DealPlus5, FinalizeStackUnfold});
  world.isRequiredNextUnfoldState(true);
}

}  // namespace Plus5
}  // namespace Features::Playfield
