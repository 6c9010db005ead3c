/*
 * Reports a glade reward as one analytics event, built from the bonus and the player's current
 * state. All the work is done at initialization.
 */
#include "farm/glade/states/GladeBonusEventController.h"

#include "base/Guid.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/finance/RewardConversion.h"
#include "common/texts/StringFormat.h"

namespace Features::GoldenGlade {

Task<> GladeBonusEventController::OnInitialize(GladeBonusEventData bonus, CancellationToken) {
  auto level = bonus.CropGladeIndex;
  // A level of a crop that is not shown is reported without its index. Index 4 gives
  // glade_level_id 4 and number_of_level_in_pyramid 5, while -1 gives -1 for both.
  if (level.CropIndex != _use.Progress.ShownCrop()) level.Index = -1;
  auto event = Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(), "golden_glade_reward");
  // The event is moved in and handed back, so the result has to be assigned again. Attribution may
  // be absent.
  event = Common::AddPlayerIdentifiersData(std::move(event), _use.Time->GetCurrentTime(), _use.Device->Get()->UUID,
                                           _use.Attribution ? _use.Attribution->AppsflyerId : "");
  event.With(Common::CommonEventFields::SourceUuid, "")
      .With(Common::BonusEventFields::Rewards, GetRewardListData(GetRewardsDataDictionary(bonus.GladeCompleteRewards)))
      .With(Common::PlayerDataEventFields::BoardId, Common::ToUpperCase(NewGuid()))
      .With(Common::PlayerDataEventFields::Level, _use.Progress.LatestLevel().Number())
      .With("pyramid_id", level.CropIndex)
      .With("glade_level_id", level.Index)
      .With("row_number", GetRowIndexForGladeIndex(level) + 1)
      .With("number_of_level_in_pyramid", level.Index < 0 ? -1 : level.Index + 1)
      .With("reward_type", bonus.RewardTypeName);
  // The sending is not awaited, so the reward's flow doesn't wait for it.
  _use.Analytics->SendAsync(std::move(event));
  return {};
}

}  // namespace Features::GoldenGlade
