#pragma once

namespace Common {

/// Something whose runs follow one another, such as a live event. Services tell of a run at the login; a player who
/// never closes the game hears of the next one by this.
///
///   container.Bind<DiceQuestService>().As<ILiveEvent>().Single();
class ILiveEvent {
 public:
  virtual ~ILiveEvent() = default;
  /// Again and again while the map is shown. Asks the services, unless a run goes on or the player has yet to settle
  /// the last one.
  virtual void LookForNextRun() = 0;
};

}  // namespace Common
