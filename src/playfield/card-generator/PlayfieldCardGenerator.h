#pragma once
#include "base/Object.h"
#include "base/Random.h"
#include "playfield/card-generator/ICardGenerator.h"

namespace Features::Playfield {

namespace Data::Groups {
struct GroupProperty;
}

namespace CardGenerator {

/// Keeps nothing between its calls. Belongs to the thread of its random source.
class PlayfieldCardGenerator : public Object, public ICardGenerator {
 public:
  explicit PlayfieldCardGenerator(Ref<IRandom> random) : _random(std::move(random)) {}

  void GenerateCards(Data::LevelPropertyBase& level) override;
  void GenerateCardProperty(Data::LevelPropertyBase& level, Data::Cards::CardProperty& card) override;
  void GenerateCardPropertyPlusMinus(Data::LevelPropertyBase& level, Data::Cards::CardProperty& card) override;

 private:
  using Group = Data::Groups::GroupProperty;
  using Card = Data::Cards::CardProperty;
  using Level = Data::LevelPropertyBase;

  void DrawOffsets(Level& level);
  void Generate(Level& level, const Group& group, Card& card);
  void Draw(Level& level, const Group& group, Card& card);
  /// False when the pool has nothing for the card.
  bool TryDraw(Level& level, const Group& group, Card& card);
  /// Serves cards that come with their values.
  void ApplyOffset(const Level& level, const Group& group, Card& card);
  /// Serves cards that come with a face and get a suit.
  void ApplyKeepSuitOffset(const Level& level, const Group& group, Card& card);
  void SetClassicCard(Card& card);
  int DrawOffset(const Group& group);

  Ref<IRandom> _random;
};

}  // namespace CardGenerator
}  // namespace Features::Playfield
