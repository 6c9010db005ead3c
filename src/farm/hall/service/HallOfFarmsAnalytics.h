/*
 * Turns what happens around the hall of farms into analytics events. The public methods choose a
 * name, the private helpers have the factory build a click, a tutorial impression or an error, and
 * every event leaves through Send to the one stream.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "farm/season/api/IFarmProgressService.h"

namespace Features::HallOfFarms {

class HallOfFarmsAnalytics : public Object, public Farm::IHallOfFarmsRequestAnalytics {
 public:
  HallOfFarmsAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void SendTutorialSeasonEnd() { SendTutorial("hall_of_farm_tutorial_season_end"); }
  void SendTutorialFirstPopup() { SendTutorial("hall_of_farm_tutorial_first_pop_up"); }
  // Bears the same name as the impression in SendTutorialSeasonEnd; the kind of event tells them
  // apart.
  void SendTutorialSeasonEndOnClick() { Send(Click("hall_of_farm_tutorial_season_end")); }
  void SendSwitchBookSeason(int seasonId);
  void SendClickOnBadge() { Send(Click("hall_of_farm_click")); }
  void SendHallOfFarmsRequestFailed() override { SendError("hof_request_failed"); }
  void SendHallOfFarmsEmptyHistory() { SendError("hof_empty_history"); }
  void SendHallOfFarmsMainAssetsDownloadFailed() { SendError("hof_main_assets_download_failed"); }

 private:
  static constexpr auto kFeatureName = "my_farm";

  // Returns the event unsent, so that SendSwitchBookSeason can add a field before it goes to Send.
  EventStream::Event Click(const char* name) const { return _events->CreateImpressionClick(kFeatureName, name); }
  void SendTutorial(const char* name) { Send(_events->CreateImpressionTutorial(kFeatureName, name)); }
  // All errors share one event name and differ in error_type, so a new error needs just a new
  // type.
  void SendError(const char* type) { Send(_events->Create("farm_error").With("error_type", type)); }
  void Send(EventStream::Event event) { _stream->SendAuthorized(std::move(event)); }

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
};

}  // namespace Features::HallOfFarms
