/*
 * Moves the window of a sideways scrolling board as its cards leave or come back. Card changes
 * only raise ScrollMoveRequest; the processing system later turns that flag into one new target,
 * worked out from the current borders. The playability pass then compares the cards with the
 * target, not with the place the views have reached. On a board that doesn't scroll, no target is
 * set and no card is held or freed here.
 */
#include "playfield/obstacles/ScrollingSystems.h"

#include <glm/geometric.hpp>

#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/obstacles/ScrollCoreSystems.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Scrolling {

void View::ScrollingSetupCardUnfoldSystem::Initialize() {
  if (_playField->isScrollLevel()) _playField->SetUnfoldCardType(Data::Cards::UnfoldCardType::Scrolling);
}

ScrollingRequestScrollMoveAfterPlayCardSystem::ScrollingRequestScrollMoveAfterPlayCardSystem(
    Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ExcludeFromBorders).AddedOrRemoved(),
                                              M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField) {}

void ScrollingRequestScrollMoveAfterPlayCardSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (_playField->isScrollLevel()) _playField->isScrollMoveRequest(true);
}

void ScrollingProcessScrollMoveSystem::Execute() {
  auto& world = *_playField;
  // The flag stays up while this returns early, so the move is made later, and several requests
  // raised meanwhile become one move.
  if (!world.isScrollMoveRequest() || world.isRequestFinish() || world.isPowerUpAnimationProcess()) return;
  UpdateTarget();
  world.isScrollMoveRequest(false);
}

void ScrollingProcessScrollMoveSystem::UpdateTarget() {
  constexpr float kNearEdge = Extensions::ScrollEdgeDistance;
  constexpr float kFarEdge = kNearEdge - Data::Scroll::ScrollPlayfieldData::ScrollEndBorderSizeX;
  auto& world = *_playField;
  if (!world.isScrollLevel()) return;
  auto& borders = *world.borderPlayfield().Value;
  // The far end counts even after its cards have gone.
  borders.MinPosX = std::min(borders.MinPosX, borders.EndBorderPosition.x);
  borders.MaxPosX = std::max(borders.MaxPosX, borders.EndBorderPosition.x);

  bool goesRight = world.scrollDirection().Value > 0;
  // True once the rest of the board fits between the near edge and the far edge of the window.
  bool isEndInView = borders.MaxPosX - borders.MinPosX <= kNearEdge + kFarEdge;
  glm::vec2 end = world.scrollPlayfieldEndPosition().Value, target = end;
  if (isEndInView) {
    // While the end is in view the window doesn't step back: going right with end.x at 1500, a
    // computed place of 1400 leaves the target at 1500.
    target.x = goesRight ? std::max(end.x, borders.MaxPosX - kFarEdge) : std::min(end.x, borders.MinPosX + kFarEdge);
  } else {
    // Going right with MinPosX at 500, the target is 500 + 984 = 1484, which puts the nearest card
    // edge just inside the window.
    target.x = goesRight ? borders.MinPosX + kNearEdge : borders.MaxPosX - kNearEdge;
  }
  world.isScrollEnded(isEndInView);

  // A move that is undone before the board has followed it leads to where the board stands, and still is a new target.
  auto isThere = [target](glm::vec2 place) { return glm::distance(place, target) <= 0.1f; };
  if (isThere(world.scrollPlayfieldPosition().Value) && isThere(world.scrollPlayfieldRecentPosition().Value) &&
      isThere(end))
    return;
  Extensions::SetScrollTarget(world, target);
}

ScrollingSetUnplayableCardsSystem::ScrollingSetUnplayableCardsSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _lying(_playField->GetGroup(M::AllOf(M::CardPosition).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void ScrollingSetUnplayableCardsSystem::Execute() {
  // Views stay switched on, so cards beyond the rules' window can still be seen while the board
  // slides.
  if (_playField->isScrollLevel()) Extensions::CheckForAvailableInScrollLevel(*_playField, _lying, false);
}

}  // namespace Features::Playfield::Scrolling
