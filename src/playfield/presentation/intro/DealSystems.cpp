#include "playfield/presentation/intro/DealSystems.h"

#include <glm/geometric.hpp>

#include "base/Random.h"
#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "common/scene/DravSpace.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/LevelViews.h"
#include "framework/systems/EcsNames.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace DravEase = Common::DravEase;
using Common::SpaceExtension::LocalPositionLikeInDravSpace;
using Data::PlayFieldUnfoldState;
using Data::Cards::CardAnimationType;
using Engine::Ease;
using Engine::vec2;
using Engine::vec3;
using Views::CardView;
using Views::Extension::RotateInRadLikeInDravSpaceXYZ;

static constexpr vec2 kVisibleSize(2048, 1536);  // of the board

namespace {
/// Steps that are shorter than a frame: what a wait takes too long, the next ones make up for.
class Beat {
 public:
  Task<> Wait(double step, CancellationToken token) {
    _next += step;
    return Delay(_next - FrameLoop::Main().Now(), std::move(token));
  }

 private:
  double _next = FrameLoop::Main().Now();
};
}  // namespace

// ---- without animation

void Extensions::PutCardToPlayfieldAndUpdateEntity(PlayFieldEntity& card, float x, float y, float z) {
  auto& view = *card.cardView().View;
  Views::Extension::SetAngle(view, {x, y, z});
  view.Owner().SetPosition(vec3(card.cardPosition().Position, 0));
}
static void Put(PlayFieldEntity& card, bool isFaceUp) {
  Extensions::PutCardToPlayfieldAndUpdateEntity(card, 0, isFaceUp ? 0 : -kPi, card.cardRotation().Angle);
  card.isCardFrontShowed(isFaceUp);
}
void Extensions::DealCardToPlayfieldWithoutAnimation(PlayFieldEntity& card) { Put(card, card.isAlwaysShowFront()); }
void Extensions::DealAndUnfoldCardToPlayfieldWithoutAnimation(PlayFieldEntity& card) {
  Put(card, card.isAlwaysShowFront() || card.isOpened());
}
void Extensions::DealCardsOutOfView(PlayFieldContext& playField) {
  constexpr auto kHidden =
      M::AllOf(M::CardView, M::PlayfieldCard).NoneOf(M::VisibleCardView, M::Cheese, M::WildDropCard);
  for (auto& card : playField.GetGroup(kHidden)) {
    card.isVisibleCardView(card.isOutOfViewport());
    if (card.isVisibleCardView()) DealAndUnfoldCardToPlayfieldWithoutAnimation(card);
  }
}

namespace Unfold {

SoundingStepSystem::SoundingStepSystem(Ref<PlayFieldContext> playField, std::vector<PlayFieldUnfoldState> steps,
                                       Ref<LevelSound> sound)
    : UnfoldStepSystem(std::move(playField), std::move(steps)), _sound(std::move(sound)) {}
Task<> SoundingStepSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_sound);
  return _sound->Load(token);
}

// ---- the board

DealPlayfieldCardViewSystem::DealPlayfieldCardViewSystem(DealNeeds needs)
    : SoundingStepSystem(
          needs.PlayField, {PlayFieldUnfoldState::DealPlayfield},
          std::make_shared<LevelSound>(needs.Assets, needs.Audio, "UnfoldIntroAudioConfig", "UnfoldIntroChannel")),
      _use(std::move(needs)),
      _visible(_use.PlayField->GetGroup(
          M::AllOf(M::CardView, M::VisibleCardView, M::PlayfieldCard).NoneOf(M::DealOutsideCard))),
      _flying(_use.PlayField->GetGroup(M::AllOf(M::CardView, M::VisibleCardView, M::PlayfieldCard, M::CardAnimationType)
                                           .NoneOf(M::DealOutsideCard))) {}

Task<> DealPlayfieldCardViewSystem::Perform(CancellationToken token) {
  if (_visible.IsEmpty()) {
    DealHiddenCards().Forget();
    return {};
  }
  constexpr float kBeforeFirstWhip = 0.3f;
  auto dealing = DealVisibleCards(token);
  PlayField->isRequirePlayUnfoldCardWhipAudio(true);
  PlayField->requirePlayUnfoldCardWhipAudioEntity()->ReplaceTimer(kBeforeFirstWhip, kBeforeFirstWhip);
  PlaySound();
  DealHiddenCards().Forget();
  return dealing;
}

Task<> DealPlayfieldCardViewSystem::DealVisibleCards(CancellationToken token) {
  constexpr float kBaseDuration = 1.5f;
  float step = (_use.Level->DealDuration ? _use.Level->DealDuration : kBaseDuration) / float(_visible.Count());
  std::vector<EntityRef<PlayFieldEntity>> cards;
  for (auto& card : _visible) cards.emplace_back(card);
  Beat beat;
  for (auto& card : cards) {
    token.ThrowIfCancelled();
    if (card->IsEnabled()) FlyCard(*card).Forget();
    co_await beat.Wait(step, token);
  }
  PlayField->isRequirePlayUnfoldCardWhipAudio(false);
}

Task<> DealPlayfieldCardViewSystem::FlyCard(PlayFieldEntity& card) {
  constexpr float kDuration = 1, kFirstLeg = 0.4f, kSecondLeg = kDuration - kFirstLeg;
  auto token = DisposeCancellation();
  EntityRef<PlayFieldEntity> held(card);
  held->ReplaceCardAnimationType(CardAnimationType::DealToPlayfield);
  auto cardToken = held->cardCancellationTokenSource().Value->Token();
  auto& view = *held->cardView().View;

  // The card comes from the middle of the upper edge, close to the eye.
  vec3 start(0, kVisibleSize.y / 2, 800), end(held->cardPosition().Position, 0);
  bool isFaceUp = held->isAlwaysShowFront();
  float direction = Views::Extension::GetAngle2D(end, start);
  vec3 startAngle(isFaceUp ? -kPi / 4 : kPi / 4, isFaceUp ? -kPi / 2 : -1.5f * kPi, (direction - 1.5f * kPi) * 1.75f);
  if (end.x > 0) startAngle.y += kPi;
  vec3 endAngle(0, isFaceUp ? 0 : -kPi, held->cardRotation().Angle);
  if (held->isMouse() || held->isSquirrel()) startAngle.x = startAngle.y = endAngle.y = 0;

  auto& node = view.Owner();
  vec3 middle = (start + end) / 2.f, middleAngle = (startAngle + endAngle) / 2.f;
  node.SetPosition(LocalPositionLikeInDravSpace(start));
  Views::Extension::SetAngle(view, startAngle);
  co_await WhenAll(
      TaskList(MoveTo(node, LocalPositionLikeInDravSpace(middle), kFirstLeg).By(Ease::Linear).Await(token),
               MoveTo(node, LocalPositionLikeInDravSpace(end), kSecondLeg)
                   .By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT)
                   .After(kFirstLeg)
                   .Await(token),
               RotateInRadLikeInDravSpaceXYZ(view, startAngle, middleAngle, kFirstLeg).By(Ease::Linear).Await(token),
               RotateInRadLikeInDravSpaceXYZ(view, middleAngle, endAngle, kSecondLeg)
                   .By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT)
                   .After(kFirstLeg)
                   .Await(token)));
  cardToken.ThrowIfCancelled();
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

Task<> DealPlayfieldCardViewSystem::DealHiddenCards() {
  auto token = DisposeCancellation();
  co_await WaitUntil([this] { return _flying.IsEmpty(); }, token);
  Extensions::DealCardsOutOfView(*PlayField);
}

// ---- the stack

DealStackCardViewSystem::DealStackCardViewSystem(DealNeeds needs, Ref<Views::PlayfieldCanvas> canvas)
    : SoundingStepSystem(
          needs.PlayField, {PlayFieldUnfoldState::DealStack, PlayFieldUnfoldState::DealPlus5},
          std::make_shared<LevelSound>(needs.Assets, needs.Audio, "UnfoldStackAudioConfig", "UnfoldStackChannel")),
      _use(std::move(needs)),
      _canvas(std::move(canvas)),
      _dealt(_use.PlayField->GetGroup(
          M::AllOf(M::CardView, M::VisibleCardView, M::StackCard, M::RequireCardUnfoldAnimation)
              .NoneOf(M::CarrotCard))) {}

Task<> DealStackCardViewSystem::Perform(CancellationToken token) {
  if (_dealt.IsEmpty()) return {};
  if (!PlayField->isUnfoldStackIntroAudioPlayed()) PlayIntroSound().Forget();
  return DealCards(token);
}

Task<> DealStackCardViewSystem::PlayIntroSound() {
  constexpr float kDelay = 0.4f;
  co_await Delay(kDelay, DisposeCancellation(), Clock::Scaled, FramePoint::End);
  PlaySound();
  PlayField->isUnfoldStackIntroAudioPlayed(true);
}

Task<> DealStackCardViewSystem::DealCards(CancellationToken token) {
  std::vector<EntityRef<PlayFieldEntity>> cards;
  for (auto& card : _dealt) cards.emplace_back(card);

  int visible = PlayField->maxVisibleStackCards().Value;
  float duration = 1, timeout = _use.Level->DealStackDuration ? _use.Level->DealStackDuration : float(visible) * 2 / 60;
  float step = timeout / float(cards.size());
  if (PlayField->playFieldUnfold().CurrentUnfoldState == PlayFieldUnfoldState::DealPlus5) {
    duration = 0.45f;
    step = 0.045f;
  }
  Beat beat;
  for (int place = int(cards.size()) - 1; place >= 0; --place) {
    token.ThrowIfCancelled();
    auto& card = cards[size_t(place)];
    if (card->IsEnabled()) FlyCard(*card, place, duration).Forget();
    if (place < visible) co_await beat.Wait(step, token);
  }
  co_await Delay(duration, token);
}

Task<> DealStackCardViewSystem::FlyCard(PlayFieldEntity& card, int place, float duration) {
  auto token = DisposeCancellation();
  auto& view = *card.cardView().View;
  auto& node = view.Owner();
  vec3 target = Extensions::GetCardPositionInStack(place, _canvas->StackTransform(),
                                                   Data::Constants::PlayfieldConstants::StackOffset,
                                                   PlayField->maxStackWidth().Value);
  vec3 start(0, -(kVisibleSize.y + view.CardFrontImage().Owner().Size().y) / 2, 400);
  node.SetPosition(start);
  vec3 startAngle(kPi, -kPi, Views::Extension::GetAngle2D(target, start) - kPi);
  Views::Extension::SetAngle(view, startAngle);
  return WhenAll(TaskList(MoveTo(node, target, duration).By(DravEase::INTERPOLATION_SMOOTHERSTEP_IN_OUT).Await(token),
                          RotateInRadLikeInDravSpaceXYZ(view, startAngle, {0, -kPi, 0}, duration)
                              .By(DravEase::INTERPOLATION_SMOOTHERSTEP_IN_OUT)
                              .Await(token)));
}

// ---- turning over

TurnOverPlayfieldCardViewSystem::TurnOverPlayfieldCardViewSystem(DealNeeds needs, Ref<IRandom> random)
    : SoundingStepSystem(needs.PlayField, {PlayFieldUnfoldState::TurnOverPlayField},
                         std::make_shared<LevelSound>(needs.Assets, needs.Audio, "UnfoldCardTurnAudioConfig",
                                                      "UnfoldCardTurnChannel")),
      _use(std::move(needs)),
      _random(std::move(random)),
      _cards(_use.PlayField->GetGroup(M::AllOf(M::CardView, M::VisibleCardView, M::PlayfieldCard).NoneOf(M::Cheese))) {}

std::vector<PlayFieldEntity*> TurnOverPlayfieldCardViewSystem::CardsInOrder() {
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _cards) {
    if (card.isOpened() && !card.isCardFrontShowed()) cards.push_back(&card);
  }
  // Equally far ones in the order of the deal.
  auto sortBy = [&](float sign) {
    std::ranges::sort(cards, {}, [&](PlayFieldEntity* card) {
      return std::pair(sign * glm::distance(_use.Level->UnfoldCenter, card->cardPosition().Position),
                       card->CreationIndex());
    });
  };
  switch (_use.Level->UnfoldType) {
    case Data::UnfoldType::DEFAULT: break;
    case Data::UnfoldType::DISTANCE_IN: sortBy(-1); break;
    case Data::UnfoldType::DISTANCE_OUT: sortBy(1); break;
    case Data::UnfoldType::RANDOM:
      for (size_t left = cards.size(); left > 1; --left) {
        std::swap(cards[left - 1], cards[size_t(_random->Next(0, int(left)))]);
      }
      break;
    default: throw ArgumentOutOfRange("UnfoldType", ToText(_use.Level->UnfoldType));
  }
  return cards;
}

Task<> TurnOverPlayfieldCardViewSystem::Perform(CancellationToken token) {
  constexpr float kBaseDuration = 0.5f, kTurn = 0.5f;
  for (auto& card : _cards) card.isRequireCardUnfoldAnimation(false);
  auto cards = CardsInOrder();
  float step = (_use.Level->UnfoldDuration ? _use.Level->UnfoldDuration : kBaseDuration) / float(cards.size());
  float delay = 0, end = 0;
  for (auto* card : cards) {
    PlayTurnSound(delay).Forget();
    TurnCard(*card, delay).Forget();
    RequestFront(*card, delay).Forget();
    end = delay + kTurn;
    card->ReplaceTimer(end, end);
    delay += step;
  }
  co_await Delay(end, token);
}

Task<> TurnOverPlayfieldCardViewSystem::TurnCard(PlayFieldEntity& card, float delay) {
  constexpr float kDuration = 0.5f;
  EntityRef<PlayFieldEntity> held(card);
  held->ReplaceCardAnimationType(CardAnimationType::ShowFront);
  co_await held->cardView().View->ShowFrontAsync(DisposeCancellation(), kDuration, delay);
  if (!held->IsEnabled()) co_return;
  held->isCardFrontShowed(true);
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}
Task<> TurnOverPlayfieldCardViewSystem::RequestFront(PlayFieldEntity& card, float delay) {
  EntityRef<PlayFieldEntity> held(card);
  co_await Delay(delay, DisposeCancellation());
  if (held->IsEnabled()) held->isRequestShowCardFront(true);
}

Task<> TurnOverPlayfieldCardViewSystem::PlayTurnSound(float delay) {
  constexpr float kBetweenSounds = 0.09f, kAfterTurnBegins = 0.2f;
  if (PlayField->hasUnfoldCardType() && PlayField->unfoldCardType().Value != Data::Cards::UnfoldCardType::Default) {
    co_return;
  }
  auto token = DisposeCancellation();
  co_await Delay(delay, token, Clock::Scaled, FramePoint::End);
  double now = FrameLoop::Main().Now();
  if (now - _unfoldCardLastSoundTime <= kBetweenSounds) co_return;
  _unfoldCardLastSoundTime = now;
  co_await Delay(kAfterTurnBegins, token, Clock::Scaled, FramePoint::End);
  PlaySound();
}

}  // namespace Unfold
}  // namespace Features::Playfield
