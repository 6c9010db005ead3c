/*
 * Plays a short report of mission progress: a bar moves in, fills from the progress shown last to
 * the present one, marks completion if the goal is reached, and moves out again. The panel gives
 * the bars their missions and positions, starts them together and returns one task that ends when
 * they have all ended. The bars know nothing about sound except that they raise events at the
 * moments that need one. The panel subscribes to those events before it starts the bars, so that
 * none is missed.
 */
#include "events/pass/views/MissionsProgressView.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

using namespace Common;

void MissionsProgressBarView::Describe(Fields<MissionsProgressBarView>& f) {
  f("_progressFillDuration", &MissionsProgressBarView::_progressFillDuration);
  f("_animationDelay", &MissionsProgressBarView::_animationDelay);
  f("_missionIcon", &MissionsProgressBarView::_missionIcon);
  f("_iconByType", &MissionsProgressBarView::_iconByType);
  f("_progressBar", &MissionsProgressBarView::_progressBar);
  f("_progressText", &MissionsProgressBarView::_progressText);
  f("_animator", &MissionsProgressBarView::_animator);
}

Task<> MissionsProgressBarView::ShowProgress(Mission mission, int targetPositionId, CancellationToken token) {
  // The target is capped at the mission's amount, while completion is judged by the raw progress.
  // With 2 shown last, a progress of 12 and an amount of 10, the bar fills from 2 to 10 and the
  // mission counts as completed.
  auto from = float(mission->LastDisplayedProgress), to = float(GetDisplayProgress(*mission));
  auto update = [this, limit = mission->MissionAmount](float value) {
    ShowMissionProgress(*_progressBar, *_progressText, value, limit);
  };
  Owner().SetActive(true);
  ShowMissionIcon(*_missionIcon, *_iconByType, mission->MissionType);
  // The old value is set before the bar moves in, so that it doesn't arrive with the contents it
  // had before.
  update(from);
  co_await SetIntAsync(_animator, "PositionTo", targetPositionId, token, Sample::Now);

  ProgressFillStarted();
  co_await TweenValue(*this, from, to, _progressFillDuration, update).By(Engine::Ease::Linear).Await(token);
  bool isCompleted = mission->Progress >= mission->MissionAmount;
  if (isCompleted) {
    CompleteTriggered();
    co_await TriggerAsync(_animator, "completed", token);
  }
  // Both outcomes pause here, so the final value can be read before the bar leaves.
  co_await Delay(_animationDelay, token);

  (isCompleted ? HideCompletedAnimationStarted : HideAnimationStarted)();
  co_await SetIntAsync(_animator, "PositionFrom", targetPositionId, token);
}

// ---- the panel

void MissionsProgressView::Describe(Fields<MissionsProgressView>& f) {
  f("_progressBarViews", &MissionsProgressView::_progressBarViews);
  f("_progressBarShowAudio", &MissionsProgressView::_progressBarShowAudio);
  f("_progressBarHideAudio", &MissionsProgressView::_progressBarHideAudio);
  f("_progressBarFillAudio", &MissionsProgressView::_progressBarFillAudio);
  f("_progressBarCompletedAudio", &MissionsProgressView::_progressBarCompletedAudio);
  f("_progressBarHideCompletedAudio", &MissionsProgressView::_progressBarHideCompletedAudio);
}

// The row of the table is chosen by the number of missions: one goes to position 3, two go to 2
// and 4. Four or more use the last row, and those after the third get no bar.
Task<> MissionsProgressView::ShowProgress(const MissionList& missions, CancellationToken token) {
  const std::vector<int> positionsByCount[] = {{}, {3}, {2, 4}, {1, 3, 5}};
  return Play(missions, positionsByCount[std::min<size_t>(missions.size(), 3)], token);
}

Task<> MissionsProgressView::ShowHorizontalProgress(const MissionList& missions, CancellationToken token) {
  return Play(missions, {6, 7, 8}, token);
}

// Not a coroutine: the lists passed by reference are read before it returns, and each bar takes
// its own copies of the mission, position and token. A caller may therefore pass temporaries.
Task<> MissionsProgressView::Play(const MissionList& missions, const std::vector<int>& positionIds,
                                  const CancellationToken& token) {
  SoundOnce(&MissionsProgressBarView::ProgressFillStarted, _progressBarFillAudio);
  SoundOnce(&MissionsProgressBarView::CompleteTriggered, _progressBarCompletedAudio);
  SoundOnce(&MissionsProgressBarView::HideAnimationStarted, _progressBarHideAudio);
  SoundOnce(&MissionsProgressBarView::HideCompletedAnimationStarted, _progressBarHideCompletedAudio);
  _progressBarShowAudio->Play();
  std::vector<Task<>> bars;
  for (size_t index = 0; index < std::min({missions.size(), positionIds.size(), _progressBarViews.size()}); ++index) {
    bars.push_back(_progressBarViews[index]->ShowProgress(missions[index], positionIds[index], token));
  }
  return WhenAll(std::move(bars));
}

/// Sounds for the first bar that raises the event.
void MissionsProgressView::SoundOnce(Event<> MissionsProgressBarView::* event, Engine::Link<Audio> sound) {
  // The handler is copied into the subscription of every bar, so the flag is shared through a
  // pointer. It starts as false; when three bars begin to fill, the first plays the sound and sets
  // it, and the other two find it set.
  auto play = [sound, hasPlayed = std::make_shared<bool>()] {
    if (!std::exchange(*hasPlayed, true)) sound->Play();
  };
  for (auto& bar : _progressBarViews) _sounds.push_back(((*bar).*event).Subscribe(this, play));
}

}  // namespace Features::Missions
