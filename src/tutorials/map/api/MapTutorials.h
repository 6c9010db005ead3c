#pragma once
#include "base/FrameLoop.h"
#include "base/JoinTable.h"
#include "map/hub/api/HubPart.h"
#include "tutorials/core/TutorialStep.h"

class MapContext;

// Where features join the lessons that come when the map is entered.

namespace Common::Tutorial {

/// Its result is true when it has led the player to a request that MapTutorialState answers. The state then waits for
/// that request, so it must be sure to come.
class MapTutorialStep : public TutorialStepControllerWithResult<Ref<MapContext>, bool> {
 public:
  bool IsEnabledTutorial() override = 0;

  /// The map may be ready before its badges are: waits until one is there, two seconds at most.
  static Task<> WaitForBadge(std::function<bool()> isThere, CancellationToken token) {
    return WaitUntil([isThere, patience = Deadline(2, Clock::Scaled)] { return isThere() || patience.IsOver(); },
                     std::move(token));
  }
};

/// The first step that is due comes first.
struct MapTutorials {
  using Entry = MapTutorialStep;
  static constexpr std::string_view Rows[] = {
      "Welcome",
      "Harvest",
      "Level5Help",
      "Inventory",
      "PiggyOnMap",
      "FarmLobbyBadge",
      "DecoStoreLobbyBadge",
      "HallOfFarmsLobbyBadge",
      "MasterLeaguesUnlock",
      "NarrativeFirstImpressionBadge",
      "NarrativeFirstProgressionBadge",
      "DailyHarvestButton",
      "CollectiblesInfo",
      "AlbumFirstImpressionBadge",
  };
};

/// Answers to the requests that the steps of features lead to. Of a part only OnInitialize and HandleEvent are called.
struct MapTutorialAnswers {
  using Entry = Features::Hub::HubPart;
};

}  // namespace Common::Tutorial
