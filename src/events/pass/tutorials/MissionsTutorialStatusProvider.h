#pragma once

#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "events/pass/FarmerPassSteps.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "events/pass/api/IMilestones.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

namespace Features::Missions {

enum class FarmerPassTutorialType { None, Freemium, Premium };

/// Says which lesson of the farmer pass is due. None is while the badge isn't shown.
class MissionsTutorialStatusProvider : public Object, public IFarmerPassInitializeStep {
 public:
  struct Needs {
    Ref<IMilestonesDataProvider> Trail;
    Ref<FarmerPassNotifier> Notifier;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::Tutorial::MapLessonsSwitch> Lessons;
  };
  explicit MissionsTutorialStatusProvider(Needs needs) : _use(std::move(needs)) {}

  /// Raised after everything that may have made a lesson due, for as long as one is.
  Event<FarmerPassTutorialType> TutorialRequested;
  FarmerPassTutorialType TutorialType() const;

  void Init() override;
  void Dispose() override;

 private:
  void UpdateTutorialRequests() const;

  Needs _use;
  bool _isBadgeShown = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Missions
