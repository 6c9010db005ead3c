/*
 * Sends an analytics event about the harvest's state when the map is entered, when the application
 * resumes and when the player's Facebook status changes. The three triggers share one sending
 * method, which waits for the end of a frame and reads the timers only then.
 */
#include "map/harvest/HarvestEventSenderControllerImplementation.h"

#include "base/FrameLoop.h"
#include "map/data/MapEvents.h"

namespace Features::Harvest {
namespace Impression = Map::Data::Events::HarvestEventFields;

Task<> HarvestEventSenderControllerImplementation::OnInitialize(CancellationToken) {
  // Taken before listening, so that the first session change is compared with the status at map
  // entry.
  _wasFacebookUser = IsFacebookUser();
  Listen(_use.Lifecycle->ApplicationPauses, [this](bool isPaused) {
    if (!isPaused) SendHarvestImpressionEvent(Impression::ResumeEngineTrigger).Forget();
  });
  Listen(_use.Session->SessionChanged, [this](const std::string&) {
    // Stores the new status and compares the old one with it, so a session change that leaves the
    // status as it was sends nothing.
    if (std::exchange(_wasFacebookUser, IsFacebookUser()) != IsFacebookUser()) {
      SendHarvestImpressionEvent(Impression::FacebookTrigger).Forget();
    }
  });
  SendHarvestImpressionEvent(Impression::EnterMapTrigger).Forget();
  return {};
}

// The trigger pointer is read after a wait, so it must outlive the caller; the constants passed
// here do.
Task<> HarvestEventSenderControllerImplementation::SendHarvestImpressionEvent(const char* trigger) {
  co_await NextFrame({}, FramePoint::LastPostLateUpdate);
  // The wait above gets an empty token and is not cancelled with the controller, so disposal has
  // to be checked afterwards.
  if (CurrentState() == ControllerState::Disposed) co_return;
  // An overdue harvest counts as 0 and so as available: -3 gives 1 and 0 ms, while 12.5 gives 0
  // and 12500 ms.
  double untilHarvest = std::max(0., _use.Timer->GetHarvestTimeLeft());
  _use.Stream->SendAsync(_use.Events->Create(Map::Data::Events::MapEventNames::HarvestImpression)
                             .With(Impression::IsHarvestAvailable, int(untilHarvest == 0))
                             .With(Impression::DurationOfTurboLeft, std::int64_t(_use.Turbo->GetTimeLeft() * 1000))
                             .With(Impression::DurationNextHarvest, std::int64_t(untilHarvest * 1000))
                             .With(Impression::Trigger, trigger));
}

}  // namespace Features::Harvest
