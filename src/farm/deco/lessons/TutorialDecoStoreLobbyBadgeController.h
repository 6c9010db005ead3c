/*
 * Declares a map tutorial step: one override says whether it is enabled, the other runs it as a
 * cancellable task with a bool as its result. Both work with the same bundle of collaborators,
 * handed over at construction.
 */
#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/api/DecoStoreRequests.h"
#include "farm/deco/lessons/DecoStoreLessons.h"
#include "farm/season/api/IFarmService.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Deco {

/// Once, has the player tap the store's badge on the map.
class TutorialDecoStoreLobbyBadgeController : public Common::Tutorial::MapTutorialStep {
 public:
  struct Needs {
    DecoPromptNeeds Lesson;
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreObserver> Requests;
    Ref<Farm::IFarmService> Farm;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IBadgesAligner> Badges;
  };
  // The bundle is taken by value and moved, so the step holds its own refs for as long as it
  // lives.
  explicit TutorialDecoStoreLobbyBadgeController(Needs needs) : _use(std::move(needs)) {}

  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Deco
