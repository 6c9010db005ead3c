/*
 * Shows the piggy's savings at the end of a level. While the level loads, it opens the views and
 * loads the sounds and the burst, and only then marks the assets as loaded. At the end it answers
 * RequestPiggySequence: the played cards fly to their holders, and the piggy and the board run
 * alongside on their own delays. When those two are done the views are hidden and
 * PiggySequenceCompleted is set, for which PiggyAfterGameSystem waits.
 */
#include "playfield/hooks/piggy/PiggyAfterGameViewSystem.h"

#include <glm/trigonometric.hpp>

#include "assets/provider/BeginLoading.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/data/Cards.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/obstacles/RopeViews.h"

namespace Features::Playfield::Piggy::View {
namespace Keys = Features::Piggy::PiggyAssetKeys;

namespace AnimConfig {  // seconds
// Limits the flying cards and sizes the burst pool. The holders are picked on the assumption that
// there are this many.
constexpr int MaxCardsCount = 20;
// Each further card takes longer, so they land one by one: card 0 after 0.75 seconds, card 19
// after 0.75 + 19 * 0.07 = 2.08.
constexpr float CardAnimationBaseDuration = 0.75f, CardAnimationDurationIndexMultiplier = 0.07f;
constexpr float PiggyLoseDelay = 0.8f, PiggyJumpDelay = 0.95f;
constexpr float BoardShowDelay = 1.25f, CoinIncrementDelay = 0.4f, BoardHideDelay = 0.05f;
constexpr float CardHideDelay = 0.4f, CardHideDuration = 0.02f;
}  // namespace AnimConfig

// ---- as the level loads

Task<> PiggyAfterGameViewSystem::OnInitialize(CancellationToken token) {
  // Cleared first, so a load that stops halfway leaves it false and the level end skips the piggy.
  _use.Status->WereAssetsLoaded = false;
  // Without downloaded assets this level goes without the piggy; the request only starts the
  // preload.
  if (!_use.Downloads->AreAssetsReady()) co_return _use.Downloads->RequestStartPreloadAssets();
  co_await PlayPart(InitializeResources(token), token);
}

Task<> PiggyAfterGameViewSystem::InitializeResources(CancellationToken token) {
  Resources().Attach(_use.Sounds);
  // The loads of the four views begin before the first wait, so they can go on while the burst is
  // loading. The views themselves are opened one after another below.
  Common::BeginLoading<PiggyCoinTargetView>(Assets(), Keys::CoinTarget);
  Common::BeginLoading<PiggyLevelEndAnimationView>(Assets(), Keys::EndLevelView);
  Common::BeginLoading<PiggyLevelEndCardPositionsView>(Assets(), Keys::CardPositions);
  Common::BeginLoading<PiggyLevelEndBoardView>(Assets(), Keys::CreditBoard);
  auto burst = co_await Assets().LoadAsync<PiggyCardParticlesView>(Keys::CardFX, token);
  token.ThrowIfCancelled();
  // Room for one burst per flying card.
  _bursts = _use.Bursts->GetPoolReference(burst, AnimConfig::MaxCardsCount);
  Resources().Attach(_bursts);
  _coinTarget = co_await OpenView<PiggyCoinTargetView>(Keys::CoinTarget, _use.Canvas->Owner(), token);

  // The piggy, the holders and the board live on the background canvas, the coin target on the
  // playfield's own.
  Engine::Link<Engine::Node> background = _use.Background->BackgroundCanvasTransform();
  _piggy = co_await OpenView<PiggyLevelEndAnimationView>(Keys::EndLevelView, background, token);
  _cardPositions = co_await OpenView<PiggyLevelEndCardPositionsView>(Keys::CardPositions, background, token);
  _board = co_await OpenView<PiggyLevelEndBoardView>(Keys::CreditBoard, background, token);

  _cardTransitionSound = co_await LoadSound(Keys::CardTransitionSound, token);
  _cardsScatterSound = co_await LoadSound(Keys::CardsScatterSound, token);
  _cardFlewSound = co_await LoadSound(Keys::CardFlewSound, token);
  // Must stay last: StartPiggyLevelEndAnimation uses the views and sounds above without asking
  // whether they are there.
  _use.Status->WereAssetsLoaded = true;
}

Task<Ref<LevelSound>> PiggyAfterGameViewSystem::LoadSound(std::string key, CancellationToken token) {
  // The channel is named after the key, so different sounds don't share one.
  auto sound = std::make_shared<LevelSound>(_use.Sounds, _use.Audio, key, key + "Channel");
  co_await sound->Load(token);
  co_return sound;
}

// ---- at its end

void PiggyAfterGameViewSystem::Execute() {
  if (!_use.PlayField->isRequestPiggySequence()) return;
  // Taken back at once, or the next Execute would start the sequence again.
  _use.PlayField->isRequestPiggySequence(false);
  PlayAndReport().Forget();
}

Task<> PiggyAfterGameViewSystem::PlayAndReport() {
  auto token = DisposeCancellation();
  co_await PlayPart(StartPiggyLevelEndAnimation(token), token);
  // The views may not be there, hence the checks. The flag is set after they are hidden, since it
  // lets the level go on.
  if (_piggy) _piggy->Owner().SetActive(false);
  if (_board) _board->Owner().SetActive(false);
  _use.PlayField->isPiggySequenceCompleted(true);
}

Task<> PiggyAfterGameViewSystem::StartPiggyLevelEndAnimation(CancellationToken token) {
  // A lost level first plays the scatter sound and holds everything else back for 0.8 seconds.
  if (!Extensions::IsWon(*_use.PlayField)) {
    _cardsScatterSound->Play(token);
    co_await Delay(AnimConfig::PiggyLoseDelay, token);
  }
  StartCardAnimations(token);
  // The flying cards aren't awaited; the piggy and the board alone decide how long the sequence
  // lasts.
  co_await WhenAll(TaskList(AnimatePiggy(token), AnimateBoard(token)));
}

void PiggyAfterGameViewSystem::StartCardAnimations(const CancellationToken& token) {
  using M = PlayFieldMatcher;
  for (auto& rope : _use.PlayField->GetGroup(M::AllOf(M::RopeCardIds, M::RopeView).NoneOf(M::HiddenCard))) {
    rope.ropeView().View->FadeOut();
  }
  _cardTransitionSound->Play(token);

  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _use.PlayField->GetGroup(M::AllOf(M::PlayedCard, M::CardView).NoneOf(M::HiddenCard))) {
    cards.push_back(&card);
  }
  // The last card of the group becomes card 0, which has the shortest flight. With more than 20
  // cards, those earliest in the group don't fly.
  std::ranges::reverse(cards);
  int count = std::min(int(cards.size()), AnimConfig::MaxCardsCount);
  for (int i = 0; i < count; ++i) {
    auto& card = *cards[size_t(i)];
    card.isVisibleCardView(true);
    if (card.hasRopePinView()) card.ropePinView().View->FadeOut();
    // Centres the cards among the 20 holders: 6 cards start at (20 - 6) / 2 = 7 and take holders 7
    // to 12. An odd rest leaves the spare holder at the end, as 5 cards take 7 to 11.
    auto holder = _cardPositions->CardPositions.at(size_t((AnimConfig::MaxCardsCount - count) / 2 + i))->Position();
    float scale = card.hasBigCard() ? Data::Cards::BigCard::Scale : Data::Cards::ClassicCard::Scale;
    float duration =
        AnimConfig::CardAnimationBaseDuration + AnimConfig::CardAnimationDurationIndexMultiplier * float(i);
    // A card with a token source of its own stops when either that or the system is cancelled.
    auto own = card.hasCardCancellationTokenSource() ? card.cardCancellationTokenSource().Value->Token() : token;
    AnimateFlyingCard(card.cardView().View, holder, scale, duration, GetLinkedToken(own, token)).Forget();
  }
}

Task<> PiggyAfterGameViewSystem::AnimateFlyingCard(Engine::Link<Views::CardView> card, Engine::vec3 holder, float scale,
                                                   float duration, CancellationToken token) {
  auto& node = card->Owner();
  auto fly = [&](Engine::Tween tween) { return tween.By(Engine::Ease::InOutExpo).Await(token); };
  // All four tweens share one duration and ease, so the card arrives in place, size and angle
  // together. The z of the holder is no depth but an angle in degrees.
  co_await WhenAll(TaskList(fly(MoveWorldTo(node, Engine::Along::X, holder.x, duration)),
                            fly(MoveWorldTo(node, Engine::Along::Y, holder.y, duration)),
                            fly(ScaleTo(node, scale, duration)),
                            fly(Views::Extension::RotateInRadLikeInDravSpaceZ(
                                *card, card->VirtualRealAngle(), {0, 0, glm::radians(holder.z)}, duration))));
  _cardFlewSound->Play(token);
  // The burst gets the system's token instead of the card's, so cancelling the card doesn't cut
  // off its coins.
  SpawnParticles(card->Owner().WorldPosition(), DisposeCancellation()).Forget();
  co_await Delay(AnimConfig::CardHideDelay, token);
  co_await card->HideCardAsync(token, AnimConfig::CardHideDuration);
}

Task<> PiggyAfterGameViewSystem::SpawnParticles(Engine::vec3 position, CancellationToken token) {
  Engine::Link<PiggyCardParticlesView> burst = _bursts->Get(_use.Canvas->LocationViewTransform());
  burst->Owner().SetWorldPosition(position);
  burst->PlayStarsParticles();
  co_await burst->SpawnCoinParticlesToTarget(_coinTarget->ParticleTarget());
  token.ThrowIfCancelled();  // the pool has taken it back
  // Returned only after the coins have arrived, so the pool doesn't hand out a burst that is still
  // playing.
  _bursts->Return(burst);
}

Task<> PiggyAfterGameViewSystem::AnimatePiggy(CancellationToken token) {
  // The first card lands after 0.75 seconds, so the jump at 0.95 follows it by 0.2.
  co_await Delay(AnimConfig::PiggyJumpDelay, token);
  _coinTarget->PlayCoinTargetAnimation();
  co_await _piggy->PlayJumpAnimation(token);
}

Task<> PiggyAfterGameViewSystem::AnimateBoard(CancellationToken token) {
  auto& world = *_use.PlayField;
  // Without both balances there is nothing to count, and the sequence waits for the piggy alone.
  if (!world.hasPiggyInitialBalance() || !world.hasPiggyTargetBalance()) co_return;
  auto target = world.piggyTargetBalance().Value;
  // The board starts from the old balance before it is shown; the credits then count up to the
  // target, which was read before the first wait.
  _board->InitView(world.piggyInitialBalance().Value);
  co_await Delay(AnimConfig::BoardShowDelay, token);
  co_await _board->Show(token);
  co_await Delay(AnimConfig::CoinIncrementDelay, token);
  co_await _board->AnimateCreditsAccumulation(target, token);
  co_await Delay(AnimConfig::BoardHideDelay, token);
  co_await _board->Hide(token);
}

}  // namespace Features::Playfield::Piggy::View
