/*
 * Shows the streak meter and lets it catch up with the rules. While the rules' count is ahead of
 * the visual one, a pass runs through three phases for the shown streak, raises the visual count
 * by one and is started again if more streaks wait. All phases run on the meter's current token,
 * which an undo replaces; the undo then sets the visual counts straight to the rules' values. The
 * marks are worked out anew from the cards of the shown streak at each change, and a separate
 * system plays the sound of played cards.
 */
#include "playfield/boosters/presentation/StreakMeterSystems.h"

#include "base/WhenAll.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/LevelViews.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/views/animals/TreatViews.h"
#include "playfield/views/boosters/StreakMeterView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Streak {
using namespace Extensions;
using ::Ecs::Components::Playfield::Views::StreakMeterState;

// The reward systems ask this to time their animations. No state at all means that no pass is
// running, and counts as false.
bool IsAcquiringReward(PlayFieldContext& playField) {
  return playField.hasStreakMeterState() && playField.streakMeterState().Value == StreakMeterState::AcquiringReward;
}

/// The cards stand in the order in which they were played.
static std::vector<PlayFieldEntity*> CardsOfShownStreak(PlayFieldContext& playField) {
  std::vector<PlayFieldEntity*> cards;
  // Looked up by the visual count, so while the meter lags behind, these are the cards of the
  // streak it still shows and not of the one being played.
  for (auto& card : GetEntitiesWithStreakCard(playField, StreaksCountVisual(playField))) {
    if (card.hasCardSuitColor() && card.hasPlayedCard()) cards.push_back(&card);
  }
  // The stack index decides first and the order on that tray card second: (2, 0), (1, 3), (1, 1)
  // becomes (1, 1), (1, 3), (2, 0).
  std::ranges::sort(cards, {}, [](PlayFieldEntity* card) {
    return std::pair(card->playedCard().StackCardIndex, card->playedCard().OrderOnCurrentTrayCard);
  });
  return cards;
}

/// A card is marked once it has left the board.
static void UpdateStreakIndicator(PlayFieldContext& playField, const PlayfieldCanvas& canvas) {
  auto cards = CardsOfShownStreak(playField);
  // The remaining cards close up. If the second of three is still on the board, the third takes
  // mark 1 for now and moves to mark 2 once the second has left.
  std::erase_if(cards, [](PlayFieldEntity* card) { return card->isPresentVisuallyOnPlayfield(); });
  int needed = Data::Extensions::GetStreakNumberOfCards(GetStreakDataByStreaksCountVisual(playField));
  for (int i = 0; i < needed; ++i) {
    // Marks without a card are cleared, which also wipes those of an undone card. With 5 needed
    // and 3 cards, marks 0 to 2 get colours and 3 and 4 get NONE.
    canvas.StreakMeter().SetMark(
        i, i < std::ssize(cards) ? cards[size_t(i)]->cardSuitColor().Value : Data::Cards::CardSuitColorType::NONE);
  }
}

namespace Views {

void SetActiveStreakMeterViewSystem::Initialize() {
  _canvas->StreakMeter().Owner().SetActive(_playField->hasStreakProperties());
}

// ---- at once

ReactOnUndoStreakCompletedViewSystem::ReactOnUndoStreakCompletedViewSystem(Ref<PlayFieldContext> playField,
                                                                           Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).AddedOrRemoved()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}

// The token source has to be there before a pass or a star reward asks the meter for its current
// token.
void ReactOnUndoStreakCompletedViewSystem::Initialize() {
  _canvas->StreakMeter().ReplaceTokenSource(CancellationSource(), false);
  UpdatePreviousReward();
}
void ReactOnUndoStreakCompletedViewSystem::TearDown() { _canvas->StreakMeter().Cancel(); }

void ReactOnUndoStreakCompletedViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& world = *_playField;
  // This goes first: the running pass and the star rewards hold the old token, and must be stopped
  // before the values below are set, or they would go on changing them.
  _canvas->StreakMeter().ReplaceTokenSource(CancellationSource(), true);
  // A cancelled pass throws before it reaches its own removal of the state, so the state is
  // cleared here.
  if (world.hasStreakMeterState()) world.RemoveStreakMeterState();
  // The count may jump either way. With 3 completed, 1 shown and one undone, it goes from 1 to 2,
  // and no pass starts for the streak that was skipped. Card rewards waiting for that streak see
  // the higher count and go on.
  world.ReplaceStreaksCountVisual(StreaksCount(world));
  UpdatePreviousReward();
  if (!world.hasStreakStarPoints()) return;
  // The stars of a streak that still stands may have been on their way.
  world.ReplaceStreakStarPointsVisual(world.streakStarPoints().Value);
  // Both totals are copied and not added to, since the cancelled star rewards no longer add their
  // points.
  world.ReplaceStarPointsVisual(world.starPoints().Value);
}

void ReactOnUndoStreakCompletedViewSystem::UpdatePreviousReward() {
  auto* current = GetStreakDataByStreaksCountVisual(*_playField);
  auto* next = GetStreakDataByNextStreaksCountVisual(*_playField);
  // Both entries are needed to fill the two rewards; if either is missing, the meter is left as it
  // stands.
  if (!current || !next)
    return Logger().Information("There is no current or next streak property. Streaks won`t work.");
  auto& meter = _canvas->StreakMeter();
  meter.NextReward().SetIcon(*next);
  meter.NextReward().SetAsNext();
  meter.CurrentReward().SetAsCurrent(*current);
  meter.CurrentReward().SetIcon(*current);
  if (_playField->hasAnimatedBoneView() && _playField->animatedBoneView().View->IsFlyingBack())
    meter.CurrentReward().HideBone();
  meter.UpdateViewLayout(*current);
  meter.UpdateStreakCount(*current);
}

// The marks can change when a card is played or taken back, when its animation ends and when it
// leaves the board, so each of these is a trigger.
UpdateStreakMeterIndicatorOnPlayCardViewSystem::UpdateStreakMeterIndicatorOnPlayCardViewSystem(
    Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::PlayedCard).NoneOf(M::SlicedCardByPowerUp).AddedOrRemoved(),
                      M::AllOf(M::CardAnimationType).Removed(), M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
void UpdateStreakMeterIndicatorOnPlayCardViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (_playField->hasStreakProperties()) UpdateStreakIndicator(*_playField, *_canvas);
}

// ---- a completed streak

// It looks at the counts, not at the request: a streak that is completed together with a wild card raises none.
void ReactOnStreakCompletedViewSystem::Execute() {
  // A finished pass resets the token itself, but a cancelled one can't, so a cancelled token
  // counts as no pass.
  if (_pass && !_pass->IsCancelled()) return;
  if (StreaksCount(*_playField) <= StreaksCountVisual(*_playField)) return;
  // Taking the meter's own token ties the pass to the undo, which replaces that token's source.
  _pass = _canvas->StreakMeter().CurrentToken();
  UpdateNextReward(*_pass).Forget();
}

// Each state is set before its phase starts, so the rewards that wait for AcquiringReward set off
// together with the meter's own animation. One pass covers one streak: with 3 completed and 1
// shown, the first pass ends at 2 and Execute starts another. The token is a copy because _pass is
// reset while this still runs.
Task<> ReactOnStreakCompletedViewSystem::UpdateNextReward(CancellationToken token) {
  using Self = ReactOnStreakCompletedViewSystem;
  using enum StreakMeterState;
  for (auto [state, phase] : {std::pair(PendingStreakReward, &Self::PendingStreakRewardState),
                              std::pair(AcquiringReward, &Self::AcquiringRewardState),
                              std::pair(ChangingToNextStreakReward, &Self::ChangingToNextStreakRewardState)}) {
    _playField->ReplaceStreakMeterState(state);
    co_await (this->*phase)(token);
    // A phase may return normally although the token was cancelled meanwhile. Without this check
    // the next state would be set again after the undo has removed it.
    token.ThrowIfCancelled();
  }
  _playField->RemoveStreakMeterState();
  _pass.reset();
}

// Holds the meter back until the card played last in the streak has left the board. If no card of
// the streak is found, for instance after they were taken back, there is nothing to wait for.
Task<> ReactOnStreakCompletedViewSystem::PendingStreakRewardState(CancellationToken token) {
  auto cards = CardsOfShownStreak(*_playField);
  if (cards.empty()) co_return;
  EntityRef<PlayFieldEntity> last(cards.back());
  co_await WaitUntil([&last] { return !last->isPresentVisuallyOnPlayfield(); }, token);
}

Task<> ReactOnStreakCompletedViewSystem::AcquiringRewardState(CancellationToken token) {
  auto& meter = _canvas->StreakMeter();
  // Not awaited: the phase lasts as long as the reward's move, and the star reward waits for the
  // particles by itself.
  meter.PlayStarsParticleEffect(token).Forget();
  return meter.CurrentReward().MoveFromCurrentToNone(token);
}

Task<> ReactOnStreakCompletedViewSystem::ChangingToNextStreakRewardState(CancellationToken token) {
  auto& meter = _canvas->StreakMeter();
  // The count goes up first, because the lookups, the marks and the next reward's icon below all
  // read it.
  _playField->ReplaceStreaksCountVisual(StreaksCountVisual(*_playField) + 1);
  auto& current = *GetStreakDataByStreaksCountVisual(*_playField);
  // Cards already played towards the new streak get their marks at once.
  UpdateStreakIndicator(*_playField, *_canvas);
  meter.CurrentReward().SetAsNone();
  // The two reward views trade roles: the one that showed the next reward becomes the current one,
  // and the emptied one is filled with the reward after it. The icon must therefore be set after
  // the swap.
  meter.SwapRewards();
  meter.NextReward().SetIcon(*GetStreakDataByNextStreaksCountVisual(*_playField));
  return WhenAll(TaskList(meter.CurrentReward().MoveFromNextToCurrent(token),
                          meter.NextReward().MoveFromNoneToNext(token), meter.UpdateStreakCountAsync(current, token),
                          meter.UpdateViewLayoutAsync(current, token)));
}

// ---- the tone of a played card

PlayAudioOnPlayfieldCardTapSystem::PlayAudioOnPlayfieldCardTapSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField,
                                  {M::AllOf(M::PlayedCard).Added(), M::AllOf(M::RopesWaitingCard).Removed()}),
      _use(std::move(needs)) {}
Task<> PlayAudioOnPlayfieldCardTapSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _tap = co_await LoadLevelSound(_use, "PlayfieldCardTapAudioConfig", "PlayfieldCardTapChannel", token);
}
// A card held by ropes makes no sound when played; the removal of RopesWaitingCard triggers the
// system again and lets it through then. Undone cards and those with a sound of their own are left
// out.
bool PlayAudioOnPlayfieldCardTapSystem::Filter(PlayFieldEntity& card) {
  bool hasOwnSound = card.isWildDropCard() || card.isSlicedCardByPowerUp() || card.isPlayedByWindmillCard();
  return card.isPlayfieldCard() && card.hasPlayedCard() && !card.isApplyUndoAction() && !card.isRopesWaitingCard() &&
         !hasOwnSound;
}
void PlayAudioOnPlayfieldCardTapSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (!_use.PlayField->hasPlayedPlayfieldCardsInARow()) return;
  // The run counts from 1 and the clips from 0, so the fourth card in a row plays clip 3. Several
  // cards in one batch make a single sound.
  _tap->PlayClip(_use.PlayField->playedPlayfieldCardsInARow().Value - 1, DisposeCancellation());
}

}  // namespace Views
}  // namespace Features::Playfield::Streak
