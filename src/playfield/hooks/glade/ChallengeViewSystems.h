#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/hooks/glade/GoldenGladeMeterView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Playfield::GoldenGlade::View {

// The names of a wanted card's sprites in the meter's atlas; empty where it has none. A suit hides a face.
std::string GetFaceName(const Data::Cards::CardValue& wanted);
std::string GetColorName(const Data::Cards::CardValue& wanted);

/// Puts the meter on the canvas, still hidden. A challenge can't be played unseen, so its failure fails the level.
class InitializeGoldenGladeMeterViewSystem : public EcsSystemController,
                                             public IInitializeSystem,
                                             public Common::OpensViews {
 public:
  InitializeGoldenGladeMeterViewSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal,
                                       Ref<Views::PlayfieldCanvas> canvas)
      : _playField(std::move(playField)), _deal(std::move(deal)), _canvas(std::move(canvas)) {}
  void Initialize() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<Engine::Sprite> GetSprite(std::string name, CancellationToken token);

  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  Ref<Views::PlayfieldCanvas> _canvas;
  Engine::Link<Views::GoldenGladeMeterView> _meter;
};

/// Shows the meter near the intro's end. The intro doesn't wait for it.
class UnfoldGoldenGladeViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UnfoldGoldenGladeViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  Ref<PlayFieldContext> _playField;
};

class GoldenGladeMeterUpdateViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit GoldenGladeMeterUpdateViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield::GoldenGlade::View
