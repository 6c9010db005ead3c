/*
 * Declares the two reporters of animal rewards, which get their events out in different ways. The
 * mouse's is a system that listens to the world between Initialize and TearDown; the dog's is a
 * plain listener that keeps no state between calls. Each takes its services as one struct, which
 * it holds for its whole life.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/ISupportServiceEventsLogger.h"
#include "common/analytics/IZebEventStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelEndEvents.h"
#include "session/device/api/Attribution.h"

namespace Features::Playfield::Events {

namespace Bonus {
/// Reports each prize of a mouse.
class MouseEventSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::CommonEventFactory> EventFactory;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<EventStream::IZebEventStream> Stream;
  };
  explicit MouseEventSystem(Needs needs) : _use(std::move(needs)) {}
  void Initialize() override;
  void TearDown() override { _paid.Dispose(); }

 private:
  Needs _use;
  // The callback behind this captures the system itself, so TearDown disposes it before the system
  // goes.
  Subscription _paid;
};
}  // namespace Bonus

/// Reports the dog's rewards, collected or not: after a win, and with the answer to the question whether to give them
/// up.
class SamsTreatReporter : public Object, public ILevelListener {
 public:
  struct Needs {
    Ref<Common::CommonEventFactory> EventFactory;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::ITimeService> Time;
    // May be absent; the win event then carries an empty attribution id.
    Optional<Features::Device::QuillfenData> Attribution;
    // May be absent; the win event then goes to the analytics alone.
    Optional<Common::ISupportServiceEventsLogger> SupportLog;
  };
  explicit SamsTreatReporter(Needs needs) : _use(std::move(needs)) {}

  void OnLevelWon(const FinishPlayfieldEvent& finish) override;
  // Sends an event for either answer, even if the results are empty; the counts are then 0.
  void SendQuitAnswer(bool isQuit, const ResultBoneRewards& results);

 private:
  Needs _use;
};

}  // namespace Features::Playfield::Events
