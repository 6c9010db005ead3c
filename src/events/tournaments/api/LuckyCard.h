#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/player/records/Cards.h"
#include "engine/graphics/Sprite.h"

// The lucky card: a face that earns extra points when it is played. Its suit and colour never matter.

namespace Features::Tournaments {

using Playfield::Data::Cards::CardFaceType;
using Playfield::Data::Cards::CardSuitColorType;
using Playfield::Data::Cards::CardValue;

/// A card that shows two faces matches with either. No face matches none.
inline bool IsMatching(const CardValue& luckyCard, CardFaceType cardFace) {
  return luckyCard.CardFace != CardFaceType::NONE && luckyCard.CardFace == cardFace;
}
inline bool IsMatching(const CardValue& luckyCard, CardFaceType cardFace, CardFaceType cardFace2) {
  return IsMatching(luckyCard, cardFace) || IsMatching(luckyCard, cardFace2);
}

/// "A", "2" to "10", "J", "Q", "K"; "undefined" for no face.
std::string RankName(CardFaceType face);

/// The pieces that show a face, in red and in black. All are drawn in the box of the whole card, one over the other.
struct LuckyCardSpritesConfig {
  Engine::Sprite BigRedSprite, BigBlackSprite, SmallRedSprite, SmallBlackSprite;
};
/// Fails for no face.
Task<LuckyCardSpritesConfig> GetLuckyCardFaceSprites(CardFaceType face, Common::IAssetProvider& assets,
                                                     CancellationToken token = {});

}  // namespace Features::Tournaments
