/*
 * Binds the modes' services to the container and holds the controller that reports a tutorial
 * bonus to analytics. One facade object is bound under three interfaces, so startup, compliance
 * handling and the popup work on the same mode state. The configuration provider is registered as
 * an options registrator.
 */
#include "map/level-start/modes/ModesInstaller.h"

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "map/level-start/api/TutorialBonusEventSenderController.h"
#include "map/level-start/modes/ModesFacade.h"

namespace Features::Modes {

using namespace Common;

namespace {
class TutorialBonusEventSenderControllerImplementation : public TutorialBonusEventSenderController {
 public:
  TutorialBonusEventSenderControllerImplementation(Ref<CommonEventFactory> events, Ref<IAnalyticsStream> analytics)
      : _events(std::move(events)), _analytics(std::move(analytics)) {}

 private:
  // The event goes out during initialization, and both this and Running return finished tasks, so
  // the controller ends as soon as it is run and waits for no delivery.
  Task<> OnInitialize(ModeBonusEventData bonus, CancellationToken) override {
    _analytics->SendAuthorized(_events->Create("bonus")
                                   .With(BonusEventFields::BonusType, bonus.BonusType)
                                   .With(BonusEventFields::Rewards, bonus.RewardListData));
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<CommonEventFactory> _events;
  Ref<IAnalyticsStream> _analytics;
};
}  // namespace

void InstallModes(Container& container) {
  container.Bind<SegmentedOptionProvider<ModesConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<ModesFacade>().As<IModesFacade, IBootstrapInitialize, Compliance::IPlayerTraces>().Single();
  container.Bind<TutorialBonusEventSenderControllerImplementation>().As<TutorialBonusEventSenderController>();
}

}  // namespace Features::Modes
