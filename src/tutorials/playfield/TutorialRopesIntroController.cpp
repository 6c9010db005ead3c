/*
 * Explains connected cards with two prompts: one after the intro, and one when at most a single
 * pair is left unplayed and its left card is open. RopePair sorts two cards from left to right, so
 * both prompts share one layout of arrows, measured from the left card. The lesson reads two
 * groups throughout, one of all unplayed connected cards and one of those that are open.
 */
#include "tutorials/playfield/TutorialRopesIntroController.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialRopesIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialConnectedCardsShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasConnectedCards;
}

void TutorialRopesIntroController::CreateTutorialActions() {
  Prewarm(Actions().ScreenButton, Actions().Highlighter, Actions().Text, Actions().AnimatedArrow);
}

namespace {
/// Two cards, by their places on the board.
struct RopePair {
  RopePair(PlayFieldEntity& first, PlayFieldEntity& second) : Left(&first), Right(&second) {
    // Callers may pass the cards in either order. With the first at x = 300 and the second at x =
    // 100 the span is -200, so they change places and the span becomes 200.
    if (Span().x < 0) std::swap(Left, Right);
  }
  /// Leads from the left card to the right one.
  Engine::vec2 Span() const { return Right->cardPosition().Position - Left->cardPosition().Position; }
  /// The prompt lies around the left card.
  void AddArrows(PlayfieldPrompt& prompt, float delay) const {
    prompt.AddAnimatedArrow({-200, HeightOfArrow(*Left)}, {0, 180, 0}, delay);
    // Offsets count from the left card, so the span has to be added to reach the right one. With a
    // span of (400, 0) and an open right card the arrow stands at (600, -30).
    prompt.AddAnimatedArrow(Span() + Engine::vec2(200, HeightOfArrow(*Right)), {0, 0, 0}, delay);
  }
  /// Of a covered card only the upper edge is seen.
  static float HeightOfArrow(const PlayFieldEntity& card) { return card.isOpened() ? -30 : 80; }
  PlayFieldEntity *Left, *Right;
};
}  // namespace

/// A win stores the flag also when the last pair never had its moment, or the lesson's deal would stay.
Task<> TutorialRopesIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto unplayed = World().GetGroup(M::AllOf(M::PlayfieldCard, M::ConnectedCardId).NoneOf(M::PlayedCard));
  auto open = World().GetGroup(M::AllOf(M::PlayfieldCard, M::ConnectedCardId, M::Opened).NoneOf(M::PlayedCard));
  auto firstText = co_await GetTranslation(Localization::Tutorial::RopeIntroFirstText);
  auto secondText = co_await GetTranslation(Localization::Tutorial::RopeIntroSecondText);

  co_await WaitForIntroEnd(token);
  // Both later steps need an open card to start from. Leaving here also skips the storing of the
  // flag.
  if (open.IsEmpty()) co_return;
  co_await RunRopesIntroFirstStep(open, firstText, token);

  auto isLastLeftCardOpen = [&] {
    // Covered cards count as well, so two pairs with only one card open still make four and the
    // wait goes on.
    if (unplayed.Count() > 2) return false;
    for (auto& card : open) {
      if (card.cardPosition().Position.x < PartnerOf(card).cardPosition().Position.x) return true;
    }
    return false;
  };
  // If both cards of the pair are open, First() may give the right one. RopePair puts them in
  // order, so either will do.
  if (co_await WaitForMoment(isLastLeftCardOpen, token))
    co_await RunRopesIntroSecondStep(*open.First(), secondText, token);
  co_await StoreWhenWon(&ITutorialDataPart::TutorialConnectedCardsShown, token);
}

// The card must have a ConnectedCardId, and its partner must still be in the world, as the result
// of the lookup is used without a check.
PlayFieldEntity& TutorialRopesIntroController::PartnerOf(const PlayFieldEntity& card) const {
  return *GetEntityWithId(World(), card.connectedCardId().Value);
}

Task<> TutorialRopesIntroController::RunRopesIntroFirstStep(PlayFieldGroup open, std::string text,
                                                            CancellationToken token) {
  constexpr float kDelay = 0.5f;
  PlayFieldEntity* last = nullptr;
  // Walks the group to its end to find the last member; the caller has made sure there is one.
  // With a single open card both ends are the same, the span is zero, and the arrows stand at -200
  // and 200 around it.
  for (auto& card : open) last = &card;
  RopePair pair(*open.First(), *last);

  PlayfieldPrompt prompt(*this, NodeOf(*pair.Left));
  prompt.AddHighlighter({&NodeOf(*pair.Right)});
  prompt.AddText(text, kDelay);
  pair.AddArrows(prompt, kDelay);
  prompt.AddScreenButton();
  co_await prompt.Run(token);
}

Task<> TutorialRopesIntroController::RunRopesIntroSecondStep(PlayFieldEntity& card, std::string text,
                                                             CancellationToken token) {
  RopePair pair(card, PartnerOf(card));

  PlayfieldPrompt prompt(*this, NodeOf(*pair.Left));
  prompt.AddText(text);
  pair.AddArrows(prompt, 0);
  prompt.AddScreenButton();
  co_await prompt.Run(token);
}

}  // namespace Common::Tutorial
