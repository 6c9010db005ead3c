#pragma once

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
namespace Cards {
struct CardProperty;
}
}  // namespace Data

namespace CardGenerator {

/// Gives cards the values that their deal leaves open, by the rules of their groups. The pool that it draws from is
/// kept with the deal. Fails with an Error for a rule that cannot find a value.
struct ICardGenerator {
  virtual ~ICardGenerator() = default;
  /// All cards of the deal, from a fresh pool.
  virtual void GenerateCards(Data::LevelPropertyBase& level) = 0;
  /// One more card, for a level in play.
  virtual void GenerateCardProperty(Data::LevelPropertyBase& level, Data::Cards::CardProperty& card) = 0;
  /// Moves the card's face one up or down and draws its suit; the pool stays as it is.
  virtual void GenerateCardPropertyPlusMinus(Data::LevelPropertyBase& level, Data::Cards::CardProperty& card) = 0;
};

}  // namespace CardGenerator
}  // namespace Features::Playfield
