#pragma once
#include "ecs/PlayField.h"
#include "ecs/components/Forward.h"
#include "framework/systems/EcsNames.h"

// Which cards are seen, and how brightly.

namespace Features::Playfield {

namespace Views {

class CreateCardVisibilitySwitcherSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CreateCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _cards;
  Ref<Visibility::Infrastructure::ICardVisibility> _switcher;
};

/// Shows a card when it gets VisibleCardView, and hides it when it loses that.
class VisibilityCardViewSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  explicit VisibilityCardViewSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override;

 private:
  PlayFieldGroup _cards;
  Subscription _shown, _hidden;
};
}  // namespace Views

namespace Scroll::View {
/// Cards that can't be played for now are pale.
class SetSemiVisibleViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetSemiVisibleViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
class SetVisibleCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetVisibleCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Scroll::View

}  // namespace Features::Playfield
