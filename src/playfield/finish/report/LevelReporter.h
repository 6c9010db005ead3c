/*
 * Listens to the level and keeps no state of its own between calls. Whoever fills LevelEndedData
 * works on the same object that is read here, and for a quit Quitting asks for that update. Its
 * handlers have to finish their work before the call returns, since the record is read straight
 * afterwards.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IBiAnalyticsService.h"
#include "common/analytics/IGameEventStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/DiceRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "framework/controllers/ObjectHolder.h"
#include "playfield/finish/report/LevelEndedEvent.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelReportSources.h"

namespace Features::Playfield::Events {

namespace LevelEndType {
// These are values for the record's LevelEndType and are sent as they stand in "level_end_type".
inline constexpr const char *Won = "won", *Bomb = "bomb", *Lost = "lost", *Quit = "quit";
inline constexpr const char* LostQuit = "lostquit";  ///< with an empty stack
}  // namespace LevelEndType

/// Tells analytics and the services of every end of a level, from LevelEndedData.
class LevelReporter : public Object, public ILevelListener {
 public:
  struct Needs {
    Ref<Data::LevelEndedData> Record;
    // Deal and Start are holders, asked for their current value at each sending, so a level must
    // still be current when its end is reported.
    Ref<ObjectHolderAcrossControllersChildren<Data::LevelPropertyBase>> Deal;
    Ref<ObjectHolderAcrossControllersChildren<Data::StartLevelConfig>> Start;
    Ref<Data::HelpingHand::HelpingHandSettings> Help;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<Common::IRepository<Common::UserDiceState>> Dice;
    Ref<Common::ITimeService> Time;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::CommonEventFactory> EventFactory;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IGameEventStream> GameEvents;
    // Without Marketing its two calls are skipped; without Piggy the event says that it is not
    // active.
    Optional<Common::IBiAnalyticsService> Marketing;
    Optional<IPiggyActivity> Piggy;
  };
  explicit LevelReporter(Needs needs) : _use(std::move(needs)) {}

  /// The level is left without a finish: its world brings the record up to date.
  Event<> Quitting;

  // A quit does not pass through here: OnLevelQuit sends "level_ended" itself, after its own
  // event.
  void OnLevelFinished(const FinishPlayfieldEvent&) override { SendLevelEndedEvents(); }
  void OnLevelWon(const FinishPlayfieldEvent&) override;
  void OnLevelLost(const FinishPlayfieldEvent&) override;
  void OnLevelQuit() override;

 private:
  void SendLevelEndedEvents();
  bool GetIsWinWithFirstTry() const;
  void SendLevelWonEvent();
  void SendLevelUpEvents();
  /// Every event bears the level's number.
  EventStream::Event Create(const char* name) const;
  void AddDeal(EventStream::Event& event) const;
  // Takes the event by value and hands it on to analytics, so it must be the last step.
  void SendWithBoosters(EventStream::Event event) const;

  Needs _use;
};

}  // namespace Features::Playfield::Events
