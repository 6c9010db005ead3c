/*
 * Keeps one index on the play field that tells how many of the wanted cards have been played in
 * their order. Initialization stores the rules and sets the index to 0, which must happen before a
 * played card is handled. Each played card is then compared with the wanted card at the index,
 * which moves on, stays, or in a streak falls back.
 */
#include "playfield/hooks/glade/ChallengeSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/MetaFeatures.h"

namespace Features::Playfield::GoldenGlade {

static bool IsChallengeCard(PlayFieldEntity& card, const Data::Cards::CardValue& wanted) {
  using namespace Data::Cards;
  if (!card.isPlayfieldCard()) return false;
  // NONE and WILD both accept either colour, so only a definite colour can turn a card away here.
  bool anyColor = wanted.CardColor == CardSuitColorType::NONE || wanted.CardColor == CardSuitColorType::WILD;
  if (!anyColor && wanted.CardColor != card.cardSuitColor().Value) return false;
  auto fits = [&](CardSuitType suit, CardFaceType face) {
    return (wanted.CardSuit == CardSuitType::NONE || wanted.CardSuit == suit) &&
           (wanted.CardFace == CardFaceType::NONE || wanted.CardFace == face);
  };
  if (card.hasClassicCard()) return fits(card.classicCard().CardSuit, card.classicCard().CardFace);
  if (card.hasBigCard()) {
    auto& big = card.bigCard();
    // Suit and face must come from the same half: a five of hearts with a seven of diamonds is no
    // seven of hearts.
    if (fits(big.CardSuit, big.CardFace) || fits(big.CardSuit2, big.CardFace2)) return true;
  }
  // The colour has been checked above, so a colour card counts whatever suit or face is wanted.
  return card.hasColorCard();
}

void InitializeGoldenGladeSystem::Initialize() {
  _playField->ReplaceGoldenGladeChallengeRules(std::make_shared<Data::Challange::ChallengeProperty>(*_deal->Challenge));
  _playField->ReplaceGoldenGladeChallengeProgressIndex(0);
}

GoldenGladeCardPlayedSystem::GoldenGladeCardPlayedSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {PlayFieldMatcher::AllOf(PlayFieldMatcher::PlayedCard).Added()}),
      _playField(playField) {}

bool GoldenGladeCardPlayedSystem::Filter(PlayFieldEntity& card) {
  // The suit colour is required because the comparison reads it.
  return card.hasPlayedCard() && !card.isApplyUndoAction() &&
         (card.hasClassicCard() || card.hasBigCard() || card.hasColorCard()) && card.hasCardSuitColor() &&
         !card.isSlicedCardByPowerUp() && !card.isPlayedByWindmillCard() && !card.isWindmillCard();
}

void GoldenGladeCardPlayedSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  auto challenge = _playField->goldenGladeChallengeRules().Value;
  auto& wanted = challenge->CardValues;
  int progress = _playField->goldenGladeChallengeProgressIndex().Value;
  // A finished challenge stays finished, and the index below never runs past the last wanted card.
  if (progress == std::ssize(wanted)) return;
  for (auto& card : cards) {  // cards that are played together all stand for the same wanted card
    int next = progress;
    if (IsChallengeCard(card, wanted[size_t(progress)])) {
      ++next;
    } else if (challenge->ChallengeType == Data::Challange::ChallengeType::STREAK) {
      // The card that breaks a run may begin the next one. If red and then a seven are wanted, a
      // red six after the first red card leaves the index at 1.
      next = IsChallengeCard(card, wanted.front()) ? 1 : 0;
    }
    if (next == progress) continue;
    // Requested only when the index really changes, so that an undo can take it back.
    _playField->goldenGladeChallengeProgressIndexEntity()->isRequestCreateUndoStep(true);
    _playField->ReplaceGoldenGladeChallengeProgressIndex(next);
  }
}

}  // namespace Features::Playfield::GoldenGlade
