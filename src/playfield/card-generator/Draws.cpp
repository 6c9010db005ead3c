#include "playfield/card-generator/Draws.h"

#include "common/random/WeightedPick.h"
#include "playfield/data/CardQueries.h"

namespace Features::Playfield::CardGenerator {

using namespace Data::Cards;
using Data::Extensions::GetCardFaceWithDelta;
using Data::Extensions::SetCardType;
using Weights = BaseGenerator::Weights;
using Memory = BaseGenerator::Memory;

constexpr int kFaces = int(CardFaceType::NUM_CARD_FACE_TYPES), kSuits = int(CardSuitType::NUM_CARD_SUIT_TYPES);

static int CountOf(Weights pool, int suit, CardFaceType face) {
  auto index = size_t(suit * kFaces + int(face));
  return index < pool.size() ? pool[index] : 0;
}

bool BaseGenerator::Generate(CardProperty& card, Weights pool, IRandom& random) const {
  Memory memory;
  int index = Common::GetRandomPositiveIndex(random, GetTemporalDistributionList(card, pool, memory));
  if (index < 0) return false;
  ApplyGeneratorIndex(card, index);
  return true;
}

const BaseGenerator CardRandomGenerator{[](const CardProperty&, Weights pool, Memory&) { return pool; }, &SetCardType};

const BaseGenerator CardColorFaceGenerator{
    [](const CardProperty&, Weights pool, Memory&) { return pool.first(CardConstants::CountCardsInDeck); },
    &SetCardType};

const BaseGenerator CardSuitGenerator{[](const CardProperty& card, Weights pool, Memory& memory) {
                                        for (int suit = 0; suit < kSuits; ++suit) {
                                          memory[size_t(suit)] = CountOf(pool, suit, card.CardFace);
                                        }
                                        return Weights(memory).first(kSuits);
                                      },
                                      [](CardProperty& card, int index) { card.CardSuit = CardSuitType(index); }};

const BaseGenerator CardFaceGenerator{[](const CardProperty& card, Weights pool, Memory& memory) {
                                        for (int face = 0; face < kFaces; ++face) {
                                          memory[size_t(face)] = CountOf(pool, int(card.CardSuit), CardFaceType(face));
                                        }
                                        return Weights(memory);
                                      },
                                      [](CardProperty& card, int index) { card.CardFace = CardFaceType(index); }};

const BaseGenerator CardRandomFacePlusMinusGenerator{
    [](const CardProperty& card, Weights pool, Memory& memory) {
      for (int i = 0; i < 2 * kSuits; ++i) {
        memory[size_t(i)] = CountOf(pool, i / 2, GetCardFaceWithDelta(card.CardFace, i % 2 ? -1 : 1));
      }
      return Weights(memory).first(2 * kSuits);
    },
    [](CardProperty& card, int index) {
      card.CardSuit = CardSuitType(index / 2);
      card.CardFace = GetCardFaceWithDelta(card.CardFace, index % 2 ? -1 : 1);
    }};

}  // namespace Features::Playfield::CardGenerator
