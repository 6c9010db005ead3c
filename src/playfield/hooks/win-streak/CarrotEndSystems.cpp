#include "playfield/hooks/win-streak/CarrotEndSystems.h"

#include "assets/provider/BeginLoading.h"
#include "ecs/components/MetaFeatures.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/hooks/win-streak/CarrotViews.h"
#include "playfield/hooks/win-streak/WaitForWinStreakLevelEndAnimationState.h"
#include "playfield/presentation/PlayPart.h"

namespace Features::Playfield::WinStreak {

WinStreakFinishLevelSystem::WinStreakFinishLevelSystem(
    Ref<PlayFieldContext> playField, Ref<Features::WinStreak::IWinStreakProgressMonitor> progress,
    Ref<Features::WinStreak::IWinStreakTutorialLevelMonitor> tutorialLevels)
    : ReactiveEcsSystemController(playField, {PlayFieldMatcher::AllOf(PlayFieldMatcher::RequestFinish).Added()}),
      _playField(playField),
      _progress(std::move(progress)),
      _tutorialLevels(std::move(tutorialLevels)) {}

void WinStreakFinishLevelSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _isFinishAnimationRequired = _playField->isPlayfieldCleared();
  _tutorialLevels->ProcessLevelEnd(_isFinishAnimationRequired);
  _isFinishAnimationRequired ? _progress->IncreaseCarrots(RewardCarrotsCount) : _progress->ResetCarrots();
}

bool WinStreakFinishLevelSystem::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::WinStreakLevelEndAnimationStartEvent>()) return false;
  if (_isFinishAnimationRequired) {
    _playField->ReplaceRequestWinStreakWinAnimation(_progress->CarrotsCount());
  } else {
    BubbleEvent(StateMirrorEvent(*this, Common::WinStreakLevelEndAnimationEndEvent()));
  }
  return true;
}

namespace Views {

WinStreakAfterGameViewSystem::WinStreakAfterGameViewSystem(Needs needs)
    : _use(std::move(needs)),
      _carrotSound(std::make_shared<LevelSound>(
          _use.Sounds, _use.Audio, "SFX_Universal_win_streak_level_end_carrot_AudioConfig", kAudioChannelName)),
      _cheerSound(std::make_shared<LevelSound>(
          _use.Sounds, _use.Audio, "SFX_Universal_win_streak_level_end_bunny_woohoo_jump_carrots_AudioConfig",
          kAudioChannelName)) {}

Task<> WinStreakAfterGameViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Sounds);
  co_await _carrotSound->Load(token);
  co_await _cheerSound->Load(token);
}

void WinStreakAfterGameViewSystem::Execute() {
  if (!_use.PlayField->hasRequestWinStreakWinAnimation()) return;
  int finalProgress = _use.PlayField->requestWinStreakWinAnimation().Value;
  _use.PlayField->RemoveRequestWinStreakWinAnimation();
  PlayAndReport(finalProgress).Forget();
}

Task<> WinStreakAfterGameViewSystem::PlayAndReport(int finalProgress) {
  auto token = DisposeCancellation();
  co_await PlayPart(PlayScene(finalProgress, token), token);
  for (auto& node : _shown) {
    if (node) node->SetActive(false);
  }
  BubbleEvent(StateMirrorEvent(*this, Common::WinStreakLevelEndAnimationEndEvent()));
}

Task<> WinStreakAfterGameViewSystem::PlayScene(int finalProgress, CancellationToken token) {
  constexpr float kCanvasFadeTime = 0.5f;
  Common::BeginLoading<Playfield::Views::WinStreakWinLevelDirectorView>(Assets(), "WinStreakWinLevelBunny");
  auto board = co_await OpenView<Playfield::Views::WinStreakCarrotBoardView>(
      "WinStreakWinLevelCarrotBoard", _use.Background->BackgroundCanvasTransform(), token);
  _shown.push_back(board->OwnerLink());
  auto director = co_await OpenView<Playfield::Views::WinStreakWinLevelDirectorView>("WinStreakWinLevelBunny",
                                                                                     _use.Canvas->Owner(), token);
  _shown.push_back(director->OwnerLink());
  auto counting = director->CarrotsShouldBeUpdatedInAnimation.Subscribe([&] {
    _carrotSound->PlayOver(token);
    board->UpdateCarrotsText(finalProgress);
  });
  auto cheering = director->CarrotsMaxUpdated.Subscribe([&] { _cheerSound->PlayOver(token); });

  for (auto& group : _use.Canvas->WinStreakCanvasGroups()) FadeTo(*group, 0, kCanvasFadeTime).Await(token).Forget();
  int progress = _use.PlayField->winStreakProgress().Value;
  board->UpdateCarrotsText(progress);
  Common::StreamActors actors{{"CarrotsBoard", board->OwnerLink()}};
  co_await director->PlayAsync(finalProgress > progress, std::move(actors), token);
}

}  // namespace Views
}  // namespace Features::Playfield::WinStreak
