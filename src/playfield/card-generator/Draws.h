#pragma once
#include <array>
#include <span>

class IRandom;

namespace Features::Playfield {

namespace Data::Cards {
struct CardProperty;
}

namespace CardGenerator {

/// A way to draw values: what can come and how likely, and what a drawn index makes of the card.
struct BaseGenerator {
  using Weights = std::span<const int>;
  using Memory = std::array<int, 13>;

  /// The weights of the pool, or others that it makes of them in the memory.
  Weights (*GetTemporalDistributionList)(const Data::Cards::CardProperty& card, Weights pool, Memory& memory);
  void (*ApplyGeneratorIndex)(Data::Cards::CardProperty& card, int index);

  /// False when the pool has nothing for the card.
  bool Generate(Data::Cards::CardProperty& card, Weights pool, IRandom& random) const;
};

extern const BaseGenerator CardRandomGenerator;               ///< any card of the pool
extern const BaseGenerator CardColorFaceGenerator;            ///< any classic card
extern const BaseGenerator CardSuitGenerator;                 ///< a suit for the card's face
extern const BaseGenerator CardFaceGenerator;                 ///< a face for the card's suit
extern const BaseGenerator CardRandomFacePlusMinusGenerator;  ///< a neighbour of the card's face in any suit

}  // namespace CardGenerator
}  // namespace Features::Playfield
