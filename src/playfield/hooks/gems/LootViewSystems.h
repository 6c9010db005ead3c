#pragma once
#include "playfield/hooks/gems/LootCardSystems.h"
#include "playfield/hooks/gems/LootViews.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/OpensViews.h"

// These only show the gems. The level does without a view that can't be loaded.

namespace Features::Playfield::LootCard::View {

/// Puts the gems on their cards, and the basket on the canvas.
class InitializeLootCardViewSystem : public EcsSystemController, public IInitializeSystem, public Common::OpensViews {
 public:
  InitializeLootCardViewSystem(LevelLootNeeds loot, Ref<Views::PlayfieldCanvas> canvas, Ref<IRandom> random);
  void Initialize() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);

  LevelLootNeeds _loot;
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<IRandom> _random;
  PlayFieldGroup _cards;
  Common::ViewTemplate<Views::LootCardView> _gem;
  Engine::Link<Views::GemsBasketView> _basket;
};

/// The gems appear one after the other; the intro doesn't wait for them.
class UnfoldLootCardViewSystem : public Unfold::UnfoldStepSystem {
 public:
  explicit UnfoldLootCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  Task<> Perform(CancellationToken token) override;
  static Task<> Reveal(Engine::Link<Views::LootCardView> gem, double delay, CancellationToken token);

  PlayFieldGroup _gems;
};

class AccumulateGemsViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit AccumulateGemsViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override {
    return card.hasCardView() && card.hasLootCardView() && card.isLootCardCollected();
  }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// The gems of a played card fly into the basket.
class AddGemsEffectsViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public Common::OpensViews {
 public:
  AddGemsEffectsViewSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> Fly(int gems, Engine::vec3 from);

  Ref<PlayFieldContext> _playField;
  Ref<Views::PlayfieldCanvas> _canvas;
  Common::ViewTemplate<Views::CollectedGemEffectView> _effect;
};

}  // namespace Features::Playfield::LootCard::View
