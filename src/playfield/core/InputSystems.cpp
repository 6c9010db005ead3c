/*
 * Judges taps and stack requests inside group callbacks, so a refusal falls during the write that
 * sets the flag and not at a later tick. The callbacks read two flags kept here as well:
 * DisallowPlayerInput, worked out anew in each Execute, and DisallowPlayerStepByLogic, renewed
 * whenever a pending autoplay comes or goes. A tap is therefore measured against the state of the
 * last Execute, while a pending autoplay takes effect at once.
 */
#include "playfield/core/InputSystems.h"

#include "playfield/core/ObstacleRules.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace InputProcessors {

ProcessTapCardInputViewSystem::ProcessTapCardInputViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _codeBreakers(_playField->GetGroup(
          M::AllOf(M::CodeBreaker, M::CodeBreakerValues).NoneOf(M::UnplayableCard, M::HiddenCard))),
      _leavingCodeBreakers(
          _playField->GetGroup(M::AllOf(M::CodeBreaker, M::PresentVisuallyOnPlayfield, M::HiddenCard))) {}

void ProcessTapCardInputViewSystem::Initialize() {
  // The first matcher judges a fresh tap. The others judge it again if the card starts to move, is
  // opened or has to unfold while the tap is still on it.
  for (auto& matcher :
       {M::AllOf(M::Tap), M::AllOf(M::Tap, M::CardView, M::CardAnimationType), M::AllOf(M::Tap, M::CardView, M::Opened),
        M::AllOf(M::Tap, M::CardView, M::RequireCardUnfoldAnimation)}) {
    _subscriptions.push_back(_playField->GetGroup(matcher).OnAdded([this](PlayFieldEntity& card) {
      if (!IsTapAllowed(card)) card.isTap(false);
    }));
  }
}

bool ProcessTapCardInputViewSystem::IsTapAllowed(const PlayFieldEntity& card) const {
  if (_playField->isDisallowPlayerInput()) return false;
  // Without a view there is no movement to wait for, so these flags are not asked.
  if (card.hasCardView()) {
    bool isMoving = card.hasCardAnimationType() || card.isRequireCardUnfoldAnimation();
    // A card that is not opened passes this test; only one that is opened but does not show its
    // front yet is refused.
    bool isFaceDown = card.isOpened() && !card.isCardFrontShowed() && !card.isAlwaysShowFront();
    if (isMoving || isFaceDown) return false;
  }
  bool hasValue = card.hasClassicCard() || card.hasBigCard();
  // The cheap questions come first, so the search through code breakers runs only for a classic or
  // big card while one is leaving.
  return !hasValue || _leavingCodeBreakers.IsEmpty() || !IsStoppedByLeavingCodeBreaker(card);
}

bool ProcessTapCardInputViewSystem::IsStoppedByLeavingCodeBreaker(const PlayFieldEntity& card) const {
  for (auto& leaving : _leavingCodeBreakers) {
    if (Extensions::IsCoveredByCodeBreaker(card, leaving)) return true;
    for (auto& codeBreaker : _codeBreakers) {
      // The tapped card may lie free itself. It still has to wait if it would unlock a code
      // breaker that the leaving one covers.
      if (Extensions::IsCoveredByCodeBreaker(codeBreaker, leaving) &&
          Extensions::CardWillTriggerUnlocking(codeBreaker, card)) {
        return true;
      }
    }
  }
  return false;
}

ProcessNextStackCardInputViewSystem::ProcessNextStackCardInputViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requests(_playField->GetGroup(M::RequiredNextStackCard)),
      _movingStack(_playField->GetGroup(M::AllOf(M::StackLayout, M::TimelineProcess))) {}

void ProcessNextStackCardInputViewSystem::Initialize() {
  _requested = _requests.OnAdded([this](PlayFieldEntity&) {
    // The request is dropped, not put off: once the stack stands still, the player has to ask
    // again.
    if (!_movingStack.IsEmpty() || _playField->isDisallowPlayerInput() || _playField->isDisallowPlayerStepByLogic()) {
      _playField->isRequiredNextStackCard(false);
    }
  });
}

ProcessDisablePlayerInputSystem::ProcessDisablePlayerInputSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)) {
  // One member in one of these groups is enough to stop input. The exceptions matter: a played
  // wild card stops it only until its front shows, and a moving block card does not if it is a
  // lily.
  for (auto& matcher :
       {M::AllOf(M::RequestFinish), M::AllOf(M::PlayFieldUnfold), M::AllOf(M::PowerUpAnimationProcess),
        M::AllOf(M::WildCardToTrayToCornerQueueElementView),
        M::AllOf(M::PlayfieldCard, M::WildCard, M::PlayedCard).NoneOf(M::CardFrontShowed),
        M::AllOf(M::AddNCardQueueElementView), M::AllOf(M::AddNCardAnimationProcess),
        M::AllOf(M::BlockCard, M::CardAnimationType).NoneOf(M::Lily), M::AllOf(M::RopesWaitingCard, M::PlayedCard)}) {
    _busy.push_back(_playField->GetGroup(matcher));
  }
}

void ProcessDisablePlayerInputSystem::Execute() {
  // The scroll is asked about only on ladder levels and only when no group is busy. The flag is
  // written either way, so it falls by itself once nothing is left to wait for.
  bool isBusy = std::ranges::any_of(_busy, [](auto& group) { return !group.IsEmpty(); }) ||
                (_playField->isLadderLevel() && Extensions::IsScrollNeedsToMove(*_playField));
  _playField->isDisallowPlayerInput(isBusy);
}

}  // namespace InputProcessors

Stack::DisallowPlayerDoStepSystem::DisallowPlayerDoStepSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _pending(_playField->GetGroup(M::RequestAutoplayCard)) {}
void Stack::DisallowPlayerDoStepSystem::Initialize() {
  // Asks the group and not the event: if two autoplays are pending and one goes, the flag stays
  // set until the second has gone too.
  _changed = _pending.OnAddedOrRemoved(
      [this](PlayFieldEntity&) { _playField->isDisallowPlayerStepByLogic(!_pending.IsEmpty()); });
}

}  // namespace Features::Playfield
