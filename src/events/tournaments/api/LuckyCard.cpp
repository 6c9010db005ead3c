/*
 * Turns a card face into its short rank and, from that rank, into the names of four sprites, which
 * are loaded in one request and handed back as a set. The order of the names in the request and
 * the order in which InOrder reads the answer have to agree.
 */
#include "events/tournaments/api/LuckyCard.h"

#include <fmt/format.h>

#include "base/Errors.h"

namespace Features::Tournaments {

std::string RankName(CardFaceType face) {
  using enum CardFaceType;
  switch (face) {
    case ACE: return "A";
    case JACK: return "J";
    case QUEEN: return "Q";
    case KING: return "K";
    // Relies on the number cards lying between ACE and JACK: the face with value 1 gives "2".
    default: return face > ACE && face < JACK ? std::to_string(int(face) + 1) : "undefined";
  }
}

static Task<LuckyCardSpritesConfig> InOrder(Task<std::vector<Engine::Sprite>> loading) {
  auto sprites = co_await std::move(loading);
  co_return LuckyCardSpritesConfig{sprites[0], sprites[1], sprites[2], sprites[3]};
}

Task<LuckyCardSpritesConfig> GetLuckyCardFaceSprites(CardFaceType face, Common::IAssetProvider& assets,
                                                     CancellationToken token) {
  // Checked before a name is built, as RankName would give "undefined" and ask for a sprite of
  // that name. This function is no coroutine, so the error is thrown at the call itself.
  if (face < CardFaceType::ACE || face > CardFaceType::KING) throw ArgumentError("No card has this face.", "cardFace");
  auto sprite = [rank = RankName(face)](const char* piece) { return fmt::format("Common_Cards[{}_{}]", piece, rank); };
  // "small" is the rank in the corner, "very_small" the large one of a card that is shown smaller.
  return InOrder(assets.LoadAsync<Engine::Sprite>(
      std::vector{sprite("small_red"), sprite("small_black"), sprite("very_small_red"), sprite("very_small_black")},
      std::move(token)));
}

}  // namespace Features::Tournaments
