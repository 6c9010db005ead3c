/*
 * Gives the map's lessons their shared repositories, canvas and prompts, and the rules by which a
 * lesson counts as shown. A step asks IsDueAt or IsShown whether to run and calls FinishTutorial
 * with the same flag when it is done. InjectBase must come first, since the helpers dereference
 * what it stores.
 */
#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "map/scene/canvas/MapCanvas.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Common::Tutorial {

/// What the map's own steps share.
class MapLesson : public MapTutorialStep {
 public:
  struct LessonNeeds {
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<ICropDataPart>> Crops;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    Ref<Features::Map::Views::MapCanvas> Canvas;
    PromptNeeds Prompts;
  };
  void InjectBase(LessonNeeds needs) { _base = std::move(needs); }

 protected:
  using Flag = bool ITutorialDataPart::*;

  MainMapLevelNumber LatestLevel() const { return GetLatestLevel(*_base.Crops->Get(), *_base.Player->Get()); }
  bool IsShown(Flag flag) const { return (*_base.Tutorials->Get()).*flag; }
  void FinishTutorial(Flag flag) const {
    // A flag that is already set causes no update, so repeated calls don't touch the repository.
    if (!IsShown(flag)) Update(*_base.Tutorials, [flag](auto& tutorials) { tutorials.*flag = true; });
  }
  /// Serves a lesson of one level. It counts as shown once the player is past that level.
  bool IsDueAt(MainMapLevelNumber level, Flag flag) const {
    // This question can write. For level 5, a player at 6 gets the flag stored and the answer
    // false, one at 4 gets false with the flag untouched, and one at 5 gets true until the flag is
    // set.
    if (LatestLevel() > level) FinishTutorial(flag);
    return LatestLevel() == level && !IsShown(flag);
  }

  LessonNeeds _base;
};

}  // namespace Common::Tutorial
