#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "ecs/PlayField.h"
#include "framework/states/StoredResources.h"
#include "framework/systems/EcsNames.h"

// Every card in play has a view from the pool. These give it one, place it and make it touchable, and take it back.

namespace Features::Playfield {

namespace Views {
class CardView;
class PlayfieldCanvas;
}  // namespace Views

namespace Views {
class CreateCardViewSystem : public EcsSystemController,
                             public IInitializeSystem,
                             public IExecuteSystem,
                             public ITearDownSystem,
                             public KeepResourcesAttribute<ContextType::Playfield> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::IAssetProvider> Assets;
    Ref<PlayfieldCanvas> Canvas;
    Ref<Common::PrefabsPool<CardView>> Pool;
  };
  explicit CreateCardViewSystem(Needs needs);
  void Initialize() override;
  void Execute() override;
  void TearDown() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Needs _use;
  Ref<Common::PrefabsPool<CardView>::PrefabPoolReference> _cards;
  PlayFieldGroup _unseen, _seen;
  Subscription _returning;
};

/// Animations of a card run with a source of its own.
class CreateCardCancellationTokenSourceSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CreateCardCancellationTokenSourceSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _cards;
};

class InitializePlayfieldCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit InitializePlayfieldCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class SizeCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SizeCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// Only cards that could be played answer a touch.
class CardInteractiveViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CardInteractiveViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Views

namespace Stack::Views {
/// Stack cards are not touched themselves: a touch on the stack asks for the next one.
class InitializeStackCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                      public IInitializeSystem,
                                      public ITearDownSystem {
 public:
  InitializeStackCardViewSystem(Ref<PlayFieldContext> playField, Ref<Playfield::Views::PlayfieldCanvas> canvas);
  void Initialize() override;
  void TearDown() override { _clicked.Dispose(); }

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Playfield::Views::PlayfieldCanvas> _canvas;
  Subscription _clicked;
};
}  // namespace Stack::Views

namespace Cards {
class CancelCardCancellationTokenSourceSystem : public EcsSystemController, public ITearDownSystem {
 public:
  explicit CancelCardCancellationTokenSourceSystem(Ref<PlayFieldContext> playField);
  void TearDown() override;

 private:
  PlayFieldGroup _cards;
};
}  // namespace Cards

}  // namespace Features::Playfield
