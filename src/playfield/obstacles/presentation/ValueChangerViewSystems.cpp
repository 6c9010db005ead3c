#include "playfield/obstacles/presentation/ValueChangerViewSystems.h"

#include "common/random/WeightedPick.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/data/CardQueries.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::ValueChanger::Views {

ValueChangerSetViewSystem::ValueChangerSetViewSystem(Needs needs, Ref<IRandom> random)
    : ObstacleViewSystem(needs),
      _random(std::move(random)),
      _unseen(World().GetGroup(M::AllOf(M::CardView, M::ClassicCard, M::ValueChanger).NoneOf(M::ValueChangerView))) {}

Task<> ValueChangerSetViewSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<Playfield::Views::ValueChangerView>("ValueChangerView", token);
}

void ValueChangerSetViewSystem::Execute() {
  using namespace Data::Cards;
  for (auto& card : _unseen) {
    auto& cardView = *card.cardView().View;
    auto& view = cardView.AddOn(_template, Playfield::Views::CardView::Place::Front);
    view.Setup(cardView);
    view.SetupView(Data::Extensions::GetColorFromSuit(card.classicCard().CardSuit) == CardSuitColorType::RED,
                   card.valueChanger().ChangerType == CardChangerType::FACE_DEC, Common::NextFloat(*_random, -1, 1));
    card.AddValueChangerView(view);
  }
}

FadeOutValueChangerViewSystem::FadeOutValueChangerViewSystem(Ref<PlayFieldContext> playField,
                                                             Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::PlayedCard, M::ValueChangerView, M::PlayfieldCard, M::FadeOutValueChangerView)
                          .NoneOf(M::HiddenValueChangerView, M::PresentVisuallyOnPlayfield)
                          .Added()}),
      _canvas(std::move(canvas)) {}

bool FadeOutValueChangerViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasPlayedCard() && card.hasValueChangerView() && !card.isPlacedOnCurrentTrayPos() &&
         !card.isApplyUndoAction();
}

void FadeOutValueChangerViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) FadeOut(card).Forget();
}

Task<> FadeOutValueChangerViewSystem::FadeOut(EntityRef<PlayFieldEntity> card) {
  auto token = card->cardCancellationTokenSource().Value->Token();
  co_await card->valueChangerView().ValueChangerView->FadeOut(_canvas->PlayfieldTransform(), 0.3f, token);
  token.ThrowIfCancelled();
  card->isFadeOutValueChangerView(false);
  card->isHiddenValueChangerView(true);
}

FadeInValueChangerViewSystem::FadeInValueChangerViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ValueChangerView, M::PlayfieldCard, M::FadeInValueChangerView).Added()}) {}

void FadeInValueChangerViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) FadeIn(card).Forget();
}

Task<> FadeInValueChangerViewSystem::FadeIn(EntityRef<PlayFieldEntity> card) {
  co_await card->valueChangerView().ValueChangerView->FadeIn(0.5f, DisposeCancellation());
  card->isFadeInValueChangerView(false);
}

PlayAudioOnValueChangerSystem::PlayAudioOnValueChangerSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::RequiredChangeCardValues).Added()}),
      _free(World().GetGroup(M::AllOf(M::Opened, M::ClassicCard, M::ValueChanger).NoneOf(M::UnplayableCard))) {}

void PlayAudioOnValueChangerSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (!_free.IsEmpty()) _sound.PlayOver(DisposeCancellation());
}

}  // namespace Features::Playfield::ValueChanger::Views
