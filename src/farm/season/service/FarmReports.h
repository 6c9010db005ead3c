/*
 * Declares the two reporters of the farm, one for what the player sees and does and one for
 * errors. Both build events with the common factory and send them through the analytics stream.
 * The first holds its stream and factory from the start, while the second holds them lazily and
 * reaches for them when an alert is sent. Short reports are written here in full; those with more
 * fields are in the source file.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "farm/season/api/IFarmAnalytics.h"

namespace Features::Farm {

// Keeps one piece of state, the appearance id. Whoever wants a new group of events has to call
// UpdateAppearanceId before sending them.
class FarmAnalytics : public Object, public IFarmAnalytics {
 public:
  FarmAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void SendFarmAssetsDownloadedImpression() override;
  void SendFarmAssetsDownloadingImpression() override;
  void SendEventEndRewardPopupImpression(std::int32_t gemsBalance) override;
  // Null is allowed and means that there are no credits to report.
  void SendFinalPrizeImpression(const Common::RewardListData* creditsRewards) override;
  // Takes data by value because the durations in it are changed before sending.
  void SendFarmRewardChapterPopupImpression(FarmAnalyticRewardChapterPopupData data) override;
  void SendOOGPopupClickImpression(const std::string& ctaButtonName) override;
  void SendFarmChapterBonus(std::int32_t chapterId, Rewards rewards, const std::string& biEventSourceUuid) override;
  // This and the other one-line clicks go through SendClick and so carry the current appearance
  // id.
  void SendExitFromFarmImpressionClick() override { SendClick("exit_mf"); }
  void SendInfoPopupImpressionClick() override { SendClick("info_lobby_badge"); }
  void SendFarmLobbyBadgeImpressionClick() override { SendClick("lobby_badge_click"); }
  void SendOopsPopupTryAgainImpressionClick() override { SendClick("exit_mf_error_try_again"); }
  void SendOopsPopupCloseImpressionClick() override { SendClick("exit_mf_error_close"); }
  void SendUserConfig(const GemsAccumulationAnalyticsData& data) override;
  void SendFarmRecompletionImpressionClick() override { SendClick("recomp_lobby_click"); }
  void SendGemsConversionBonus(std::int32_t gemsBalance, Rewards rewards) override;
  void UpdateAppearanceId() override;

 private:
  static constexpr auto kFeatureName = "my_farm";

  // Starts an impression under the farm's feature name. It does not add the appearance id; a
  // report that needs it has to do so itself.
  EventStream::Event Impression(const std::string& name) const { return _events->CreateImpression(kFeatureName, name); }
  void SendClick(const std::string& name);

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  // Empty until UpdateAppearanceId is first called. Events sent before that get the empty
  // optional.
  std::optional<std::string> _appearanceId;
};

/// The stream is asked for late: the finance processor, which the stream's facts come from, needs the alerts.
class FarmAlerts : public Object, public IFarmAlerts {
 public:
  // Just keeps the lazy handles. Using either of them here would ask for the stream while the
  // objects that need the alerts are still being made.
  FarmAlerts(Lazy<Common::IAnalyticsStream> stream, Lazy<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void SendInvalidLootConfigAlert(const std::string& configHash) override;
  // FarmService sends this when all its attempts to load the season's assets have failed.
  void SendFailedToLoadSeasonPrefabAlert() override { Send(Alert("season_prefab_load_failed")); }
  void SendFarmProgressChaptersCountMismatchAssetsAlert(int inConfig, int inAssets) override;
  void SendFarmProgressTasksInChapterMismatchAssetsAlert(int chapterId, int inConfig, int inAssets) override;
  void SendChapterSkinChooseMismatchAssetsAlert(int chapterId, int tasksId) override;
  // The season's network module sends this when the gem events are out of sync and it skips a
  // request.
  void SendFarmUnsynchronizedUpdateAlert() override { Send(Alert("unsynchronized_update_request")); }
  void SendFarmErrorsOverflowAlert() override { Send(Alert("farm_errors_overflow")); }
  void SendDecoPlacementMismatchAssets(int itemDecorationId, int seasonId) override;
  void SendGemsAccumulationFarmInactive(const std::string& sourceType) override;

 private:
  // Not for use in a constructor, since it reaches for the lazy event factory.
  EventStream::Event Alert(const std::string& name);
  // Each alert leaves through here, and this is where the lazy stream is reached for.
  void Send(EventStream::Event event) { _stream->SendAuthorized(std::move(event)); }

  Lazy<Common::IAnalyticsStream> _stream;
  Lazy<Common::CommonEventFactory> _events;
};

}  // namespace Features::Farm
