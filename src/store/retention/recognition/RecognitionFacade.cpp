/*
 * Finds the configured reward for the player's latest level, pays it and reports it.
 * GetCurrentReward works out the offer, and the caller hands the same data back to
 * CollectRecognitionReward. Once something is granted, the level's number goes into the player
 * record, where the next GetCurrentReward finds it and offers nothing for that level.
 */
#include "store/retention/recognition/RecognitionFacade.h"

#include <strings.h>

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/DailyRecords.h"
#include "common/rewards/RewardValue.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"

namespace Features::Recognition {

void RecognitionPopupData::Describe(Fields<RecognitionPopupData>& f) {
  f("triggerType", &RecognitionPopupData::TriggerType);
  f("triggerTarget", &RecognitionPopupData::TriggerTarget);
  f("rewards", &RecognitionPopupData::Rewards);
}

RecognitionLevelRewardData RecognitionFacade::GetCurrentReward() const {
  auto player = _use.Player->Get();
  auto level = GetLatestLevel(*_use.Crops->Get(), *player);
  // Only one number is remembered: with 50 recorded, level 50 gives an empty result, while level
  // 51 goes on to the search below.
  if (player->RecognitionPopup && player->RecognitionPopup->LastNumberOfLevelPopupWasShown == level.Number()) return {};
  auto config = _use.Config->CurrentValue();
  for (auto& popup : config->RecognitionConfigs) {
    // The target must equal the latest level. A target of 50 no longer matches at level 51, and if
    // two popups name the same level, the first is taken.
    if (popup.TriggerTarget != level.Number() || strcasecmp(popup.TriggerType.c_str(), "Levels") != 0) continue;
    // Keeps the configured entries beside the converted ones: the bonus event lists the former,
    // and the latter are paid.
    return {level, popup.Rewards, Common::GetRewards(popup.Rewards, _use.LevelCost->GetLastLevelCostInCredits())};
  }
  return {};
}

void RecognitionFacade::CollectRecognitionReward(const RecognitionLevelRewardData& reward,
                                                 const std::string& boardId) const {
  Ref<Common::IReward> all = std::make_shared<Common::RewardListContainer>(reward.Rewards);
  bool isAnyGranted = false;
  // Subscribed before Process, since the flag can only be set by a transaction that is announced
  // while this function runs.
  auto grants = _use.Finance->TransactionProcessed.Subscribe([&](auto&) { isAnyGranted = true; });
  _use.Finance->Process(all, Common::SkuChangeSource::RecognitionReward, false);
  if (!isAnyGranted) return;
  Update(*_use.Player, [&](auto& player) {
    // The record is missing until the first collection, which is why GetCurrentReward tests it for
    // null.
    if (!player.RecognitionPopup) player.RecognitionPopup = std::make_shared<Common::RecognitionPopupPlayerData>();
    player.RecognitionPopup->LastNumberOfLevelPopupWasShown = reward.CurrentLevel.Number();
  });
  _use.Save->RequestSave();
  SendBonusEvent(reward, boardId);
}

void RecognitionFacade::SendImpressionEvent(Common::MainMapLevelNumber level, const std::string& appearanceId) const {
  auto event = _use.Events->CreateImpression("recognition", "impression_popup_recognition")
                   .With(Common::ImpressionEventFields::AppearanceId, appearanceId);
  _use.Analytics->SendAuthorized(Common::AddImpressionAdditionalData(event, "popup_recognition_level", level.Number()));
}

/// Credits are reported as the one amount that was paid, whatever the configuration has made them of.
void RecognitionFacade::SendBonusEvent(const RecognitionLevelRewardData& reward, const std::string& boardId) const {
  using Common::SkuId;
  auto listed = reward.RewardsFromConfig;
  std::erase_if(listed, [](auto& entry) {
    return SkuId(entry.SkuId) == SkuId::Credits || SkuId(entry.SkuId) == SkuId::CreditsFactor;
  });
  // A configuration with both a Credits and a CreditsFactor entry is reported with a single
  // Credits entry that holds the converted value. If that value is 0, no entry is added.
  if (auto credits = GetRewardValue(reward.Rewards, Common::RewardSkuId::Credits)) {
    auto& entry = listed.emplace_back();
    entry.SkuId = int(SkuId::Credits);
    entry.SkuData.Amount = credits;
  }
  _use.Analytics->SendAuthorized(
      _use.Events->Create("bonus")
          .With(Common::BonusEventFields::BonusType, Common::BonusEventFields::BonusTypeRecognition)
          .With(Common::PlayerDataEventFields::BoardId, boardId)
          .With(Common::BonusEventFields::Rewards, listed));
}

}  // namespace Features::Recognition
