#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelProperty.h"

// A challenge asks for board cards in a given order. A level that has one is won only with it.

namespace Features::Playfield::GoldenGlade {

class InitializeGoldenGladeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeGoldenGladeSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// Counts the wanted cards as they are played. In a streak challenge any other card, also a drawn one, breaks the run.
/// What power-ups take away neither counts nor breaks it.
class GoldenGladeCardPlayedSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit GoldenGladeCardPlayedSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield::GoldenGlade
