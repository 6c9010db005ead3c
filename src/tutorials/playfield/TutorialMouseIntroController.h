#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Points at the card that hides the cheese, until a level with a mouse has been won.
class TutorialMouseIntroController : public PlayfieldTutorialStep {
 public:
  TutorialMouseIntroController(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events)
      : _analytics(std::move(stream)), _events(std::move(events)) {}

 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> PointAt(PlayFieldEntity& cheese, PlayFieldEntity& cover, std::string text, CancellationToken token);

  Ref<IAnalyticsStream> _analytics;
  Ref<CommonEventFactory> _events;
};

}  // namespace Common::Tutorial
