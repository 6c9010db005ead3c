#pragma once
#include "map/win-streak/api/WinStreak.h"
#include "playfield/hooks/win-streak/CarrotCardSystems.h"
#include "presentation/windows/background/BackgroundCanvas.h"

// What the end of a level does to the carrots.

namespace Features::Playfield::WinStreak {

/// A cleared board earns a carrot, even with its challenge open; any other end takes all away. Answers the level's end
/// step, at once when there is nothing to celebrate.
class WinStreakFinishLevelSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  WinStreakFinishLevelSystem(Ref<PlayFieldContext> playField,
                             Ref<Features::WinStreak::IWinStreakProgressMonitor> progress,
                             Ref<Features::WinStreak::IWinStreakTutorialLevelMonitor> tutorialLevels);

 private:
  static constexpr int RewardCarrotsCount = 1;

  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Ref<PlayFieldContext> _playField;
  Ref<Features::WinStreak::IWinStreakProgressMonitor> _progress;
  Ref<Features::WinStreak::IWinStreakTutorialLevelMonitor> _tutorialLevels;
  bool _isFinishAnimationRequired = false;
};

namespace Views {

/// The bunny and the board after a won level. The end step is answered however the scene ends.
class WinStreakAfterGameViewSystem : public EcsSystemController, public IExecuteSystem, public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<PlayfieldCanvas> Canvas;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::IAssetProvider> Sounds;
    Ref<Common::AudioManager> Audio;
  };
  explicit WinStreakAfterGameViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> PlayAndReport(int finalProgress);
  Task<> PlayScene(int finalProgress, CancellationToken token);

  Needs _use;
  Ref<LevelSound> _carrotSound, _cheerSound;
  std::vector<Engine::Link<Engine::Node>> _shown;
};

}  // namespace Views
}  // namespace Features::Playfield::WinStreak
