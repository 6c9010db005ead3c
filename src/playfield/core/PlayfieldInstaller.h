#pragma once
#include "base/Event.h"
#include "base/Object.h"

class Container;

namespace Features::Playfield {

namespace Notifiers {
struct IPlayfieldStateNotifier {
  virtual ~IPlayfieldStateNotifier() = default;
  Event<> PlayfieldStateEnded;  ///< all of the level has stopped
  void NotifyPlayfieldStateEnded() { PlayfieldStateEnded(); }
};
struct PlayfieldStateNotifier : Object, IPlayfieldStateNotifier {};
}  // namespace Notifiers

namespace Installers {
/// What levels need as long as the application runs, the core systems among it. Needs what InstallEcs,
/// InstallPlayerData and the segmented configurations' installer bind.
///
/// A class that takes the deal (LevelPropertyBase) or the level's index (CropArrayIndex) gets those of the level in
/// play: its state puts them into their holders.
void InstallPlayfield(Container& container);
}  // namespace Installers

}  // namespace Features::Playfield
