/*
 * Plays the end of a won level: its sounds, and the cashing in of the cards left in the stack.
 * Perform locks the input, starts the sound controller as a child, lets CashInStack walk the cards
 * in order, then sets the shown star points to the real ones. CashIn starts the effects of one
 * card without awaiting them, so they can overlap, and CashInStack alone sets the pace.
 * OnInitialize must have finished first, since the effects use the pools, sounds and the one star
 * emitter that it prepares.
 */
#include "playfield/finish/presentation/AfterGameSystem.h"

#include "common/animation/DravEase.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/Cards.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/data/StarLogicConfiguration.h"
#include "playfield/finish/presentation/InputLock.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/TournamentEnergyView.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "playfield/views/meters/StarMeterView.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/graphics/ParticleMoving.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Finish {
using glm::vec3;

static constexpr Common::AudioFadeConfig kMusicFade{0.5f, 0.5f}, kFadeBeforeFanfare{0, 0.2f};
static constexpr float kCardHeight = Data::Cards::ClassicCard::Size.y;

// ---- sounds of the win

PlayAudioOnWinLevelController::PlayAudioOnWinLevelController(Ref<Common::IAssetProvider> assets,
                                                             Ref<Common::AudioManager> audio)
    : _audio(audio),
      _fanfare(std::make_shared<LevelSound>(assets, audio, "WinsoundlastcardAudioConfig", "WinsoundlastcardChannel")),
      _music(std::make_shared<LevelSound>(assets, audio, "CheeringCrowdLoopAudioConfig", "CheeringCrowdLoopChannel",
                                          kMusicFade)) {}

Task<> PlayAudioOnWinLevelController::OnInitialize(Ref<PlayFieldContext> playField, CancellationToken token) {
  _playField = std::move(playField);
  Resources().Attach(_fanfare);
  co_await _fanfare->Load(token);
  co_await _music->Load(token);
}
// A card still marked AddNCard means no win sounds at all: neither fanfare nor music starts, and
// the playfield's music is left as it is.
Task<> PlayAudioOnWinLevelController::Running(CancellationToken) {
  for (auto& card : _playField->GetGroup(M::CardAnimationType)) {
    if (card.cardAnimationType().Value == Data::Cards::CardAnimationType::AddNCard) co_return;
  }
  _audio->FadeOutAndStopChannel("PlayFieldMusicChannel", kFadeBeforeFanfare, {}).Forget();
  _fanfare->Play(GetCancellationToken());
  co_await Delay(0.5, GetCancellationToken(), Clock::Unscaled);  // the music rises under its last chord
  _music->Play(GetCancellationToken());
}
Task<> PlayAudioOnWinLevelController::OnStop(bool) {
  _music->FadeOut();
  return {};
}

// ---- the stack

AfterGamePlayfieldSystem::AfterGamePlayfieldSystem(Needs needs)
    : _use(std::move(needs)),
      _fadeSound(
          std::make_shared<LevelSound>(_use.Assets, _use.Audio, "StackCardFadeAudioConfig", "StackCardFadeChannel")),
      _rewardSound(std::make_shared<LevelSound>(_use.Assets, _use.Audio, "ToyAchieveAudioConfig", "ToyAchieveChannel")),
      _cashed(_use.PlayField->GetGroup(
          M::AllOf(M::StackCard, M::CardView, M::CreditRewardPlayfield).NoneOf(M::PlayedCard))) {}

Task<> AfterGamePlayfieldSystem::OnInitialize(CancellationToken token) {
  constexpr int kCreditsTexts = 10;
  Resources().Attach(_use.Assets);
  auto credits = co_await _use.Assets->LoadAsync<Views::CreditsTextView>("CreditsText", token);
  _credits = _use.CreditsPool->GetPoolReference(credits, kCreditsTexts);
  Resources().Attach(_credits);
  // Outside a tournament's level _energy stays null, and CashIn tests it before it shows points.
  if (_use.TournamentLevel->IsTournamentLevel) {
    auto energy = co_await _use.Assets->LoadAsync<Views::TournamentEnergyView>("EnergyItem", token);
    _energy = _use.EnergyPool->GetPoolReference(energy, 0);
    Resources().Attach(_energy);
  }
  auto stars = co_await _use.Assets->LoadAsync<Common::ParticleMoving>("StarsEndLevelParticlesEffect", token);
  // One emitter serves all cards: EmitStars moves it to the card being cashed in, and CashInStack
  // switches it on and has it hidden again.
  _stars = stars.MakeUnder(_use.Canvas->Owner());
  Resources().AttachGameObject(_stars->Owner());
  co_await _fadeSound->Load(token);
  co_await _rewardSound->Load(token);
}

// The lock lives until the coroutine ends, so touches stay blocked through the last second's wait
// too. With an empty stack just the sounds, the star points and that wait remain.
Task<> AfterGamePlayfieldSystem::Perform(Common::WinAnimationPlayfieldStartEvent, CancellationToken token) {
  InputLock lock(*_use.Locker);
  Children().InitAndRun(_use.WinSounds, _use.PlayField, token).Forget();
  if (!_cashed.IsEmpty()) co_await CashInStack(token);
  // CashIn has only added to the shown value, and only with a star configuration present. Setting
  // it to starPoints here makes both agree in either case.
  _use.PlayField->ReplaceStarPointsVisual(_use.PlayField->starPoints().Value);
  co_await Delay(1, token);
}

// Splits a total of 2, 3 or 4 seconds evenly over the cards, so the waits never add up to more
// than 4 seconds. With 3 cards each wait is 2/3 s, with 4 it is 0.75 s, with 16 it is 0.25 s. The
// guard keeps a count of 0 from dividing by zero.
float AfterGamePlayfieldSystem::CardDelayForOneCard(int count) {
  if (count < 1) return 0;
  return (count <= 3 ? 2.f : count <= 7 ? 3.f : 4.f) / float(count);
}

Task<> AfterGamePlayfieldSystem::CashInStack(CancellationToken token) {
  std::vector<CardRef> cards;
  for (auto& card : _cashed) cards.emplace_back(card);
  std::ranges::sort(cards, {}, [](auto& card) { return card->stackCard().Order; });
  int count = int(cards.size());
  int visible = _use.PlayField->hasMaxVisibleStackCards() ? _use.PlayField->maxVisibleStackCards().Value : count;
  _stars->Owner().SetActive(true);
  for (int i = 0; i < count; ++i) {
    CashIn(*cards[size_t(i)], token);
    // True once the cards left, this one included, all fit into view. With 5 cards and 3 visible,
    // i = 0 and 1 wait for the next card to move up, and i = 2 to 4 wait 3/5 = 0.6 s. The second
    // test covers a limit below 1: the last card has no next one, and cards[i + 1] would read past
    // the end.
    if (count - i <= visible || i + 1 == count) {
      co_await Delay(CardDelayForOneCard(count), token);
    } else {
      // Those behind it move up, and hidden ones into view.
      cards[size_t(i)]->isStackLayout(false);
      auto& next = cards[size_t(i) + 1];
      co_await DelayFrames(2, token);  // by then they have begun to move
      // A disabled entity ends the wait before its timelines are asked for, so a card that goes
      // away here cannot hold up the rest.
      co_await WaitUntil([&next] { return !next->IsEnabled() || !Timeline::HasAnyTimeline(*next); }, token);
    }
  }
  HideStarsWhenDone(token).Forget();
}

void AfterGamePlayfieldSystem::CashIn(PlayFieldEntity& card, CancellationToken token) {
  // Read before FlyAway begins to move the view, so stars, credits and points are all placed from
  // where the card lay.
  vec3 place = card.cardView().View->Owner().WorldPosition();
  int reward = card.creditRewardPlayfield().Value, multiplier = card.creditsRewardMultiplierPlayfield().Value;
  if (_use.PlayField->hasStarLogicConfiguration()) {
    // An extra card counts twice: with ScoreForCardLeft at 100 it adds 200 to the shown points.
    float points =
        float(_use.PlayField->starLogicConfiguration().Value->ScoreForCardLeft) * (card.isExtraCard() ? 2 : 1);
    _use.PlayField->ReplaceStarPointsVisual(_use.PlayField->starPointsVisual().Value + points);
  }
  EmitStars(place + vec3(0, kCardHeight, 0), token).Forget();
  FlyAway(card);
  CountCredits(reward * multiplier, token).Forget();
  int order = card.hasDepthOrder() ? card.depthOrder().Value : 0;
  ShowCredits(place, order, reward, multiplier, token).Forget();
  if (_energy && card.hasTournamentReward()) {
    ShowTournamentPoints(place, order, card.tournamentReward().Points, token).Forget();
  }
  PlaySounds(token).Forget();
}

Task<> AfterGamePlayfieldSystem::EmitStars(vec3 place, CancellationToken token) {
  _stars->Owner().SetWorldPosition(place);
  _stars->SetTarget(_use.Canvas->StarMeter().ParticleTarget());
  _stars->Emit(token).Forget();
  co_await Delay(0.1, token);
  _stars->Emit(token).Forget();
  co_await Delay(0.2, token);
  co_await _stars->Emit(token);
}
Task<> AfterGamePlayfieldSystem::HideStarsWhenDone(CancellationToken token) {
  co_await _stars->WaitUntilFinished(token);
  _stars->Owner().SetActive(false);
}

void AfterGamePlayfieldSystem::FlyAway(PlayFieldEntity& card) {
  constexpr float kFadeDelay = 0.65f, kFadeDuration = 0.4f, kRise = 200, kRiseDuration = 0.6f;
  auto& view = *card.cardView().View;
  // The rise takes 0.6 s and the fade begins at 0.65 s, so the card stops first and then fades,
  // until 1.05 s.
  FadeTo(view.CanvasGroup(), 0, kFadeDuration).After(kFadeDelay);
  MoveTo(view.Owner(), view.Owner().Position() + vec3(0, kRise, 0), kRiseDuration)
      .By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_OUT);
}

Task<> AfterGamePlayfieldSystem::CountCredits(int credits, CancellationToken token) {
  // As long as kDelay in ShowCredits and the pause before the reward sound in PlaySounds; change
  // the three together. A reward of 50 with multiplier 2 arrives here as 100.
  co_await Delay(0.3, token);
  _use.Meters->AddAmount(Common::RewardSkuId::Credits, credits, {});
}
Task<> AfterGamePlayfieldSystem::ShowCredits(vec3 place, int order, int reward, int multiplier,
                                             CancellationToken token) {
  constexpr int kAboveCards = 10000;
  constexpr float kDuration = 0.5f, kDelay = 0.3f, kRise = 120;
  auto& text = _credits->Get(_use.Canvas->PlayfieldTransform());
  text.Owner().SetWorldPosition(place + vec3(0, 1.3f * kCardHeight, 0));
  // Sorts the text 10000 above its card: order 12 gives 10012. CashIn passes 0 for a card without
  // a depth order.
  text.SetSorting(0, order + kAboveCards);
  Engine::Link<Views::CreditsTextView> held(text);
  co_await text.AnimateScore(float(reward), float(multiplier), kDuration, {0, kRise, 0}, kDelay, token);
  _credits->Return(held);
}

Task<> AfterGamePlayfieldSystem::ShowTournamentPoints(vec3 place, int order, int points, CancellationToken token) {
  constexpr float kRise = 200;
  co_await Delay(0.2, token);
  Engine::Link<Views::TournamentEnergyView> view(_energy->Get(_use.Canvas->Owner()));
  view->Show(points, place + vec3(0, kRise, 0), order);
  co_await Delay(1, token);
  _energy->Return(view);
}

Task<> AfterGamePlayfieldSystem::PlaySounds(CancellationToken token) {
  _fadeSound->Play(token);
  co_await Delay(0.3, token, Clock::Scaled, FramePoint::End);
  _rewardSound->Play(token);
}

}  // namespace Features::Playfield::Finish
