#include "playfield/boosters/presentation/AddNCardViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/card-generator/ExtraStackCards.h"
#include "playfield/core/EntitiesWithId.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::AddCards::View {
using namespace Views::Extension;
using Data::Cards::CardAnimationType;
using Engine::Ease;
using glm::vec3;

// ---- the mark

Task<CounterImages> CounterImages::Load(Ref<Common::IAssetProvider> assets, CancellationToken token) {
  CounterImages loaded;
  for (int count = 1; count <= 9; ++count) {
    auto key = "Playfied_AddCardsNumber[obstacle_pluscard_plus" + std::to_string(count) + "]";
    auto image = co_await assets->LoadAsync<Engine::Sprite>(key, token);
    loaded._images.push_back(image);
  }
  co_return loaded;
}
Engine::Sprite CounterImages::Of(int count) const {
  return count < 1 ? Engine::Sprite() : _images[std::min(size_t(count), _images.size()) - 1];
}

InitializeAddNCardViewSystem::InitializeAddNCardViewSystem(Ref<PlayFieldContext> playField,
                                                           Ref<Common::IAssetProvider> assets)
    : _assets(std::move(assets)),
      _unmarked(playField->GetGroup(M::AllOf(M::AddNCard, M::CardView).NoneOf(M::AddNCardView))) {}
Task<> InitializeAddNCardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  _mark = co_await _assets->LoadAsync<Views::AddNCardView>("AddNCardView", token);
  _counters = co_await CounterImages::Load(_assets, token);
}
void InitializeAddNCardViewSystem::Execute() {
  for (auto& card : _unmarked) {
    auto& view = *card.cardView().View;
    auto& mark = view.AddOn(_mark, Views::CardView::Place::Front);
    mark.SetPlusCardImage(_counters.Of(card.addNCard().CountExtraCards));
    view.SetInteractive(false);
    card.AddAddNCardView(mark);
  }
}

// ---- the queue

TriggerAddNCardAnimationViewSystem::TriggerAddNCardAnimationViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _played(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::AddNCard, M::HiddenCard, M::PresentVisuallyOnPlayfield)
                                       .NoneOf(M::AddNCardQueueElementView, M::AddNCardAnimationProcess))) {}
void TriggerAddNCardAnimationViewSystem::Execute() {
  if (_played.IsEmpty() || _playField->isPowerUpAnimationProcess()) return;
  for (auto& card : _played) {
    if (!IsStillCovered(card)) card.isAddNCardQueueElementView(_playField->isAutoplayedCardAnimationRequired());
  }
}
bool TriggerAddNCardAnimationViewSystem::IsStillCovered(const PlayFieldEntity& card) const {
  if (!card.hasLockedByCards()) return false;
  for (auto* above : Extensions::GetEntitiesWithId(*_playField, card.lockedByCards().EntitiesCreationIndex)) {
    auto* partner =
        above->hasConnectedCardId() ? GetEntityWithId(*_playField, above->connectedCardId().Value) : nullptr;
    if (above->isPresentVisuallyOnPlayfield() || (partner && partner->isPresentVisuallyOnPlayfield())) return true;
  }
  return false;
}

// ---- the sequence

static constexpr float kHurriedSpeed = 2, kHurriedBump = 0.08f;

ProcessAddNCardViewSystem::ProcessAddNCardViewSystem(BoosterViewNeeds needs)
    : _use(std::move(needs)),
      _queue(_use.PlayField->GetGroup(
          M::AllOf(M::AddNCardQueueElementView, M::CardFrontShowed, M::AddNCardView).NoneOf(M::CardAnimationType))) {}

Task<> ProcessAddNCardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  Listen(_use.Canvas->AddNCardSpeedUpArea().SpeedUp, &ProcessAddNCardViewSystem::OnSpeedUp);
  _moveCenter = co_await LoadLevelSound(_use, "AddNCardMoveCenterAudioConfig", "AddNCardMoveCenterChannel", token);
  _plusCard = co_await LoadLevelSound(_use, "AddNCardPlusCardAudioConfig", "PlusCardAudioChannelName", token);
  _moveAway = co_await LoadLevelSound(_use, "PopupCloseAudioConfig", "AddNCardMoveAwayChannel", token);
  _counters = co_await CounterImages::Load(_use.Assets, token);
}

void ProcessAddNCardViewSystem::Execute() {
  if (!_isAnimationPlay && !_queue.IsEmpty()) PlayAnim(_queue.First()).Forget();
}

Task<> ProcessAddNCardViewSystem::PlayAnim(EntityRef<PlayFieldEntity> card) {
  constexpr float kEndDelay = 0.3f;
  auto level = DisposeCancellation();
  _isAnimationPlay = true;
  _cardCount = card->addNCard().CountExtraCards;
  _use.Canvas->AddNCardSpeedUpArea().Owner().SetActive(true);
  card->isAddNCardQueueElementView(false);
  card->isPresentVisuallyOnPlayfield(false);
  card->isAddNCardAnimationProcess(true);
  card->addNCardView().View->StopAnimation();
  auto token = BeginCardAnimation(*card, CardAnimationType::AddNCard);
  co_await PlayPart(HandOut(*card, token), level);
  if (token.IsCancelled()) co_return;  // the level has ended: no undo is possible meanwhile
  Finish(*card);
  co_await Delay(kEndDelay, level);
  _isAnimationPlay = false;
}

Task<> ProcessAddNCardViewSystem::HandOut(PlayFieldEntity& card, CancellationToken token) {
  if (_use.PlayField->isPowerUpAnimationProcess()) {
    co_await WaitUntil([this] { return !_use.PlayField->isPowerUpAnimationProcess(); }, token);
  }
  SetParentToStackCard(card, *_use.Canvas);
  _moveCenter->Play(DisposeCancellation());
  co_await MoveToCenter(*card.cardView().View, token);
  for (int index = _cardCount - 1; index >= 0; --index) co_await Bump(card, index, token);
  _moveAway->Play(DisposeCancellation());
  co_await MoveAway(*card.cardView().View, token);
}

Task<> ProcessAddNCardViewSystem::MoveToCenter(Views::CardView& view, CancellationToken token) {
  constexpr float kHalf = 0.25f;
  auto& node = view.Owner();
  vec3 center(0, 0, _use.Canvas->PlayfieldTransform().WorldPosition().z - 500);
  vec3 middle = (node.WorldPosition() + center) / 2.f + vec3(0, 0, -200);
  vec3 angle = view.VirtualRealAngle(), tilted = angle / 2.f + vec3(0, -1, 0.25f);
  co_await WhenAll(TaskList(Pooled(MoveWorldTo(node, middle, kHalf).By(Ease::InSine), token),
                            Pooled(RotateInRadLikeInDravSpaceXYZ(view, angle, tilted, kHalf).By(Ease::Linear), token)));
  co_await WhenAll(
      TaskList(Pooled(MoveWorldTo(node, center, kHalf).By(Ease::OutSine), token),
               Pooled(RotateInRadLikeInDravSpaceXYZ(view, tilted, vec3(0), kHalf).By(Ease::Linear), token)));
}

Task<> ProcessAddNCardViewSystem::Bump(PlayFieldEntity& card, int index, CancellationToken token) {
  auto& node = card.cardView().View->Owner();
  vec3 center = node.WorldPosition(), out = center + vec3(0, 0, _isSpeedUp ? 0 : -300);
  co_await Pooled(MoveWorldTo(node, out, BumpDuration() / 2).By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_IN),
                  token);
  _plusCard->PlayClip(_cardCount - index - 1, DisposeCancellation());
  if (auto* added = Extensions::TryGetExtraStackCard(*_use.PlayField, card, index, Extensions::ExtraCards::All)) {
    added->ReplaceRequestPlayAddNCardExtraCardAnimation(index, center);
  } else {
    Logger().Error("Not found Extra stack card with counter " + std::to_string(index) + " and attachedEntity " +
                   std::to_string(card.CreationIndex()));
  }
  card.addNCardView().View->SetPlusCardImage(_counters.Of(index));
  co_await Pooled(MoveWorldTo(node, center, BumpDuration() / 2).By(Ease::Linear), token);
}

Task<> ProcessAddNCardViewSystem::MoveAway(Views::CardView& view, CancellationToken token) {
  constexpr float kDuration = 0.5f;
  auto& node = view.Owner();
  return WhenAll(TaskList(
      Pooled(MoveWorldTo(node, node.WorldPosition() + vec3(0, 0, 1500), kDuration).By(Ease::Linear), token),
      Pooled(FadeTo(view.CanvasGroup(), 0, kDuration).By(Ease::Linear), token),
      Pooled(TurnTo(node, vec3(0, 0, _isSpeedUp ? 0 : -180), kDuration, Engine::Turning::Full).By(Ease::OutSine),
             token)));
}

/// The card waits above the screen, for an undo to bring it back from there.
void ProcessAddNCardViewSystem::Finish(PlayFieldEntity& card) {
  constexpr vec3 kUndoOffset(0, 1000, -500);
  _tweens.clear();
  _isSpeedUp = false;
  _use.Canvas->AddNCardSpeedUpArea().Owner().SetActive(false);
  card.isAddNCardAnimationProcess(false);
  EndCardAnimation(card);
  card.isVisibleCardView(false);
  auto& view = *card.cardView().View;
  view.CanvasGroup().SetAlpha(1);
  view.Owner().SetWorldPosition(_use.Canvas->PlayfieldTransform().WorldPosition() +
                                vec3(card.cardPosition().Position, 0) + kUndoOffset);
  view.Owner().SetEuler(vec3(0));
  card.addNCardView().View->SetPlusCardImage(_counters.Of(_cardCount));
}

void ProcessAddNCardViewSystem::OnSpeedUp() {
  _isSpeedUp = true;
  for (auto& tween : _tweens) tween.SetSpeed(kHurriedSpeed);
}

float ProcessAddNCardViewSystem::BumpDuration() const {
  if (_isSpeedUp) return kHurriedBump;
  if (_cardCount <= 3) return 0.4f;
  auto count = float(_cardCount);
  return std::max((1 + std::min((count - 3) / 6, 1.f)) * 1.2f / count, kHurriedBump);
}

Task<> ProcessAddNCardViewSystem::Pooled(const Engine::Tween& tween, const CancellationToken& token) {
  tween.SetSpeed(_isSpeedUp ? kHurriedSpeed : _cardCount <= 3 ? 1 : (BumpDuration() - 1) / 0.92f + 2);
  _tweens.push_back(tween);
  return tween.Await(token);
}

// ---- its cards

MoveExtraCardFromPlayFieldToStackViewSystem::MoveExtraCardFromPlayFieldToStackViewSystem(
    Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::ExtraStackCard, M::RequestPlayAddNCardExtraCardAnimation).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
bool MoveExtraCardFromPlayFieldToStackViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasRequestPlayAddNCardExtraCardAnimation() && card.hasCardView() && !card.hasPlayedCard();
}
void MoveExtraCardFromPlayFieldToStackViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) Fly(card).Forget();
}

Task<> MoveExtraCardFromPlayFieldToStackViewSystem::Fly(EntityRef<PlayFieldEntity> card) {
  constexpr float kDuration = 1, kLeftAlone = 0.9f, kPi = std::numbers::pi_v<float>;
  auto token = BeginCardAnimation(*card, CardAnimationType::PlayfieldToStack);
  card->isVisibleCardView(true);
  card->isStackLayout(true);
  card->ReplaceTimer(kLeftAlone, kLeftAlone);  // by the stack's layout
  SetParentToStackCard(*card, *_canvas);
  auto& view = *card->cardView().View;
  vec3 stack = _canvas->StackTransform().WorldPosition(), spun(0, -kPi, -2 * kPi);
  view.Owner().SetWorldPosition({0, 0, stack.z});
  SetAngle(view, spun);
  Timeline::ApplyTimelinePosition(*card, view.Owner(),
                                  {{Timeline::FromHere},
                                   {kDuration / 2, {-90, 420, stack.z - 200}, Ease::OutSine},
                                   {kDuration, stack, Ease::InSine}},
                                  token);
  co_await WhenAll(
      TaskList(Timeline::WaitForTimelineEnd(*_playField, *card, token),
               RotateInRadLikeInDravSpaceXYZ(view, spun, {0, -kPi, 0}, kDuration).By(Ease::OutSine).Await(token)));
  token.ThrowIfCancelled();
  EndCardAnimation(*card);
  card->RemoveRequestPlayAddNCardExtraCardAnimation();
}

}  // namespace Features::Playfield::Cards::AddCards::View
