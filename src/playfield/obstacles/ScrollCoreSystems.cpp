/*
 * Measures the board against the window and publishes the result on the playfield context. A
 * change to a card updates its ExcludeFromBorders mark, a change of that mark rebuilds the box
 * around the cards that still count, and the scroll setup reads that box to choose direction,
 * ladder pages and first positions. The borders must therefore exist before
 * InitScrollPlayfieldSystem is initialized. The Extensions functions work on the positions it
 * sets.
 */
#include "playfield/obstacles/ScrollCoreSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

// ---- the window

static bool IsOutsideWindow(glm::vec2 window, const PlayFieldEntity& card) {
  auto away = card.cardPosition().Position - window;
  // A centre exactly on the edge is already outside: with a width of 2048, a distance of 1023 is
  // in view and 1024 is not.
  return std::abs(away.x) >= Extensions::VisibleSize.x / 2 || std::abs(away.y) >= Extensions::VisibleSize.y / 2;
}

bool Extensions::IsCardOutViewportWhenScroll(PlayFieldContext& playField, const PlayFieldEntity& card) {
  return IsOutsideWindow(playField.scrollPlayfieldRecentPosition().Value, card);
}

void Extensions::CheckForAvailableInScrollLevel(PlayFieldContext& playField, const PlayFieldGroup& group,
                                                bool hidesViews) {
  auto window = playField.scrollPlayfieldRecentPosition().Value;
  for (auto& entity : group) {
    bool isOut = IsOutsideWindow(window, entity);
    entity.isUnplayableCardByScroll(isOut);
    entity.isOutOfViewport(isOut);
    // Views are only switched off here; a card that comes back into the window is freed, but its
    // view is not switched on.
    if (isOut && hidesViews) entity.isVisibleCardView(false);
  }
}

glm::vec2 Extensions::GetScrollDelta(PlayFieldContext& playField) {
  return playField.scrollPlayfieldEndPosition().Value - playField.scrollPlayfieldPosition().Value;
}

// ScrollPlayfieldPosition is left alone, so GetScrollDelta gives the remaining way until that
// position reaches the new end.
void Extensions::SetScrollTarget(PlayFieldContext& playField, glm::vec2 target) {
  playField.ReplaceScrollPlayfieldRecentPosition(target);
  playField.ReplaceScrollPlayfieldEndPosition(target);
}

// ---- borders

Borders::SetupExcludeFromBordersSystem::SetupExcludeFromBordersSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::PlayedCard).AddedOrRemoved(), M::AllOf(M::HiddenCard).AddedOrRemoved(),
                      M::AllOf(M::Opened).AddedOrRemoved(), M::AllOf(M::CardFrontShowed).AddedOrRemoved()}) {}

void Borders::SetupExcludeFromBordersSystem::Execute(EntitySpan<PlayFieldEntity> entities) {
  for (auto& entity : entities) {
    bool isFaceSeen =
        entity.isOpened() && (entity.isCardFrontShowed() || entity.isAlwaysShowFront() || !entity.hasCardView());
    bool hasLeft = entity.hasPlayedCard() || entity.isHiddenCard();
    // A card that is sliced from under others may never count as open.
    bool showsFaceFirst =
        (entity.isWildCard() || entity.isHiddenCard()) && !entity.hasCodeBreaker() && !entity.isSlicedCardByPowerUp();
    // A played plain card is excluded at once, even if it is closed. A wild or hidden card without
    // a code breaker that was not sliced counts until it is open and its front is shown; without a
    // card view, being open is enough.
    entity.isExcludeFromBorders(hasLeft && (isFaceSeen || !showsFaceFirst));
  }
}

Borders::CalculatePlayfieldBordersSystems::CalculatePlayfieldBordersSystems(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ExcludeFromBorders).AddedOrRemoved()}),
      _playField(playField),
      _counted(playField->GetGroup(M::AllOf(M::CardCorners).NoneOf(M::ExcludeFromBorders))) {}

void Borders::CalculatePlayfieldBordersSystems::CalculatePlayfieldBorders() {
  // The existing data object is changed in place and EndBorderPosition is carried over, since the
  // box of the remaining cards can't tell where the far end was. If no card counts, the object is
  // put back as it was, or a default one is added the first time.
  auto borders = _playField->hasBorderPlayfield() ? _playField->borderPlayfield().Value
                                                  : std::make_shared<Data::Scroll::BorderPlayfieldData>();
  if (!_counted.IsEmpty()) {
    Data::Cards::CardCorners box;
    for (auto& entity : _counted) Data::Extensions::Include(box, entity.cardCorners().CardCorners->Corners);
    *borders = {box.MinPosX, box.MaxPosX, box.MinPosY, box.MaxPosY, borders->EndBorderPosition};
  }
  _playField->ReplaceBorderPlayfield(std::move(borders));
}

// ---- the start

void Scroll::InitScrollPlayfieldSystem::Initialize() {
  using Extensions::ScrollEdgeDistance;
  constexpr float kWidth = Extensions::VisibleSize.x;
  auto& world = *_playField;
  auto& borders = *world.borderPlayfield().Value;
  int direction = 0;
  float first = 0;
  // For borders from -1000 to 3000, left is -16 and right is 2016. The left end is nearer to the
  // origin, so direction is 1, first is -16, the far end is 3000 and the window starts at -16 -
  // 2048 = -2064.
  if (borders.MaxPosX - borders.MinPosX > kWidth) {
    float left = borders.MinPosX + ScrollEdgeDistance, right = borders.MaxPosX - ScrollEdgeDistance;
    direction = std::abs(left) < std::abs(right) ? 1 : -1;
    first = direction > 0 ? left : right;
    borders.EndBorderPosition.x = direction > 0 ? borders.MaxPosX : borders.MinPosX;
  } else if (borders.MinPosX < -kWidth / 2 || borders.MaxPosX > kWidth / 2) {
    // A board that fits but sticks out on one side is centred without scrolling: borders from 500
    // to 1500 put the window at 1000.
    first = (borders.MinPosX + borders.MaxPosX) / 2;
  }
  int lastPage = Data::Extensions::GetScrollLadderPageIndex(borders.MaxPosY);
  world.ReplaceScrollLadderMaxPageIndex(lastPage);
  world.ReplaceScrollDirection(direction);
  world.isLadderLevel(lastPage != 0);
  world.isScrollLevel(direction != 0);

  // With direction 0 the offset vanishes, and all three positions are the same from the start.
  glm::vec2 start(first - kWidth * float(direction), 0);
  world.ReplaceScrollPlayfieldPosition(start);
  world.ReplaceScrollPlayfieldRecentPosition(start);
  world.ReplaceScrollPlayfieldEndPosition(glm::vec2(first, 0));
}

}  // namespace Features::Playfield
