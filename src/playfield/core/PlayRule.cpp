#include "playfield/core/PlayRule.h"

#include "ecs/PlayField.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/data/CardQueries.h"

namespace Features::Playfield::Extensions {

using Data::Cards::CardFaceType;
using Data::Cards::CardSuitColorType;
using M = PlayFieldMatcher;

namespace {
struct Faces {
  explicit Faces(const PlayFieldEntity& card) {
    if (card.hasClassicCard()) {
      Values[Count++] = card.classicCard().CardFace;
    } else if (card.hasBigCard()) {
      Values[Count++] = card.bigCard().CardFace;
      Values[Count++] = card.bigCard().CardFace2;
    }
  }
  auto begin() const { return Values; }
  auto end() const { return Values + Count; }
  CardFaceType Values[2];
  int Count = 0;
};

bool IsMatchColor(const PlayFieldEntity& first, const PlayFieldEntity& second) {
  return first.hasCardSuitColor() && IsColor(second, first.cardSuitColor().Value);
}
}  // namespace

bool IsMatchToPlay(const PlayFieldEntity& first, const PlayFieldEntity& second) {
  if (first.isWildCard() || second.isWildCard()) return first.isWildCard() != second.isWildCard();
  Faces ofFirst(first), ofSecond(second);
  if (ofFirst.Count && ofSecond.Count) {
    for (auto one : ofFirst) {
      for (auto other : ofSecond) {
        if (Data::Extensions::IsMatchToPlay(one, other)) return true;
      }
    }
    return false;
  }
  if (first.hasColorCard() && second.hasColorCard()) return true;
  bool isColorOnFace = (first.hasColorCard() && ofSecond.Count) || (second.hasColorCard() && ofFirst.Count);
  return isColorOnFace && IsMatchColor(first, second);
}

int GetDeltaLength(const PlayFieldEntity& from, const PlayFieldEntity& to) {
  int apart = std::abs(int(from.classicCard().CardFace) - int(to.classicCard().CardFace));
  return std::min(apart, int(CardFaceType::NUM_CARD_FACE_TYPES) - apart);
}

bool IsColor(const PlayFieldEntity& card, CardSuitColorType color) {
  return card.hasCardSuitColor() && card.cardSuitColor().Value == color;
}
bool IsRed(const PlayFieldEntity& card) { return IsColor(card, CardSuitColorType::RED); }
bool IsBlack(const PlayFieldEntity& card) { return IsColor(card, CardSuitColorType::BLACK); }

void PlayCard(PlayFieldContext& playField, PlayFieldEntity& card) {
  auto& last = GetLastPlayedCardEntity(playField);
  PutOnTray(playField, card, last.playedCard().StackCardIndex, GetNextPlayingCardIndex(last, card));
}

void PutOnTray(PlayFieldContext& playField, PlayFieldEntity& card, int stackIndex, int order) {
  card.isRequestCreateUndoStep(true);  // first: it records the board as it is now
  card.AddPlayedCard(stackIndex, order);
  playField.trayCardEntity()->isTrayCard(false);
  card.isTrayCard(true);
}

PlayFieldEntity& GetLastPlayedCardEntity(PlayFieldContext& playField) {
  PlayFieldEntity* last = nullptr;
  auto place = [](const PlayFieldEntity& card) {
    auto& played = card.playedCard();
    return std::pair(played.StackCardIndex, played.OrderOnCurrentTrayCard);
  };
  for (auto& card : playField.GetGroup(M::PlayedCard)) {
    if (!last || place(card) >= place(*last)) last = &card;
  }
  if (!last) throw InvalidOperation("No card was played.");
  return *last;
}

int GetNextPlayingCardIndex(const PlayFieldEntity& lastPlayed, const PlayFieldEntity& card) {
  return lastPlayed.playedCard().OrderOnCurrentTrayCard + (card.isWildCard() ? 0 : 1);
}

}  // namespace Features::Playfield::Extensions
