/*
 * Declares the visit as a side screen whose base is given the type of the state machine. This
 * class adds the start, the way back, the message for a player without farms and the answer to the
 * close event. The season info is filled while the screen opens, and the payload is kept until the
 * end.
 */
#pragma once
#include "farm/hall/api/RootHallOfFarmsState.h"
#include "farm/hall/scene/HallOfFarmsScene.h"
#include "farm/hall/states/HallOfFarmsStates.h"
#include "farm/season/api/RootFarmState.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/windows/OpensViews.h"

namespace Features::HallOfFarms {

/// One visit to the book. However it ends, it leads back to where the player came from.
class RootHallOfFarmsStateImplementation
    : public Common::SideScreenState<Common::RootHallOfFarmsState, HallOfFarmsStateMachine>,
      public Common::OpensViews {
 public:
  // Holds what is special to this screen; what the base needs comes separately as ScreenNeeds.
  struct Needs {
    Ref<Farm::IFarmProgressService> Progress;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Factory<HallOfFarmsDownloadSeasonResourcesController> Downloads;
    Factory<HallOfFarmsUiController> Interface;
    Factory<HallOfFarmsShowSelectedBookState> FirstBook;
    Factory<Common::RootFarmState> Farm;
    Factory<Common::GenericPopupController> Message;
    Ref<Common::IOverlayCanvas> Overlay;
    Ref<HallOfFarmsAnalytics> Analytics;
  };
  RootHallOfFarmsStateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::HallOfFarmsTriggerPayload payload, CancellationToken token) override;
  Task<> AfterFailure(CancellationToken token) override;
  // Replaces the base's way back only for visits that did not come from the map.
  StackInstruction WayBack() override;
  bool HandleEvent(const ControllerEvent& event) override;

  // The result is the list of first states; GetSeasonInfo() must have finished before it can be
  // made.
  Task<std::vector<StackEntry>> Start(CancellationToken token);
  Task<> GetSeasonInfo(CancellationToken token);

  Needs _use;
  Common::HallOfFarmsTriggerPayload _payload;
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;  // none: the player has never had a farm
};

}  // namespace Features::HallOfFarms
