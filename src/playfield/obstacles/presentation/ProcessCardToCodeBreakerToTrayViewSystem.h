#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"

namespace Features::Playfield::CodeBreaker::Visual {

/// A card that has broken a value flies into its slot like a key, and from there to the tray. Runs before the flights
/// that lead straight to the tray, and takes the card from them.
class ProcessCardToCodeBreakerToTrayViewSystem : public ObstacleViewSystem,
                                                 public IInitializeSystem,
                                                 public IExecuteSystem,
                                                 public ITearDownSystem {
 public:
  explicit ProcessCardToCodeBreakerToTrayViewSystem(Needs needs);
  void Initialize() override;
  void Execute() override;
  void TearDown() override { _sliced.Dispose(); }

 private:
  struct Hit {
    EntityRef<PlayFieldEntity> CodeBreaker;  ///< none: the card has broken nothing
    size_t Value = 0;
  };
  Hit HitOf(const PlayFieldEntity& card) const;
  /// Cards that are still on their way to this lock, or from it, hurry to the tray.
  void ForceFinishPreviousAnimation(const PlayFieldEntity& codeBreaker, const PlayFieldEntity& next);
  Task<> PlayAnim(EntityRef<PlayFieldEntity> card, Hit hit);
  Task<> MoveCardToCodeBreaker(PlayFieldEntity& card, const Hit& hit, CancellationToken token);
  Task<> BreakValue(Hit hit, CancellationToken token);
  Task<> MoveCardToTray(EntityRef<PlayFieldEntity> card, bool isFast, CancellationToken token);

  PlayFieldGroup _codeBreakers, _waiting, _flying;
  Subscription _sliced;
  LevelSound& _swoosh = AddSound("CodeBreakerSwooshAudioConfig", "CodeBreakerSwooshAudioChannel");
  LevelSound& _hit = AddSound("CodeBreakerHit1AudioConfig", "CodeBreakerHitAudioChannel");
};

}  // namespace Features::Playfield::CodeBreaker::Visual
