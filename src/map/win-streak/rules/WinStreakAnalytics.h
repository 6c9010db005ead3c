/*
 * Reports what the player sees and clicks in the streak's feature. Each method has the event
 * factory build an event under the shared feature name and passes it to the stream through
 * SendAuthorized. Tutorials, plain impressions and clicks each have their own factory call.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "map/win-streak/api/WinStreak.h"

namespace Features::WinStreak {

class WinStreakAnalytics : public Object, public IWinStreakAnalytics {
 public:
  WinStreakAnalytics(Ref<Common::CommonEventFactory> events, Ref<Common::IAnalyticsStream> stream)
      : _events(std::move(events)), _stream(std::move(stream)) {}

  void SendTutorialImpressionEvent() override {
    _stream->SendAuthorized(_events->CreateImpressionTutorial(kFeatureName, "win_streak_tutorial_impression"));
  }
  void SendImpressionEvent() override { SendShown("win_streak_impression"); }
  void SendLobbyClickImpressionEvent() override {
    _stream->SendAuthorized(_events->CreateImpressionClick(kFeatureName, "win_streak_lobby_click"));
  }
  void SendCrmImpressionEvent() override { SendShown("crm_impression"); }
  void SendQuitLevelPopupEvent() override { SendShown("quit_level_popup"); }
  void SendQuitLevelPopupClickImpressionEvent(bool quit) override {
    // The answer goes along as a number: 1 when quit is true, 0 when it is false.
    _stream->SendAuthorized(
        _events->CreateImpressionClick(kFeatureName, "quit_level_popup_click").With("response_type", int(quit)));
  }

 private:
  // Part of each event built here, so changing it renames the feature in all of them.
  static constexpr auto kFeatureName = "win_streak";

  void SendShown(const char* name) { _stream->SendAuthorized(_events->CreateImpression(kFeatureName, name)); }

  Ref<Common::CommonEventFactory> _events;
  Ref<Common::IAnalyticsStream> _stream;
};

}  // namespace Features::WinStreak
