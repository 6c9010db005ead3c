/*
 * Answers the player with movement: missed cards shake, a refused tap shakes its card with a
 * sound, and rewards fly to their meters. Both shakes mark the card with CardAnimationType while
 * they run. The shake for missed cards breaks off what runs with the card's token and brings a new
 * source, while the one for taps waits for a card that isn't animated and uses the source it has.
 * Rewards are taken off the entity as soon as their flight has begun.
 */
#include "playfield/presentation/feedback/FeedbackSystems.h"

#include "common/rewards/Transactions.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/contracts/ViewContracts.h"
#include "presentation/finance/TransactionParticleProvider.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Data::Cards::CardAnimationType;

// ---- missed cards

void Cards::ShakingCards::RequiredShakingCardsViewSystem::Execute() {
  if (!_playField->hasRequiredShakingCards()) return;
  // The ids are copied because the component is removed before they are used.
  auto missed = _playField->requiredShakingCards().EntitiesCreationIndex;
  _playField->RemoveRequiredShakingCards();
  // An empty request is used up without a sound.
  if (missed.empty()) return;
  // One sound is asked for however many cards shake, even if all of them are skipped below.
  _playField->isRequestPlayAudioMissCard(true);
  for (int id : missed) {
    auto* card = GetEntityWithId(*_playField, id);
    if (card && card->hasCardView() && !card->hasPlayedCard()) Shake(*card).Forget();
  }
}

/// Where it lies on the board: a shake that was broken off leaves it askew.
static void LayBack(PlayFieldEntity& card) {
  auto& view = *card.cardView().View;
  auto& node = view.Owner();
  node.SetPosition({card.cardPosition().Position, 0});
  node.SetEuler({0, 0, 0});
  node.SetScale(glm::vec3(card.cardSize().Scale));
  // Only z is set from the card's rotation. A view at (0, 180, 7) whose card has angle 15 ends at
  // (0, 180, 15).
  auto angle = view.VirtualRealAngle();
  Views::Extension::SetAngle(view, {angle.x, angle.y, card.cardRotation().Angle});
}

Task<> Cards::ShakingCards::RequiredShakingCardsViewSystem::Shake(PlayFieldEntity& card) {
  constexpr float kDuration = 1;
  EntityRef<PlayFieldEntity> held(card);
  // This stops whatever animation runs with the old token, so two don't move the view at once.
  if (held->hasCardCancellationTokenSource()) held->cardCancellationTokenSource().Value->Cancel();
  // This has to be read before the type is replaced below, after which it would be true for each
  // card.
  bool isShaking = held->hasCardAnimationType() && held->cardAnimationType().Value == CardAnimationType::Shaking;
  if (isShaking) LayBack(*held);
  CancellationSource source;
  // A cancelled source can't be used again. The new one is put on the card so that the next shake
  // can break this one off.
  held->ReplaceCardCancellationTokenSource(source);
  held->ReplaceCardAnimationType(CardAnimationType::Shaking);
  co_await held->cardView().View->ShakeCard(kDuration, source.Token());
  // If a newer shake has cancelled this one, it leaves here and doesn't remove the mark that now
  // belongs to the newer one.
  source.Token().ThrowIfCancelled();
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

Cards::ShakingCards::ShakeUnplayableCardOnTapViewSystem::ShakeUnplayableCardOnTapViewSystem(
    Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio)
    : SoundSystemBase(std::make_shared<LevelSound>(std::move(assets), std::move(audio),
                                                   "PlayfieldCardMissedTapAudioConfig", "CardMissedChannel")),
      _playField(std::move(playField)),
      _refused(_playField->GetGroup(
          M::AllOf(M::Tap, M::PlayfieldCard, M::CardView, M::CardCancellationTokenSource)
              .NoneOf(M::PlayedCard, M::AvailableToPlay, M::CardAnimationType, M::ConnectedCardId, M::BlockCard))) {}
void Cards::ShakingCards::ShakeUnplayableCardOnTapViewSystem::Execute() {
  for (auto& card : _refused) {
    // A reflection card that shows a face is passed over, without shake or sound.
    bool takesItsValue = card.hasReflectionCard() && card.reflectionCard().CardFace != Data::Cards::CardFaceType::NONE;
    if (takesItsValue) continue;
    Sound->Play(DisposeCancellation());
    Shake(card).Forget();
  }
}
Task<> Cards::ShakingCards::ShakeUnplayableCardOnTapViewSystem::Shake(PlayFieldEntity& card) {
  EntityRef<PlayFieldEntity> held(card);
  // This takes the card out of _refused, so more taps during the shake don't start another.
  held->ReplaceCardAnimationType(CardAnimationType::Shaking);
  co_await held->cardView().View->ShakeUnplayableCard(held->cardCancellationTokenSource().Value->Token());
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

// ---- prizes

TransactionParticles::View::PlayTransactionParticlesViewSystem::PlayTransactionParticlesViewSystem(Needs needs)
    : _use(std::move(needs)),
      _paying(_use.PlayField->GetGroup(M::AllOf(M::TransactionParticlesView, M::TransactionParticlesReward))) {}

void TransactionParticles::View::PlayTransactionParticlesViewSystem::Execute() {
  for (auto& animal : _paying) {
    Fly(animal).Forget();
    // Removing the reward makes it pay once. Fly is called first because it reads this component.
    animal.RemoveTransactionParticlesReward();
  }
}

// The reward and the view are taken into locals at the start, so nothing is read from the entity
// after the wait.
Task<> TransactionParticles::View::PlayTransactionParticlesViewSystem::Fly(PlayFieldEntity& animal) {
  auto reward = animal.transactionParticlesReward().Value;
  auto view = animal.transactionParticlesView().Value;
  Common::TransactionAnimationSettings settings;
  // A reward that isn't an ITransaction makes this cast throw std::bad_cast.
  auto kind = dynamic_cast<Common::ITransaction&>(*reward).Kind;
  auto targets = _use.Targets->GetParticleTarget(kind);
  // Without a target nothing flies, and the meter gets the amount with default settings. With
  // several, the first is used.
  if (!targets.empty()) {
    auto flight =
        co_await view->SpawnParticlesWithCancel(_use.Canvas->PlayfieldTransform(), targets[0], DisposeCancellation());
    settings = view->GetTransactionAnimationSettings(flight);
  }
  _use.Meters->AddAmount(kind, reward->Amount, settings);
}

}  // namespace Features::Playfield
