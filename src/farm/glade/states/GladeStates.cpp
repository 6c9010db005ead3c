/*
 * Runs the glade's idle state and the animations on entering and leaving the map. The idle state
 * initializes its parts, marks the canvas as idle and then lets the parts supply its result. The
 * show state starts the trees early and waits for them before the pyramid rises, while the way
 * back to the farm starts its animations and exits at once.
 */
#include "farm/glade/states/GladeStates.h"

#include "base/WhenAll.h"

namespace Features::GoldenGlade {

CoreGladeState::CoreGladeState(Ref<GladeCanvas> canvas, Joined<GladeHub> parts)
    : _canvas(std::move(canvas)), _parts(*this, Answer, parts.CreateAll()) {}

Task<> CoreGladeState::OnInitialize(CancellationToken) {
  _parts.Initialize(_canvas->OwnerLink());
  return {};
}

Task<StackInstruction> CoreGladeState::RunningForResult(CancellationToken token) {
  _canvas->SetIdle(true);
  // Takes back the idle mark when the subscriptions end. The link is tested because the canvas may
  // be gone by then.
  Subscriptions().Attach([canvas = Engine::Link<GladeCanvas>(*_canvas)] {
    if (canvas) canvas->SetIdle(false);
  });
  _parts.Run();
  _parts.Watch();
  return State::RunningForResult(std::move(token));
}

Task<> ShowGladeAnimationState::OnInitialize(CancellationToken token) {
  // The glow is turned off first, and comes back only at the end and for an open golden slot.
  _scene.Pyramid().GoldenChallenge().SetGoldenGlowEffectActive(false);
  _scene.Pyramid().PlayPyramidStaticAnimation();
  _scene.Group->PlayBackgroundShowAnimation();
  _trees = _scene.Canvas->PlayGladeTreesShowAnimation(GetCancellationToken(token));
  return {};
}

Task<StackInstruction> ShowGladeAnimationState::RunningForResult(CancellationToken token) {
  co_await std::move(_trees);
  auto& pyramid = _scene.Pyramid();
  auto& golden = pyramid.GoldenChallenge();
  auto level = TryGetPlayerGladeLevelProperty(*_scene.Progress.Crops->Get(), golden.CropGladeIndex);
  // Pyramid and glow play together. For a missing or closed golden level an empty task takes the
  // glow's place.
  co_await WhenAll(TaskList(pyramid.PlayShowPyramidAnimation(_scene.Progress.CurrentRow(pyramid.CropIndex()), token),
                            level && level->IsEnabled ? golden.PlayShowGoldenSlotGlowEffect(token) : Task<>()));
  co_return GoBack();
}

Task<StackInstruction> GladeBackToFarmState::RunningForResult(CancellationToken) {
  _scene.Group->PlayBackgroundHideAnimation();
  _scene.Pyramid().PlayHidePyramidAnimation();
  _scene.Canvas->PlayGladeTreesHideAnimation();
  co_return StateMachineTools::Exit(_map).WithPayload(EnteringMap(Common::GoToMapFlowType::GoToMap));
}

}  // namespace Features::GoldenGlade
