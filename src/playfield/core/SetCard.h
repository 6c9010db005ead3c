#pragma once

class IRandom;
class PlayFieldEntity;

namespace Features::Playfield::Data {
namespace Cards {
struct CardProperty;
}
namespace Surprise {
struct SurpriseCards;
}
}  // namespace Features::Playfield::Data

// How the record of a card becomes the components of its entity, at the start of a level and for cards that enter play.

namespace Features::Playfield::Extensions {

/// Fails with ArgumentOutOfRange for kinds of cards that there are not.
void SetCard(PlayFieldEntity& card, const Data::Cards::CardProperty& property);
void SetCardBack(PlayFieldEntity& card, const Data::Cards::CardProperty& property);
void SetCardFront(PlayFieldEntity& card, const Data::Cards::CardProperty& property);

/// Makes the record one of the card that its surprise turns into. That card keeps the surprise's back.
void ApplySurpriseCardProperty(Data::Cards::CardProperty& property);
/// Draws what that card needs to know, within the level's limits.
void GenerateRandomSurprise(Data::Cards::CardProperty& property, const Data::Surprise::SurpriseCards& configuration,
                            IRandom& random);

}  // namespace Features::Playfield::Extensions
