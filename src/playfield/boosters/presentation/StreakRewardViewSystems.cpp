/*
 * Plays the rewards of completed streaks in step with the meter. Stars and cards are requested by
 * the rules as soon as a streak is completed, so their coroutines wait until the meter shows that
 * streak and hands its reward out; credits react to the change of the meter's state instead. Each
 * kind has its own way to deal with an undo: stars stop with the meter's token, cards with a token
 * source kept on the reward, and credits settle the difference between what was earned and what
 * was shown.
 */
#include "playfield/boosters/presentation/StreakRewardViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "engine/motion/Tween.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/boosters/presentation/StreakMeterSystems.h"
#include "playfield/card-generator/ExtraStackCards.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/graphics/ScreenComponents.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Streak {
using Engine::Ease;
using glm::vec3;

/// Ends when the meter hands the streak's reward out, or when an undo has made it pass over that.
static Task<> WaitForMeter(PlayFieldContext& playField, int streak, CancellationToken token) {
  // For streak 2 the wait goes on while 1 is shown or while 2 is shown but still pending; it ends
  // when 2 is being handed out, or at once if 3 is shown. This isn't a coroutine, so the number is
  // copied into the condition, which outlives the call.
  auto isDue = [&playField, streak] {
    int shown = Extensions::StreaksCountVisual(playField);
    return shown > streak || (shown == streak && IsAcquiringReward(playField));
  };
  return WaitUntil(isDue, std::move(token));
}

// ---- stars

StarPointsStreakRewardViewSystem::StarPointsStreakRewardViewSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestStarPointsStreakReward).Added()}),
      _use(std::move(needs)) {}
Task<> StarPointsStreakRewardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _swoosh = co_await LoadLevelSound(_use, "StarMeterSwooshAudioConfig", "StarMeterSwooshChannel", token);
  _bling = co_await LoadLevelSound(_use, "StarMeterBlingAudioConfig", "StarMeterBlingChannel", token);
}
void StarPointsStreakRewardViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  int points = _use.PlayField->requestStarPointsStreakReward().Value;
  // The request is taken off at once, so the next streak can raise a new one.
  _use.PlayField->RemoveRequestStarPointsStreakReward();
  // The meter's token is fetched now, so an undo cancels this reward; the meter's undo system then
  // sets the visual totals itself.
  ProcessAddingVisualStarPoints(points, _use.Canvas->StreakMeter().CurrentToken()).Forget();
}

Task<> StarPointsStreakRewardViewSystem::ProcessAddingVisualStarPoints(int points, CancellationToken token) {
  constexpr float kInitAudioDelay = 1;
  auto& world = *_use.PlayField;
  // Streaks count from 0 in the visual count: with 3 completed, the newest is shown while that
  // count is 2. The number is fixed before the wait, so streaks completed later don't shift it.
  co_await WaitForMeter(world, Extensions::StreaksCount(world) - 1, token);
  co_await Delay(kInitAudioDelay, token);
  _swoosh->Play(token);
  // These are the particles the meter started in its AcquiringReward phase.
  co_await _use.Canvas->StreakMeter().StarsParticleEffect().WaitUntilFinished(token);
  _bling->Play(token);
  // The points are added to the visual totals and not copied from the rules, which may already
  // hold those of later streaks. With 10 and 20 earned, the first landing shows 10 and the second
  // 30.
  world.ReplaceStreakStarPointsVisual(world.streakStarPointsVisual().Value + points);
  world.ReplaceStarPointsVisual(world.starPointsVisual().Value + float(points));
}

namespace Views {
using Common::RewardSkuId;

// ---- credits

ReactOnCreditsRewardViewSystem::ReactOnCreditsRewardViewSystem(Needs needs)
    : ReactiveEcsSystemController(needs.Level.PlayField,
                                  {M::AllOf(M::StreakMeterState).Added(), M::AllOf(M::UsingUndo).Added()}),
      _use(std::move(needs)),
      _costs(_use.LevelCosts->CurrentValue()) {}

Task<> ReactOnCreditsRewardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Level.Assets);
  auto prefab = co_await _use.Level.Assets->LoadAsync<CreditsTextView>("CreditsText", token);
  _texts = _use.Pool->GetPoolReference(prefab, 1);
  Resources().Attach(_texts);
  _coins = co_await LoadLevelSound(_use.Level, "StreakMeterWinCoinsAudioConfig", "StreakMeterWinCoinsChannel", token);
}

// Compares the credits earned in total with those already shown and pays only the difference, so
// repeated triggers can't pay twice. In an undo the whole difference goes to the meter without
// animation, with its sign: 50 earned and 80 shown gives -30. Otherwise it pays only while the
// meter hands out a reward.
void ReactOnCreditsRewardViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& world = *_use.Level.PlayField;
  int unshown = Extensions::StreakCreditsReward(world) - _shown;
  if (unshown == 0) return;
  if (world.isUsingUndo()) {  // the meter won't get to these
    _shown += unshown;
    return _use.Meters->AddAmount(RewardSkuId::Credits, unshown, {});
  }
  if (!IsAcquiringReward(world)) return;
  // The share of the shown streak alone. If it is worth 100 and 150 are unshown because another
  // streak is done too, 100 are paid now and 50 stay for later; if only 60 are unshown, it pays
  // 60.
  int due = Extensions::GetStreakMultiplierByStreakCount(world, Extensions::StreaksCountVisual(world)) *
            GetStreakTreasureReward(*_costs, Extensions::GetStreakDataByStreaksCountVisual(world)->StreakType);
  int credits = std::min(due, unshown);
  if (credits <= 0) return;
  // Counted before the animations start, so a trigger that comes while the coins fly sees them as
  // paid.
  _shown += credits;
  PlaySound().Forget();
  PlayCoinsParticleAnimation(credits).Forget();
  ScoreAnimPlay(credits).Forget();
}

Task<> ReactOnCreditsRewardViewSystem::PlaySound() {
  co_await Delay(0.5, DisposeCancellation(), Clock::Scaled, FramePoint::End);
  // Runs on the system's cancellation and not the meter's, since an undo doesn't stop coins that
  // are already counted as shown.
  _coins->Play(DisposeCancellation());
}

Task<> ReactOnCreditsRewardViewSystem::PlayCoinsParticleAnimation(int credits) {
  auto targets =
      _use.Particles ? _use.Particles->GetParticleTarget(RewardSkuId::Credits) : std::vector<Engine::Node*>();
  // Without a particle provider or a target the coins have nowhere to fly, but the amount must
  // still reach the meter because it is already counted in _shown.
  if (targets.empty()) co_return _use.Meters->AddAmount(RewardSkuId::Credits, credits, {.Deceleration = 0});
  auto& meter = _use.Level.Canvas->StreakMeter();
  Engine::Link<Common::MeterParticles> coins(meter.CoinsMeterParticles());
  coins->Owner().SetPosition(meter.CardHolder().Position());
  coins->Owner().SetActive(true);
  auto landed = coins->SpawnParticlesToTarget(*targets.front());
  // The meter is told right away and gets the landing to wait for, so its number changes along
  // with the arriving coins.
  _use.Meters->AddAmount(RewardSkuId::Credits, credits, {.Wait = landed, .PlayAudio = true});
  co_await coins->WaitUntilFinished();
  coins->Owner().SetActive(false);
}

// Lets the paid amount rise as text below the meter. The text is borrowed from the pool and goes
// back after its animation.
Task<> ReactOnCreditsRewardViewSystem::ScoreAnimPlay(int credits) {
  constexpr vec3 kBelowMeter(0, -200, 0), kRise(0, 120, 0);  // the meter stands at the screen's upper edge
  auto& meter = _use.Level.Canvas->StreakMeter();
  Engine::Link<CreditsTextView> text(_texts->Get(meter.CreditsTextHolder()));
  text->Owner().SetWorldPosition(meter.CardHolder().WorldPosition() + kBelowMeter);
  text->SetSorting(Common::SortingLayers::PlayfieldOverlay(), 0);
  // Cancelled only with the system: then all texts go back together.
  co_await text->AnimateScore(float(credits), 1, 1.5f, kRise, 0.5f, DisposeCancellation());
  _texts->Return(text);
}

// ---- cards

static constexpr float kRewardRise = 0.5f, kRewardFall = 0.5f;

ProcessStreakCardRewardViewSystem::ProcessStreakCardRewardViewSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::StreakCardReward).Added()}), _use(std::move(needs)) {}
Task<> ProcessStreakCardRewardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _won = co_await LoadLevelSound(_use, "StreakMeterWinCardAudioConfig", "StreakMeterWinCardChannel", token);
  _impact =
      co_await LoadLevelSound(_use, "StreakMeterWinCardImpactAudioConfig", "StreakMeterWinCardImpactChannel", token);
}

void ProcessStreakCardRewardViewSystem::Execute(EntitySpan<PlayFieldEntity> rewards) {
  for (auto& reward : rewards) {
    // A reward that is set again stops the cards still flying for its earlier value before new
    // flights begin.
    if (reward.hasStreakCardCancellationTokenSource()) reward.streakCardCancellationTokenSource().Value->Cancel();
    CancellationSource source;
    // Kept on the reward, so that a later run or the teardown can cancel these flights.
    reward.ReplaceStreakCardCancellationTokenSource(source);
    auto [streak, count] = reward.streakCardReward();
    int index = 0;
    for (auto* card : Extensions::TryGetExtraStackCards(*_use.PlayField, reward, count, Extensions::ExtraCards::All)) {
      PlayAnimOnSpawnedCard(card, streak, index++, source.Token()).Forget();
    }
  }
  // One sound for the whole batch; it doesn't wait for the meter as the cards do.
  _won->Play(DisposeCancellation());
}

// Waits for the meter, shows the card at the meter's holder, then scales, moves and turns it into
// the stack at the same time. The card's animation stays open until all three are done. The entity
// is held by an EntityRef because the coroutine outlives the Execute that started it.
Task<> ProcessStreakCardRewardViewSystem::PlayAnimOnSpawnedCard(EntityRef<PlayFieldEntity> card, int streak, int index,
                                                                CancellationToken reward) {
  constexpr float kSpawnDelay = 0.5f, kHold = 0.5f, kBetweenCards = 0.25f, kFlash = 0.45f;
  // Either side can stop the flight: the reward's source or the card's own animation token.
  auto token = GetLinkedToken(reward, BeginCardAnimation(*card, Data::Cards::CardAnimationType::StreakToStack));
  if (card->hasUndoMove()) card->RemoveUndoMove();  // it was still on its way back
  co_await WaitForMeter(*_use.PlayField, streak, token);
  co_await Delay(kSpawnDelay, token);

  card->isVisibleCardView(true);
  auto& flash = card->cardView().View->Flash();
  flash.SetToFadedIn();
  // The fade hangs on the flash's own life and not on the flight's token, so a cancelled flight
  // doesn't leave the card lit up.
  flash.DoFadeOut(kFlash, flash.Destroyed()).Forget();
  // Cards set off one after the other: index 0 at 0.5, 1 at 0.75, 2 at 1.0. Each flies for
  // kRewardRise + kRewardFall = 1, so they land at 1.5, 1.75 and 2.0.
  float start = kHold + kBetweenCards * float(index);
  // The parent comes first, because the scale and the offset set in the steps below are relative
  // to it.
  SetParentToStackCard(*card, *_use.Canvas);
  co_await WhenAll(TaskList(DoScale(*card, token), DoMove(*card, index, start, token), DoRotate(*card, start, token)));
  // Keeps a cancelled flight from sounding the impact and from ending the card's animation as if
  // it had landed.
  token.ThrowIfCancelled();
  _impact->PlayOver(DisposeCancellation());
  EndCardAnimation(*card);
}

// Swells from 0.39 by 0.36 to about 0.55 by 0.50 and then to full size, in 0.5 each. It doesn't
// wait for the card's start, so a card of index 2 or more has its full size before it leaves the
// meter.
Task<> ProcessStreakCardRewardViewSystem::DoScale(PlayFieldEntity& card, const CancellationToken& token) {
  constexpr float kStep = 0.5f;
  constexpr vec3 kSmall(0.39f, 0.36f, 1), kSwollen(1.4f, 1.4f, 1);
  auto& node = card.cardView().View->Owner();
  node.SetScale(kSmall);
  return WhenAll(TaskList(ScaleTo(node, kSmall * kSwollen, kStep).By(Common::DravEase::SmootherstepInOut).Await(token),
                          ScaleTo(node, 1, kStep).By(Common::DravEase::SmootherstepInOut).After(kStep).Await(token)));
}

Task<> ProcessStreakCardRewardViewSystem::DoMove(PlayFieldEntity& card, int index, float start,
                                                 CancellationToken token) {
  auto& world = *_use.PlayField;
  auto& node = card.cardView().View->Owner();
  vec3 holder = _use.Canvas->StreakMeter().CardHolder().WorldPosition();
  vec3 target = Extensions::GetStackCardPositionRelativeToStack(card, world, _use.Canvas->StackTransform());
  node.SetWorldPosition(holder);
  // The world position must be set first, as this offset is added to the local one that results.
  // Cards lie 20 apart: -1, 19 and 39 for the first three.
  node.SetPosition(node.Position() + vec3(20 * index - 1, 7, 0));
  // Holds the card at the meter until its start, lifts it through the point halfway to the stack,
  // 200 towards negative Z, and lowers it to its place.
  Timeline::ApplyTimelinePosition(card, node,
                                  {{Timeline::FromHere},
                                   {.Time = start, .Value = node.WorldPosition(), .Delay = true},
                                   {start + kRewardRise, (target + holder) / 2.f + vec3(0, 0, -200), Ease::Linear},
                                   {start + kRewardRise + kRewardFall, target, Ease::OutSine}},
                                  token);
  // Key 2 is the halfway point, after the starting key and the hold. From there the card counts as
  // laid out in the stack, half a flight before it lands; another key in front would shift this
  // moment.
  co_await Timeline::WaitForTimelineKeyIndexEnd(world, card, M::TimelinePosition, 2, token);
  card.isStackLayout(true);
  co_await Timeline::WaitForTimelineEnd(world, card, token);
}

Task<> ProcessStreakCardRewardViewSystem::DoRotate(PlayFieldEntity& card, float start, const CancellationToken& token) {
  using namespace Playfield::Views::Extension;
  constexpr float kPi = std::numbers::pi_v<float>;
  bool isFaceUp = card.isAlwaysShowFront();
  // A face-down card ends turned by half a circle about Y, a face-up one at zero. Both start 18
  // degrees askew about Z.
  vec3 end(0, isFaceUp ? 0 : -kPi, 0), from = end + vec3(0, 0, -kPi / 10);
  // The midpoint is pushed off the straight way so the card tips in flight: face up, it is (0, -1,
  // 0.093) instead of (0, 0, -0.157).
  vec3 middle = (from + end) / 2.f + (isFaceUp ? vec3(0, -1, 0.25f) : vec3(0.5f, -0.5f, 0.5f));
  auto& view = *card.cardView().View;
  SetAngle(view, from);
  // The two turns use the same start, rise and fall as DoMove, so the card passes the middle angle
  // at the top of its path.
  return WhenAll(TaskList(
      RotateInRadLikeInDravSpaceXYZ(view, from, middle, kRewardRise).By(Ease::InSine).After(start).Await(token),
      RotateInRadLikeInDravSpaceXYZ(view, middle, end, kRewardFall)
          .By(Ease::OutSine)
          .After(start + kRewardRise)
          .Await(token)));
}

// The flights' tokens come from the rewards and the cards and not from a system's own
// cancellation, so they are stopped here when the level is torn down.
void CancelStreakCardCancellationTokenSourceSystem::TearDown() {
  for (auto& reward : _rewards) reward.streakCardCancellationTokenSource().Value->Cancel();
}

}  // namespace Views
}  // namespace Features::Playfield::Streak
