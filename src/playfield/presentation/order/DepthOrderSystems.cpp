#include "playfield/presentation/order/DepthOrderSystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/LevelViews.h"
#include "engine/graphics/SpriteRenderer.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/animals/MouseViews.h"
#include "playfield/views/animals/SquirrelViews.h"
#include "playfield/views/obstacles/BombView.h"
#include "playfield/views/obstacles/CodeBreakerView.h"
#include "playfield/views/obstacles/ValueChangerView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Data::Cards::CardAnimationType;
using Depth = Data::Constants::DepthOrderConfiguration;

static constexpr int kAboveTray = Depth::TrayDepthOrder + Depth::AnimateDepthOrder;

int Extensions::GetTargetDepthOrder(const PlayFieldEntity& card) {
  return card.cardSortingOrder().Value * Depth::DepthDistance + Depth::PlayfieldDepthOrder;
}

void Extensions::SetPlayfieldCardAddsDepth(PlayFieldEntity& entity, int depth) {
  if (entity.hasBombView()) entity.bombView().BombView->ViewSortingGroup().SetOrder(depth + Depth::BombDepth);
  if (entity.hasValueChangerView()) {
    auto& view = *entity.valueChangerView().ValueChangerView;
    int base = entity.isPresentVisuallyOnPlayfield() ? 0 : depth;  // on its card it is sorted among the card's parts
    view.ParticlesViewSortingGroup().SetOrder(base + Depth::ValueChangerParticlesDepth);
    view.ObstacleViewSortingGroup().SetOrder(base + Depth::ObstacleBorderDepth);
  }
  if (entity.hasCodeBreakerView()) {
    entity.ReplaceDepthOrder(depth);
    entity.codeBreakerView().Value->CloudsSortingGroup().SetOrder(depth + Depth::CodeBreakerCloudsDepthOffset);
  }
}

namespace Views {

// ---- the board

InitializeDealPlayfieldDepthOrderSystem::InitializeDealPlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(M::AllOf(M::PlayfieldCard, M::CardSortingOrder))),
      _codeBreakers(playField->GetGroup(M::AllOf(M::CodeBreaker, M::CodeBreakerView))) {}
void InitializeDealPlayfieldDepthOrderSystem::Initialize() {
  for (auto& card : _cards) {
    card.ReplaceDepthOrder(Extensions::GetTargetDepthOrder(card));
    Extensions::SetPlayfieldCardAddsDepth(card);
  }
  for (auto& codeBreaker : _codeBreakers)
    Extensions::SetPlayfieldCardAddsDepth(codeBreaker, Depth::CodeBreakerDepthOrder);
}

DealPlayfieldDepthOrderSystem::DealPlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::PlayfieldCard, M::RequireCardUnfoldAnimation, M::Timer).AddedOrRemoved()}) {}
bool DealPlayfieldDepthOrderSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardSortingOrder() && card.isPlayfieldCard() &&
         (card.isDealOutsideCard() || card.isSlicedCardByPowerUp());
}
void DealPlayfieldDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    bool isComing = card.isRequireCardUnfoldAnimation() && card.hasTimer();
    card.ReplaceDepthOrder(Extensions::GetTargetDepthOrder(card) + (isComing ? Depth::AnimateDepthOrder : 0));
  }
}

PlayfieldDepthOrderSystem::PlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::PlayfieldCard, M::CardAnimationType).AddedOrRemoved(),
                                   M::AllOf(M::CardSortingOrder, M::RequireCardUnfoldAnimation).AddedOrRemoved(),
                                   M::AllOf(M::CardSortingOrder).Added()}) {}
bool PlayfieldDepthOrderSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardSortingOrder() && card.isPlayfieldCard() &&
         (!card.hasPlayedCard() || card.isPlayedByWindmillCard()) && !card.isRequireCardUnfoldAnimation();
}
static int DepthOnBoard(const PlayFieldEntity& card) {
  int depth = Extensions::GetTargetDepthOrder(card);
  if (!card.hasCardAnimationType() || card.isUnplayableCardByCodeBreaker()) return depth;
  auto type = card.cardAnimationType().Value;
  switch (type) {
    case CardAnimationType::RopeShaking:
    case CardAnimationType::ObstacleHiding:
    case CardAnimationType::ShowFront:
    case CardAnimationType::ShowBack: return depth;
    case CardAnimationType::Shaking: return depth + Depth::ShakeDepthOrder - Depth::PlayfieldDepthOrder;
    default: break;
  }
  bool isAddingCards = card.hasAddNCard() && !card.hasUndoMove() && type != CardAnimationType::DealToPlayfield;
  return isAddingCards ? Depth::AnimateDepthOrder : depth + Depth::AnimateDepthOrder;
}
void PlayfieldDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    card.ReplaceDepthOrder(DepthOnBoard(card));
    Extensions::SetPlayfieldCardAddsDepth(card, card.depthOrder().Value);
  }
}

// ---- the tray

TrayDepthOrderSystem::TrayDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard, M::CardAnimationType).AddedOrRemoved(),
                                              M::AllOf(M::PlayedCard, M::CardFrontShowed).Added()}),
      _playField(playField),
      _played(
          _playField->GetGroup(M::AllOf(M::PlayedCard).AnyOf(M::CardFrontShowed, M::AlwaysShowFront, M::StackCard))) {}
bool TrayDepthOrderSystem::Filter(PlayFieldEntity& card) {
  return card.hasPlayedCard() && !card.isPlayedByWindmillCard() && !card.isSlicedCardByPowerUp();
}
void TrayDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity>) {
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _played) cards.push_back(&card);
  std::ranges::sort(cards, {}, [](PlayFieldEntity* card) {
    auto& played = card->playedCard();
    return std::tuple(played.StackCardIndex, played.OrderOnCurrentTrayCard, card->CreationIndex());
  });
  auto isPulledAlong = [&](const PlayFieldEntity& card) {
    if (!card.hasConnectedCardId()) return false;
    auto* partner = GetEntityWithId(*_playField, card.connectedCardId().Value);
    return partner && partner->isRopesWaitingCard() && partner->isTrayCard();
  };
  int above = 0;
  for (auto* card : cards) {
    int depth = Depth::TrayDepthOrder + above;
    if (card->hasCardAnimationType()) {
      if (card->isTrayCard()) {
        depth = card->isCornerWildCard() ? Depth::UICardDepthOrder : kAboveTray + above;
      } else if (isPulledAlong(*card)) {
        depth = kAboveTray + above;
      }
    }
    card->ReplaceDepthOrder(depth);
    Extensions::SetPlayfieldCardAddsDepth(*card, depth);
    above += Depth::DepthDistance;
  }
}

// ---- the stack

StackDepthOrderSystem::StackDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::StackCard).Added(), M::AllOf(M::StackCard, M::CardAnimationType).AddedOrRemoved()}),
      _playField(playField),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard))) {}
void StackDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity>) {
  int played = 0;
  for (auto& card : _stack) {
    played += card.hasPlayedCard() && !card.isStackLayout() && !card.isRequireCardUnfoldAnimation();
  }
  for (auto& card : _stack) {
    if (card.hasPlayedCard() && !card.isRequireCardUnfoldAnimation()) continue;
    if (card.hasUndoMove() && card.isStreakCardRewardAddedCard()) continue;
    if (card.hasUndoMove() && card.hasExtraStackCard()) {
      // The card is on its way back into the one that brought it.
      auto& extra = card.extraStackCard();
      auto* source = GetEntityWithId(*_playField, extra.LinkedEntityCreationIndex);
      if (source && source->hasAddNCard() && source->hasDepthOrder()) {
        int place = extra.Index - source->addNCard().CountExtraCards;
        card.ReplaceDepthOrder(source->depthOrder().Value + place * Depth::DepthDistance);
      }
      continue;
    }
    int place = 2 * _playField->maxVisibleStackCards().Value + played - card.stackCard().Order;
    card.ReplaceDepthOrder(Depth::StackDepthOrder + 2 * Depth::DepthDistance * place);
  }
}

// ---- others

AnimationDepthOrderSystem::AnimationDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::VisibleCardView).Removed(), M::AllOf(M::Nut, M::PlayedCard).Added()}) {}
bool AnimationDepthOrderSystem::Filter(PlayFieldEntity& card) {
  if (card.hasNutView()) return card.hasPlayedCard() && !card.isPlacedOnCurrentTrayPos() && card.isVisibleCardView();
  return !card.isVisibleCardView() &&
         ((card.isCheese() && card.hasCheeseView()) || card.isMouse() || card.isSquirrel());
}
void AnimationDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  constexpr int kPreyDepthOrder = 20001;  // of a cheese or nut that is carried off
  for (auto& card : cards) {
    if (card.hasNutView()) {
      card.nutView().NutView->RootSortingGroup().SetOrder(kPreyDepthOrder);
      continue;
    }
    if (card.isCheese()) card.cheeseView().CheeseView->RootSortingGroup().SetOrder(kPreyDepthOrder);
    card.ReplaceDepthOrder((card.isCheese() ? 2 : 1) * Depth::AnimateDepthOrder);
  }
}

CornerWildCardDepthOrderSystem::CornerWildCardDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CornerWildCard).Added()}) {}
bool CornerWildCardDepthOrderSystem::Filter(PlayFieldEntity& card) {
  return card.isCornerWildCard() && !card.isPlayfieldCard() && !card.hasPlayedCard() && !card.hasUndoMove();
}
void CornerWildCardDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.ReplaceDepthOrder(int(Depth::UICardDepthOrder));
}

ApplyDepthOrderSystem::ApplyDepthOrderSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::SortingGroup, M::DepthOrder).Added()}) {}
void ApplyDepthOrderSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.sortingGroup().SortingGroup->SetOrder(card.depthOrder().Value);
}

}  // namespace Views
}  // namespace Features::Playfield
