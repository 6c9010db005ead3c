/*
 * Moves the player's marker in three ways: an arcing jump, a slide after a pause, and the animated
 * switch for the league's badge. The jump does its work in OnInitialize and has an empty Running,
 * whereas the slide loads its sound first and moves in Running. They all act on the one
 * PlayerMarkerView of the field, so two of them at once would compete for the same marker.
 */
#include "map/scene/marker/MapPlayerMoveControllers.h"

#include "base/FrameLoop.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/marker/MapPlayerMarkerView.h"

namespace Features::Map {

// From (0, 0) to (1000, 400) the duration is 0.1 + 0.2 + 0.75 = 1.05 seconds and the peak 400 + 50
// + 12.5 = 462.5. The rise is 462.5 / 525 * 0.6 + 0.2, about 0.73 of the time.
MarkerJump::MarkerJump(Engine::vec2 from, Engine::vec2 to) {
  constexpr float kLeastHeight = 50, kMostAddedHeight = 100;
  auto way = glm::abs(to - from);
  Duration = way.x / 10000 + way.y / 2000 + 0.75f;
  // The flatter the jump, the higher the arc: with 50 or less between the heights the full 100 is
  // added, with 400 only 12.5. The peak is thus more than 50 above both ends, which keeps the
  // divisor of Rise above zero.
  Peak = std::max(from.y, to.y) + kLeastHeight + kLeastHeight / std::max(way.y, kLeastHeight) * kMostAddedHeight;
  // The share of the climb in the whole vertical way, squeezed into 0.2 to 0.8 so that neither
  // half becomes too abrupt. Equal heights give 0.5.
  Rise = (Peak - from.y) / (2 * Peak - from.y - to.y) * 0.6f + 0.2f;
}

Task<> MapPlayerJumpIndicatorController::OnInitialize(Engine::vec2 levelPosition, CancellationToken token) {
  using Engine::Along, Engine::Ease;
  constexpr float kFurthestStart = 1300, kHeightOfFarStart = 100;  // from the scroll position
  Resources().Attach(_use.Assets);
  auto sounds = co_await _use.Assets->LoadAsync<Common::AudioConfig>(
      std::vector<std::string>{"MarkerMoveAudioConfig", "MarkerMoveImpactAudioConfig"}, token);

  auto marker = _use.Field->PlayerMarkerView->OwnerLink();
  auto scroll = _use.Canvas->ScrollView;
  Engine::vec2 from = marker->Position(), scrolled = scroll->CurrentPosition();
  // A marker that already stands there makes no jump and no sound, and IsOutOfMap keeps its value.
  if (glm::distance(from, levelPosition) <= 1) co_return;
  // With the marker at x = 3000 and the scroll position at x = 500, the jump starts at x = 1800.
  // The sign of the distance keeps it on the side it comes from.
  if (std::abs(from.x - scrolled.x) > kFurthestStart) {
    from = scrolled + Engine::vec2(std::copysign(kFurthestStart, from.x - scrolled.x), kHeightOfFarStart);
  }

  MarkerJump jump(from, levelPosition);
  auto moveUpOrDown = [&](float y, float share, Ease ease) {
    return Engine::MoveTo(*marker, Along::Y, y, share * jump.Duration)
        .By(ease)
        .OnStep([scroll] {  // the pointers at the screen's edges follow the marker
          if (scroll) scroll->NotifyPosition();
        })
        .Await({});
  };
  _use.Field->PlayerMarkerView->IsOutOfMap = false;
  marker->SetPosition({from, 0});
  // Not awaited: it runs beside the two vertical moves, whose shares add up to the same duration,
  // so both directions end together.
  Engine::MoveTo(*marker, Along::X, levelPosition.x, jump.Duration).By(Ease::Linear);
  _use.Audio->PlayAudio(sounds[0], {}, {.Channel = "MarkerMoveChannel"}).Forget();
  co_await moveUpOrDown(jump.Peak, jump.Rise, Ease::OutSine);
  co_await moveUpOrDown(levelPosition.y, 1 - jump.Rise, Ease::InSine);
  _use.Audio->PlayAudio(sounds[1], {}, {.Channel = "MarkerMoveImpactChannel"}).Forget();
}

static constexpr auto kSlideSound = "LW_SFX_Unique_win_sound_AudioConfig";

Task<> MapPlayerMoveIndicatorController::OnInitialize(Engine::vec2 levelPosition, CancellationToken token) {
  // Kept for Running, which isn't given the position.
  _levelPosition = levelPosition;
  Resources().Attach(_use.Assets);
  _sound = co_await _use.Assets->LoadAsync<Common::AudioConfig>(kSlideSound, token);
}

Task<> MapPlayerMoveIndicatorController::Running(CancellationToken token) {
  constexpr float kPause = 2 / 3.f, kSeconds = 1.5f, kAudioDelay = 0.45f;
  token = GetCancellationToken(token);
  // The sound begins about 1.12 seconds in, during the slide, which lasts from 0.67 to 2.17. The
  // move doesn't wait for it to end.
  PlayMoveSound(kPause + kAudioDelay, token).Forget();
  return Engine::MoveTo(_use.Field->PlayerMarkerView->Owner(), Engine::vec3(_levelPosition, 0), kSeconds)
      .By(Engine::Ease::InOutQuart)
      .After(kPause)
      .Await(token);
}

Task<> MapPlayerMoveIndicatorController::PlayMoveSound(float delay, CancellationToken token) {
  co_await Delay(delay, token);
  co_await _use.Audio->PlayAudio(_sound, token, {.Channel = std::string(kSlideSound) + "Channel"});
}

Task<> MapPlayerSwitchIndicatorController::Running(CancellationToken token) {
  return _field->PlayerMarkerView->SwitchMasterLeagueBadgeAsync(Payload(), std::move(token));
}

}  // namespace Features::Map
