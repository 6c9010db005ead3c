/*
 * Reports to analytics that a lesson was shown or tapped. Each public method stands for one fixed
 * event name and passes it to SendShown or SendClicked, which have the factory build the event and
 * put it on the stream. Callers depend only on the interface and never handle the names.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"

namespace Common::Tutorial {

/// The reports of the lessons about gems and the farm.
struct ITutorialAnalytics {
  virtual ~ITutorialAnalytics() = default;
  virtual void SendEndLevelGemsTutorialImpression() = 0;
  virtual void SendFirstGemsFreeImpression() = 0;
  virtual void SendFirstTaskTutorialImpression() = 0;
  virtual void SendInLevelGemsTutorialImpression() = 0;
  virtual void SendFarmLobbyTutorialImpression() = 0;
  virtual void SendFirstGemsFreeClickImpression() = 0;
  virtual void SendFirstTaskTutorialClickImpression() = 0;
  virtual void SendFarmLobbyTutorialClickImpression() = 0;
};

class TutorialAnalytics : public ITutorialAnalytics {
 public:
  // Both are used unchecked by every report, so neither may be null.
  TutorialAnalytics(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events)
      : _analyticsEventStream(std::move(stream)), _eventFactory(std::move(events)) {}

  void SendEndLevelGemsTutorialImpression() override { SendShown("end_level_gems_tutorial"); }
  void SendFirstGemsFreeImpression() override { SendShown("first_gems_free"); }
  void SendFirstTaskTutorialImpression() override { SendShown("first_task_tutorial"); }
  void SendInLevelGemsTutorialImpression() override { SendShown("in_level_gems_tutorial"); }
  // The name sent differs from the method's; it goes to the event factory unchanged, so editing it
  // alters what is reported.
  void SendFarmLobbyTutorialImpression() override { SendShown("mf_lobby_tutorial"); }
  void SendFirstGemsFreeClickImpression() override { SendClicked("first_gems_free_click"); }
  void SendFirstTaskTutorialClickImpression() override { SendClicked("first_task_tutorial_click"); }
  void SendFarmLobbyTutorialClickImpression() override { SendClicked("mf_lobby_tutorial_click"); }

 private:
  // Sent with every report, those about gems included.
  static constexpr auto kFeature = "my_farm";
  // The result of SendAsync is dropped: the lesson neither waits for the report nor learns how it
  // went.
  void SendShown(const char* impression) {
    _analyticsEventStream->SendAsync(_eventFactory->CreateImpressionTutorial(kFeature, impression));
  }
  void SendClicked(const char* impression) {
    _analyticsEventStream->SendAsync(_eventFactory->CreateImpressionClick(kFeature, impression));
  }

  Ref<IAnalyticsStream> _analyticsEventStream;
  Ref<CommonEventFactory> _eventFactory;
};

}  // namespace Common::Tutorial
