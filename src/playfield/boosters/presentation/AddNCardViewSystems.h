#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/motion/Tween.h"
#include "playfield/boosters/presentation/BoosterViews.h"
#include "playfield/views/boosters/AddNCardView.h"

// A played add-N card flies to the middle of the screen, hands its cards out one by one, and leaves.

namespace Features::Playfield::Cards::AddCards::View {

/// The pictures "+1" to "+9".
class CounterImages {
 public:
  static Task<CounterImages> Load(Ref<Common::IAssetProvider> assets, CancellationToken token);
  /// None below 1.
  Engine::Sprite Of(int count) const;

 private:
  std::vector<Engine::Sprite> _images;
};

class InitializeAddNCardViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  InitializeAddNCardViewSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets);
  void Execute() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<Common::IAssetProvider> _assets;
  PlayFieldGroup _unmarked;
  Common::ViewTemplate<Views::AddNCardView> _mark;
  CounterImages _counters;
};

/// Queues a played card once those that covered it have left the board.
class TriggerAddNCardAnimationViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit TriggerAddNCardAnimationViewSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  bool IsStillCovered(const PlayFieldEntity& card) const;
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
};

/// One card at a time. A tap hurries it.
class ProcessAddNCardViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ProcessAddNCardViewSystem(BoosterViewNeeds needs);
  void Execute() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Task<> PlayAnim(EntityRef<PlayFieldEntity> card);
  Task<> HandOut(PlayFieldEntity& card, CancellationToken token);
  Task<> MoveToCenter(Views::CardView& view, CancellationToken token);
  Task<> Bump(PlayFieldEntity& card, int index, CancellationToken token);
  Task<> MoveAway(Views::CardView& view, CancellationToken token);
  void Finish(PlayFieldEntity& card);
  void OnSpeedUp();
  float BumpDuration() const;
  /// The motion keeps to the speed of the sequence, which may change meanwhile.
  Task<> Pooled(const Engine::Tween& tween, const CancellationToken& token);

  BoosterViewNeeds _use;
  PlayFieldGroup _queue;
  CounterImages _counters;
  Ref<LevelSound> _moveCenter, _plusCard, _moveAway;
  std::vector<Engine::Tween> _tweens;
  int _cardCount = 0;  // that the card in the middle adds
  bool _isAnimationPlay = false, _isSpeedUp = false;
};

class MoveExtraCardFromPlayFieldToStackViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  MoveExtraCardFromPlayFieldToStackViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

}  // namespace Features::Playfield::Cards::AddCards::View
