/*
 * Moves the view of a tall board in page steps and tracks how much is left to climb. Ladder cards
 * in view are marked active; when none is left, or an undo brings a ladder card back, a flag is
 * set that LadderProcessScrollMoveSystem turns into a scroll target. The new position makes
 * LadderPageLeftSystem recount the pages, and that count steers the marks and the page entities.
 * The systems meet only through components and flags of the context, so their running order
 * matters.
 */
#include "playfield/obstacles/LadderSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/Counters.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/obstacles/ScrollCoreSystems.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Ladder {

static constexpr float kPageHeight = Data::Constants::PlayfieldConstants::ScrollLadderPageSizeY;
static constexpr auto kActive = M::AllOf(M::ActiveLadderCard).NoneOf(M::PlayedCard, M::HiddenCard);

// ---- ladder cards

LadderInitializeSystem::LadderInitializeSystem(Ref<PlayFieldContext> playField)
    : _lowest(playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::LocksCards, M::PlayedCard))) {}

void LadderInitializeSystem::Initialize() {
  // A card that locks no other has nothing beneath it. LocksCards must be set before this runs, or
  // every unplayed card would get a ladder.
  for (auto& card : _lowest) card.isLadderCard(true);
}

ActiveLadderSystem::ActiveLadderSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _ladderCards(_playField->GetGroup(M::AllOf(M::LadderCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void ActiveLadderSystem::Initialize() {
  for (auto& card : _ladderCards) card.isActiveLadderCard(!Extensions::IsCardOutViewportWhenScroll(*_playField, card));
}

void ActiveLadderSystem::Execute() {
  // With one page left, marks are only taken away, so cards that come into view there get none.
  if (Extensions::Counted(*_playField, M::LeftPagesOnLadderScroll) > 1) return Initialize();
  // An undo may have come down from a page whose cards were marked.
  for (auto& card : _ladderCards) {
    if (Extensions::IsCardOutViewportWhenScroll(*_playField, card)) card.isActiveLadderCard(false);
  }
}

UpdateLadderCounterSystem::UpdateLadderCounterSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _active(_playField->GetGroup(kActive)) {}

void UpdateLadderCounterSystem::Execute() {
  if (_playField->leftLaddersOnCurrentPage().LeftLadders != _active.Count()) Initialize();
}

// ---- climbing

LadderRequestScrollMoveSystem::LadderRequestScrollMoveSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _active(_playField->GetGroup(kActive)) {}

LadderRequestScrollMoveOnUndoSystem::LadderRequestScrollMoveOnUndoSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _restored(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::LadderCard, M::ApplyUndoAction))) {}

void LadderRequestScrollMoveOnUndoSystem::Execute() {
  // After a climb the upper page has active cards, so LadderRequestScrollMoveSystem writes false.
  // This must run after it, or the request would be overwritten, and before the flag is processed.
  if (!_restored.IsEmpty() && _playField->isLadderLevel()) _playField->isScrollMoveRequest(true);
}

void LadderProcessScrollMoveSystem::Execute() {
  if (!_playField->isScrollMoveRequest() || _playField->isRequestFinish()) return;
  UpdateTarget();
  _playField->isScrollMoveRequest(false);
}

void LadderProcessScrollMoveSystem::UpdateTarget() {
  // With a page of 1190 and a target at 0, a lowest edge at 1000 is above the half page of 595 and
  // gives 1190, while one at 500 stays at 0. The way down stops at 0.
  float lowest = _playField->borderPlayfield().Value->MinPosY;
  glm::vec2 target = _playField->scrollPlayfieldEndPosition().Value;
  while (lowest > target.y + kPageHeight / 2) target.y += kPageHeight;
  while (lowest < target.y - kPageHeight / 2 && target.y > 0) target.y -= kPageHeight;
  // While no card is active, as on the last page, the request comes back on each run, so an
  // unchanged target must not set off a new scroll.
  if (target != _playField->scrollPlayfieldRecentPosition().Value) Extensions::SetScrollTarget(*_playField, target);
}

LadderSetUnplayableCardsSystem::LadderSetUnplayableCardsSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _lying(_playField->GetGroup(M::AllOf(M::CardPosition).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void LadderSetUnplayableCardsSystem::Check(bool hidesViews) {
  if (_playField->isLadderLevel()) Extensions::CheckForAvailableInScrollLevel(*_playField, _lying, hidesViews);
}

// ---- pages

LadderPageLeftSystem::LadderPageLeftSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ScrollPlayfieldRecentPosition).Added()}),
      _playField(playField),
      _unplayed(playField->GetGroup(M::AllOf(M::LadderCard, M::CardPosition).NoneOf(M::PlayedCard))) {}

bool LadderPageLeftSystem::HasLadderCardAround(float y) const {
  // This is less than half a page: a card 400 from the middle of its page is not found, although
  // the page is its own.
  constexpr float kReach = 350;
  for (auto& card : _unplayed) {
    if (std::abs(card.cardPosition().Position.y - y) <= kReach) return true;
  }
  return false;
}

void LadderPageLeftSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Seen from 0, heights of 400, 1190 and 2380 give 3 pages. With 1590 in place of 1190 the result
  // is 1, because the count stops at the first gap.
  float y = _playField->scrollPlayfieldRecentPosition().Value.y;
  int pages = _unplayed.IsEmpty() ? 0 : 1;  // an undo may bring back only a card that lies far from its page's middle
  while (HasLadderCardAround(y + float(pages) * kPageHeight)) ++pages;
  _playField->ReplaceLeftPagesOnLadderScroll(pages);
}

AddLadderPagesSystem::AddLadderPagesSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _pages(_playField->GetGroup(M::LadderPage)) {}

void AddLadderPagesSystem::Execute() {
  // Once there are page entities, later counts add none. A count of 0 creates nothing, so the next
  // run tries again.
  if (!_pages.IsEmpty()) return;
  for (int left = Extensions::Counted(*_playField, M::LeftPagesOnLadderScroll); left > 0; --left) {
    auto& page = _playField->CreateEntity();
    page.isLadderPage(true);
    page.isPresentVisuallyOnPlayfield(true);
  }
}

UpdateLadderPagesSystem::UpdateLadderPagesSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::LeftPagesOnLadderScroll).Added()}),
      _ahead(playField->GetGroup(M::AllOf(M::LadderPage).NoneOf(M::Collected))),
      _climbed(playField->GetGroup(M::AllOf(M::LadderPage, M::Collected))) {}

void UpdateLadderPagesSystem::Execute(EntitySpan<PlayFieldEntity> counts) {
  int left = counts[0].leftPagesOnLadderScroll().LeftPages;
  // At most one page changes per count. A climb past a gap can raise the count, say from 1 to 2;
  // with no page collected yet, nothing is taken back.
  if (left < _ahead.Count()) {
    _ahead.First()->isCollected(true);
  } else if (left > _ahead.Count() && !_climbed.IsEmpty()) {
    _climbed.First()->isCollected(false);
  }
}

}  // namespace Features::Playfield::Ladder
