/*
 * Shows and hides a mouse by its size, chooses its next idle state and throws its cheese. A state
 * chosen here becomes a clip through ClipNameOf, and the clip can be played by the animal base.
 * Two indices, the sequence and the place in it, remember where the idling stands. The cheese
 * flies under the token of its carried root, and putting it back ends the flight and makes it
 * visible again.
 */
#include "playfield/views/animals/MouseViews.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/LinkFields.h"
#include "playfield/views/DelayedSound.h"
#include "playfield/views/cards/ExtraCardParticleView.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Playfield::Views::Mouse {
using Engine::Along;
using Engine::Ease;
using Engine::vec3;
using enum MouseAnimationState;

// States without a clip of their own, and values outside the enum, end at "default". The spelling
// has to match the names in the animation exactly, mixed case included.
const char* ClipNameOf(MouseAnimationState state) {
  switch (state) {
    case MOUSE_LOOKING_TO_SIDES_IDLE: return "Looking_to_sides";
    case MOUSE_SATISFIED_IDLE: return "Satisfied";
    case MOUSE_WASHING_IDLE: return "Washing_idle";
    case MOUSE_SNIFFING_IDLE: return "Sniffing_Idle";
    case MOUSE_TURNING_AROUND_IDLE: return "Turning_around_idle";
    case MOUSE_SAY_HI_IDLE: return "Say_Hi";
    case MOUSE_CALM_IDLE: return "Calm_idle";
    case MOUSE_HAPPY_CALM_IDLE: return "Happy_and_Calm_Idle";
    case MOUSE_SNIFFING_THE_CART_IDLE: return "Sniffing_behind";
    case MOUSE_EXCITED_AND_JUMPING: return "Excited_and_jumping";
    case MOUSE_RUNNING_CYCLE_IN: return "Animal_running_cycle_in";
    case MOUSE_RUNNING_CYCLE_OUT: return "Animal_running_cycle_out";
    case MOUSE_JUMP_ON_RUN: return "Jump";
    case MOUSE_NONE:
    case MOUSE_UNDO: break;
  }
  return "default";
}

// ---- the mouse

static const std::vector<MouseAnimationState> kIdleSequences[] = {
    {MOUSE_LOOKING_TO_SIDES_IDLE, MOUSE_CALM_IDLE, MOUSE_WASHING_IDLE},
    {MOUSE_CALM_IDLE, MOUSE_HAPPY_CALM_IDLE, MOUSE_LOOKING_TO_SIDES_IDLE},
    {MOUSE_SNIFFING_IDLE, MOUSE_WASHING_IDLE, MOUSE_HAPPY_CALM_IDLE, MOUSE_TURNING_AROUND_IDLE,
     MOUSE_LOOKING_TO_SIDES_IDLE, MOUSE_CALM_IDLE}};

void MouseView::Describe(Fields<MouseView>& f) {
  f.Base<AnimalView>();
  f("_root", &MouseView::_root);
  f("_audioAdapter", &MouseView::_audioAdapter);
}

Task<> MouseView::MoveIn(bool isInitialShow, CancellationToken token) {
  // MoveIn and MoveOut drive the same scale, so what is left of the other one has to stop first.
  KillTweens(*_root);
  _root->SetScale(vec3(0));
  // The first show takes 1 / 2 = 0.5 s after a wait of 1.5 s; later ones take 1 / 1.5, about 0.67
  // s, and start at once.
  float speed = isInitialShow ? AnimConfig::InitialShowTimeScale : AnimConfig::DefaultShowTimeScale;
  return ScaleTo(*_root, 1, AnimConfig::Duration / speed)
      .By(Ease::Linear)
      .After(isInitialShow ? AnimConfig::InitialShowDelay : 0)
      .Await(token);
}

Task<> MouseView::MoveOut(CancellationToken token) {
  KillTweens(*_root);
  // Starts from full size even if a MoveIn was cut short.
  _root->SetScale(vec3(1));
  return ScaleTo(*_root, 0, AnimConfig::Duration).By(Ease::Linear).Await(token);
}

void MouseView::StopAudio() { _audioAdapter->StopAudio(); }

MouseAnimationState MouseView::GetNextIdleAnimationState() {
  // In a sequence of three, the call after index 2 reaches 3, changes to another sequence and
  // gives that one's first state.
  if (++_stateInSequence == kIdleSequences[_sequence].size()) ResetIdleAnimationStateSequence();
  return kIdleSequences[_sequence][_stateInSequence];
}

void MouseView::ResetIdleAnimationStateSequence() {
  constexpr int kCount = int(std::size(kIdleSequences));
  static Random random;
  // A step of at least 1 and less than the count cannot land on the same sequence: from 1, a step
  // of 2 gives 3 % 3 = 0.
  _sequence = (_sequence + size_t(random.Next(1, kCount))) % kCount;
  _stateInSequence = 0;
}

// The table decides, not the name: MOUSE_SATISFIED_IDLE, MOUSE_SAY_HI_IDLE and
// MOUSE_SNIFFING_THE_CART_IDLE are in no sequence and give false. A state added to a sequence
// counts without a change here.
bool MouseView::IsIdleAnimationState(MouseAnimationState state) {
  return std::ranges::any_of(kIdleSequences, [&](auto& states) { return std::ranges::count(states, state) > 0; });
}

// ---- its cheese

void CheeseView::Describe(Fields<CheeseView>& f) {
  f.Base<CarriedView>();
  f("_cheeseEnterenceCardInSound", &CheeseView::_cheeseEnterenceCardInSound);
  f("_cheeseEnterenceCardGoesBackSound", &CheeseView::_cheeseEnterenceCardGoesBackSound);
  f("_cheeseParticlesView", &CheeseView::_cheeseParticlesView);
}

Task<> CheeseView::MoveTo(Engine::Node& tempParent, vec3 toPosition, float duration) {
  constexpr float kHeight = 200, kSink = 190, kEndScale = 0.7f, kDelayToHide = 0.1f;
  auto token = Away();
  // With a duration of 1 s the cheese rises for 0.5 s, falls for 0.2 s and sinks for the last 0.3
  // s, while it still moves sideways and turns.
  float rise = 0.5f * duration, fall = 0.2f * duration;
  Leave(tempParent, RootSortingGroup().Sorting().Order);
  // The sinking waits for rise + fall because Throw drives the same height until then. The tween
  // needs its namespace, as the member MoveTo hides it.
  co_await WhenAll(TaskList(Throw({toPosition, kHeight, rise, fall, duration}, token),
                            Engine::MoveTo(Root(), Along::Y, toPosition.y - kSink, duration - rise - fall)
                                .By(Ease::InSine)
                                .After(rise + fall)
                                .Await(token),
                            ScaleTo(Root(), kEndScale, duration).By(Ease::OutSine).Await(token)));
  co_await Delay(kDelayToHide, token);
  // Not reached when the flight is cancelled; otherwise the root stays off until SetToDefault.
  Root().SetActive(false);
}

void CheeseView::SetToDefault() {
  // The base cancels the flight first, so it cannot switch the root off again after the next line.
  CarriedView::SetToDefault();
  Root().SetActive(true);
}

void CheeseView::PlayExtraEntranceCardInSound(float delay, CancellationToken token) {
  PlayAfter(_cheeseEnterenceCardInSound, delay, std::move(token));
}
void CheeseView::PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken token) {
  PlayAfter(_cheeseEnterenceCardGoesBackSound, delay, std::move(token));
}

}  // namespace Features::Playfield::Views::Mouse
