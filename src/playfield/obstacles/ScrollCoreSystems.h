#pragma once
#include <glm/vec2.hpp>

#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A board that is wider or taller than the screen is seen through a window. The rules decide where the window goes
// (ScrollPlayfieldRecentPosition) and count what lies around that place as in view at once; the views follow
// (ScrollPlayfieldEndPosition, ScrollPlayfieldPosition).

namespace Features::Playfield {

namespace Extensions {
inline constexpr glm::vec2 VisibleSize{2048, 1536};
/// The way from the window's centre to an edge of the board that the window just shows.
inline constexpr float ScrollEdgeDistance = 984;

/// Only its centre counts.
bool IsCardOutViewportWhenScroll(PlayFieldContext& playField, const PlayFieldEntity& card);
/// Holds the members that lie outside the window and frees the others.
void CheckForAvailableInScrollLevel(PlayFieldContext& playField, const PlayFieldGroup& group, bool hidesViews);
/// The way that the board has still to go.
glm::vec2 GetScrollDelta(PlayFieldContext& playField);
/// The rules' decision; the views take it up.
void SetScrollTarget(PlayFieldContext& playField, glm::vec2 target);
}  // namespace Extensions

namespace Borders {
/// Cards that have left do not hold the window back; those that leave by themselves show their face first. An open wild
/// card counts until it has left: outside the window it could never play itself.
class SetupExcludeFromBordersSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetupExcludeFromBordersSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.isPlayfieldCard() || entity.hasCodeBreaker(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;
};

/// An empty board keeps its last borders.
class CalculatePlayfieldBordersSystems : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  explicit CalculatePlayfieldBordersSystems(Ref<PlayFieldContext> playField);
  void Initialize() override { CalculatePlayfieldBorders(); }

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override { CalculatePlayfieldBorders(); }

 private:
  void CalculatePlayfieldBorders();

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _counted;
};
}  // namespace Borders

namespace Scroll {
/// Decides whether the board scrolls or is a ladder. A scrolling board begins at its end nearer to the origin, and
/// stands one screen before that until it is dealt.
class InitScrollPlayfieldSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit InitScrollPlayfieldSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Scroll

}  // namespace Features::Playfield
