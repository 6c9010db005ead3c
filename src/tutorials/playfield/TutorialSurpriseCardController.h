#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the surprise card, until a level with one has been won. Reports the showing and the win.
class TutorialSurpriseCardController : public PlayfieldTutorialStep {
 public:
  TutorialSurpriseCardController(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events)
      : _analytics(std::move(stream)), _events(std::move(events)) {}

 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> PointAt(PlayFieldEntity& card, std::string text, CancellationToken token);

  Ref<IAnalyticsStream> _analytics;
  Ref<CommonEventFactory> _events;
};

}  // namespace Common::Tutorial
