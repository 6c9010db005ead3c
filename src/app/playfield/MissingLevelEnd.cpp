/*
 * Steps in for level-end systems that the registry doesn't know. Running watches the playfield and
 * requests the finish of a level that is stuck, while HandleEvent replies to the start events of
 * the animations with the matching end events. Both ask the registry first, so a registered system
 * is left to do its own work.
 */
#include "app/playfield/MissingLevelEnd.h"

#include "base/FrameLoop.h"
#include "ecs/components/Finish.h"
#include "framework/flows/requests/PlayfieldRequests.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/data/PlayfieldStates.h"

namespace Features::Playfield {

namespace Finish {
// Names are enough here: the classes serve only as template arguments for looking up and logging a
// type.
class AfterGamePlayfieldSystem;
class FinishPlayfieldFadeSystem;
}  // namespace Finish
namespace Explode {
class ExplodePlayfieldSystem;
}
namespace Views {
class ProposeFinishLevelViewSystem;
}

using Common::Ecs::GetSystemType;

Task<> MissingLevelEndController::OnInitialize(const Common::Ecs::ExtendedContexts* world, CancellationToken) {
  _playField = world->PlayField;
  return {};
}

/// Without the offer to go on, a level without moves is lost.
Task<> MissingLevelEndController::Running(CancellationToken token) {
  if (_registry->Find(GetSystemType<Views::ProposeFinishLevelViewSystem>())) co_return;
  auto available = _playField->GetGroup(PlayFieldMatcher::AvailableToPlay);
  while (!_playField->isRequestFinish()) {
    co_await Delay(1.5, token);
    // Read after the wait, because a finish may have been requested meanwhile; a second request
    // would overwrite its explosion type.
    if (!_playField->isProposeLoose() || !available.IsEmpty() || _playField->isRequestFinish()) continue;
    Logger().Information("Nothing offers more cards yet: the level is lost");
    // Set before the request, so that whoever reacts to the finish already finds the type.
    _playField->SetPlayfieldExplosionType(Data::PlayfieldExplosionType::Default);
    _playField->isRequestFinish(true);
  }
}

template <class TSystem, class TStart, class TEnd>
static void Answer(ControllerBase& self, Common::Ecs::EcsSystemRegistry& registry, const ControllerEvent& event) {
  if (!event.As<TStart>() || registry.Find(GetSystemType<TSystem>())) return;
  self.Logger().Information("Nothing shows it yet: " + std::string(ShortName(TypeName<TSystem>)));
  self.BubbleEvent(StateMirrorEvent(self, TEnd()));
}

bool MissingLevelEndController::HandleEvent(const ControllerEvent& event) {
  using namespace Common;
  Answer<Finish::AfterGamePlayfieldSystem, WinAnimationPlayfieldStartEvent, WinAnimationPlayfieldEndEvent>(
      *this, *_registry, event);
  Answer<Finish::FinishPlayfieldFadeSystem, PlayfieldFadeStartEvent, PlayfieldFadeEndEvent>(*this, *_registry, event);
  Answer<Explode::ExplodePlayfieldSystem, ExplodePlayfieldStartEvent, ExplodePlayfieldEndEvent>(*this, *_registry,
                                                                                                event);
  // Even an answered event counts as unhandled, so others can still see it.
  return false;
}

}  // namespace Features::Playfield
