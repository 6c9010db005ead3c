#include "playfield/presentation/order/LayoutSystems.h"

#include <glm/gtx/norm.hpp>

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Views {

Infrastructure::StackLayoutViewSystemBase::StackLayoutViewSystemBase(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::StackLayout).AddedOrRemoved(), M::AllOf(M::Timer).Removed()}),
      Group(playField->GetGroup(
          M::AllOf(M::StackLayout, M::CardView, M::VisibleCardView, M::CardCancellationTokenSource).NoneOf(M::Timer))) {
}
bool Infrastructure::StackLayoutViewSystemBase::Filter(PlayFieldEntity& card) {
  return card.hasStackCard() && card.hasCardView() && card.hasCardCancellationTokenSource() && !card.hasTimer();
}

void Infrastructure::StackLayoutViewSystemBase::ApplyPosition(PlayFieldEntity& card, glm::vec3 endPosition) {
  constexpr float kDuration = 0.25f, kTooLateToTurn = 0.125f, kSamePlace = 0.001f;
  if (card.hasTimelinePosition() && Timeline::GetTimelineRemainingTime(card.timelinePosition()) >= kTooLateToTurn) {
    card.timelinePosition().Keys->back().Value = endPosition;
    return;
  }
  auto& node = card.cardView().View->Owner();
  if (glm::distance2(node.WorldPosition(), endPosition) <= kSamePlace) return;
  Timeline::ApplyTimelinePosition(card, node, {{Timeline::FromHere}, {kDuration, endPosition, Engine::Ease::OutSine}},
                                  card.cardCancellationTokenSource().Value->Token());
}

StackLayoutViewSystem::StackLayoutViewSystem(Ref<PlayfieldCanvas> canvas, Ref<PlayFieldContext> playField)
    : StackLayoutViewSystemBase(playField), _canvas(std::move(canvas)), _playField(playField) {}
void StackLayoutViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : Group) cards.push_back(&card);
  std::ranges::sort(cards, {}, [](PlayFieldEntity* card) { return card->stackCard().Order; });
  constexpr float kOffset = Data::Constants::PlayfieldConstants::StackOffset;
  auto& stack = _canvas->StackTransform();
  float width = _playField->maxStackWidth().Value;
  int place = 0;
  for (auto* card : cards) {
    ApplyPosition(*card, stack.ToWorld(Extensions::GetCardPositionInStack(place++, stack, kOffset, width)));
  }

  constexpr float kRight = 110, kLeft = -90;  // of the area that takes touches, with one card
  width += kOffset * float(std::ranges::count_if(cards, [](auto* card) { return card->isCarrotCard(); }));
  float end = Extensions::GetCardPositionInStack(std::max(place - 1, 0), stack, kOffset, width).x;
  auto& area = _canvas->StackClickArea().Owner();
  area.SetSize({kRight - kLeft - end, area.Size().y});
  area.SetPosition({(kRight + kLeft + end) / 2, 0, 0});
}

TrayTurnedOffViewSystem::TrayTurnedOffViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::TrayCard, M::PlacedOnCurrentTrayPos).Added()}),
      _onTray(playField->GetGroup(M::AllOf(M::PlayedCard, M::PlacedOnCurrentTrayPos))) {}
void TrayTurnedOffViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : _onTray) card.isVisibleCardView(&card == &cards[0]);
}

}  // namespace Features::Playfield::Views
