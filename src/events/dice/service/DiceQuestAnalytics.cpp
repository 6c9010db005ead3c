/*
 * Builds the quest's analytics events and hands them to the stream. An event starts at the factory
 * and passes through helpers that add the appearance id, the segment and the data of the run, as
 * far as that event needs them. The values are read from the stored config and the player's data
 * at the moment of sending.
 */
#include "events/dice/service/DiceQuestAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/records/ShopProduct.h"
#include "common/rewards/BonusRewardEvents.h"
#include "common/texts/UpperCaseGuid.h"

namespace Features::DiceQuest {

static constexpr auto kFeatureName = "dice_quest";

EventStream::Event DiceQuestAnalytics::WithSegment(Event event) const {
  auto config = _use.Data->EventConfig();
  // Without a config the segment is 0, so the event can still be sent.
  return Common::AddSegmentId(std::move(event), config ? config->SegmentId : 0);
}

// Start, end and hash come from the config and fall back to 0 and an empty text without one. The
// activation and update times come from the player's data.
EventStream::Event DiceQuestAnalytics::WithRun(Event event) const {
  auto config = _use.Data->EventConfig();
  auto player = DicePlayerOf(*_use.Player);
  return WithSegment(std::move(event))
      .With("config_st", config ? config->StartTs : 0)
      .With("config_et", config ? config->EndTs : 0)
      .With("config_at", player.ActivationTimestamp)
      .With("config_updated", player.UpdateTimestamp)
      .With("config_id", config ? config->ConfigHash : "");
}

void DiceQuestAnalytics::SendImpressionDiceStarterKitPopup() {
  Send(WithRun(WithAppearance(_use.Events->CreateImpression(kFeatureName, "impression_dice_FTUE"))));
}
void DiceQuestAnalytics::SendImpressionOutOfDicePopup() {
  Send(WithAppearance(_use.Events->CreateImpression(kFeatureName, "out_of_dice_pop_up")));
}
void DiceQuestAnalytics::SendImpressionOutOfDiceBuyClicked() {
  Send(WithAppearance(_use.Events->CreateImpressionClick(kFeatureName, "out_of_dice_pop_up_buy")));
}
void DiceQuestAnalytics::SendTutorial(const char* name) const {
  Send(WithRun(WithAppearance(_use.Events->CreateImpressionTutorial(kFeatureName, name))));
}

void DiceQuestAnalytics::SendTaskCompletion(const Common::RewardList& rewards) {
  auto event = _use.Events->Create("bonus").With(Common::BonusEventFields::BonusType, "dice_task_completed");
  for (auto& reward : rewards) {
    auto* counted = dynamic_cast<const Common::ITransactionWithAmount*>(reward.get());
    bool isDecoration = dynamic_cast<const Common::TransactionWithDeco*>(reward.get());
    auto sku = Common::ToSkuIdSafe(reward->Kind);
    // A reward with an amount reports it, and a decoration counts as 1. Anything else gets 0 and
    // is left out, as is a kind without a SKU.
    int amount = counted ? counted->Amount : isDecoration ? 1 : 0;
    if (amount > 0 && sku) event = Common::AddBonusReward(std::move(event), *sku, amount);
  }
  Send(std::move(event));
}

void DiceQuestAnalytics::SendDicePurchase(const Common::ShopProduct& product, const std::string& ticket, double time) {
  // Carries the segment but not the times of the run.
  Send(WithSegment(_use.Events->Create("dice_purchase"))
           .With("qty_dice", product.DiceQuestDice)
           .With("tran_id", ticket)
           .With("transaction_amount", product.StoreCost)
           .With("tran_ts", time)
           .With("currency_id", product.CurrencyId));
}

// The id stays the same until the next call, which ties together the impressions and clicks sent
// in between.
void DiceQuestAnalytics::UpdateAppearanceId() { _appearanceId = Common::NewUpperCaseGuid(); }

}  // namespace Features::DiceQuest
