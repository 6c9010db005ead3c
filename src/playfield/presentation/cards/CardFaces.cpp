/*
 * Puts the pictures on the fronts and backs of cards. Two reactive systems wait for changes to a
 * card, work out which sprites it needs, load them and pass them to its CardView. Loading can take
 * a while and the card may change meanwhile, so both check again before they show anything. FaceOf
 * and Show split the fronts into a decision, made before the loading, and its display, made after
 * it; GetBackCardName makes the decision for the backs.
 */
#include "playfield/presentation/cards/CardFaces.h"

#include "common/options/Options.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Data::Cards::CardBackType;
using Data::Cards::CardFaceType;
using Data::Cards::CardSuitColorType;
using Data::Cards::CardSuitType;
using Engine::Sprite;

// Makes "Common_Cards[card_frog]" from "card_frog". GetBackCardName returns such full keys, while
// a Face holds bare names that GetSprite completes.
static std::string KeyOf(const std::string& sprite) { return "Common_Cards[" + sprite + "]"; }

// ---- fronts

namespace {
// A plan for a front that holds names only, so it stays the same while sprites load, whatever
// happens to the card. Is tells Show how to read the list.
struct Face {
  enum class Form { None, Whole, Classic, Empty, Color } Is = Form::None;
  /// The background first, then large rank, small rank and suit, or two suits. Empty: no sprite.
  std::vector<std::string> Sprites;
};

std::string NameOf(CardSuitType suit) {
  switch (suit) {
    case CardSuitType::CLUBS: return "club";
    case CardSuitType::DIAMONDS: return "diamond";
    case CardSuitType::HEARTS: return "heart";
    case CardSuitType::SPADES: return "spade";
    // NONE has no sprite and ends here, so FaceOf has to deal with it before it calls Classic.
    default: throw ArgumentOutOfRange("suitType", ToText(suit));
  }
}
/// "red_Q": how all sprites of ranks end.
std::string InkAndRank(CardSuitType suit, CardFaceType face) {
  // Ranks are compared as enum values, so ACE to KING must stay in one unbroken run.
  if (face < CardFaceType::ACE || face > CardFaceType::KING) throw ArgumentOutOfRange("faceType", ToText(face));
  bool isRed = Data::Extensions::GetColorFromSuit(suit) == CardSuitColorType::RED;
  return (isRed ? "red_" : "black_") + Data::Extensions::GetStringValue(face);
}
Face Classic(std::string background, CardSuitType suit, CardFaceType face) {
  auto name = NameOf(suit), rank = InkAndRank(suit, face);
  // The order has to match the arguments of SetClassicFrontImage, as Show passes the sprites by
  // their place. A red queen of hearts gives "big_red_Q", "small_red_Q" and "heart".
  return {Face::Form::Classic, {std::move(background), "big_" + rank, "small_" + rank, name}};
}
Face Whole(std::string sprite) { return {Face::Form::Whole, {std::move(sprite)}}; }

// The first match wins, so a card with a ClassicCard shows it even if it carries one of the later
// marks too. A card that matches nothing gets Form::None. A new kind also needs its trigger in the
// constructor of SetFrontCardImageSystem.
Face FaceOf(const PlayFieldEntity& card) {
  if (card.hasClassicCard()) {
    auto& value = card.classicCard();
    return Classic(card.isLily() ? "card_frog" : "card_general", value.CardSuit, value.CardFace);
  }
  if (card.isWildCard()) return Whole("cards_wild");
  if (card.hasBigCard()) {
    auto& value = card.bigCard();
    // Uses the classic form with two ranks in place of the large and the small one. The empty last
    // name keeps the four places filled and becomes an empty sprite.
    return {Face::Form::Classic,
            {"bigcard", "bigcard_first_" + InkAndRank(value.CardSuit, value.CardFace),
             "bigcard_second_" + InkAndRank(value.CardSuit2, value.CardFace2), ""}};
  }
  if (card.hasAddNCard()) return Whole("back_pluscard");
  if (card.isCheese()) return Whole("front_cheese");
  if (card.isMouse()) return Whole("back_hole_card");
  if (card.isSquirrel()) return Whole("back_squirrel_leaf");
  if (card.hasReflectionCard()) {
    auto& value = card.reflectionCard();
    // A reflection without a suit yet shows the bare background.
    if (value.CardSuit == CardSuitType::NONE) return {Face::Form::Empty, {"card_general"}};
    return Classic("card_general", value.CardSuit, value.CardFace);
  }
  if (card.isWindmillCard()) return Whole("cards_windmill_front");
  // Both parts are needed, as the colour picks the suits: red gives diamond and heart, the other
  // case spade and club.
  if (card.hasColorCard() && card.hasCardSuitColor()) {
    bool isRed = card.cardSuitColor().Value == CardSuitColorType::RED;
    return {Face::Form::Color, {"card_general", isRed ? "diamond" : "spade", isRed ? "heart" : "club"}};
  }
  return {};
}

void Show(const Face& face, const std::vector<Sprite>& sprites, Views::CardView& view) {
  switch (face.Is) {
    // Leaves the view as it is, so an earlier front stays.
    case Face::Form::None: break;
    case Face::Form::Whole: return view.SetWholeFrontImage(sprites[0]);
    case Face::Form::Classic: return view.SetClassicFrontImage(sprites[0], sprites[1], sprites[2], sprites[3]);
    case Face::Form::Empty: return view.SetClearClassicFrontImage(sprites[0]);
    case Face::Form::Color: return view.SetColorCardFrontImage(sprites[0], sprites[1], sprites[2]);
  }
}
}  // namespace

// The trigger on CardView catches cards that got their value before their view. Lily also counts
// when removed, because it changes the background of a classic card from "card_general" to
// "card_frog" and back.
Views::SetFrontCardImageSystem::SetFrontCardImageSystem(Ref<PlayFieldContext> playField,
                                                        Ref<Common::IAssetProvider> assets)
    : ReactiveEcsSystemController(
          playField,
          {M::AllOf(M::ClassicCard).Added(), M::AllOf(M::BigCard).Added(), M::AllOf(M::WildCard).Added(),
           M::AllOf(M::CardView).Added(), M::AllOf(M::AddNCard).Added(), M::AllOf(M::Cheese).Added(),
           M::AllOf(M::Mouse).Added(), M::AllOf(M::Squirrel).Added(), M::AllOf(M::ColorCard, M::CardSuitColor).Added(),
           M::AllOf(M::Lily).AddedOrRemoved(), M::AllOf(M::ReflectionCard).Added(), M::AllOf(M::WindmillCard).Added()}),
      _assets(std::move(assets)) {}

Task<> Views::SetFrontCardImageSystem::OnInitialize(CancellationToken) {
  Resources().Attach(_assets);
  // Loaded ahead into _sprites, so a wild card later finds its picture without a load.
  co_await GetSprite("cards_wild");
}

// Keeps each loaded sprite under its bare name, so further cards with the same part take it from
// the map. An empty name gives an empty sprite without asking the provider.
Task<Sprite> Views::SetFrontCardImageSystem::GetSprite(std::string name) {
  if (name.empty()) co_return Sprite();
  if (auto known = _sprites.find(name); known != _sprites.end()) co_return known->second;
  auto sprite = co_await _assets->LoadAsync<Sprite>(KeyOf(name), DisposeCancellation());
  co_return _sprites[name] = sprite;
}

// A card played by the windmill or sliced by a power-up keeps the front it has, even when one of
// the triggers fires.
bool Views::SetFrontCardImageSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardView() && !card.isPlayedByWindmillCard() && !card.isSlicedCardByPowerUp();
}
void Views::SetFrontCardImageSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // Each card loads on its own, so a slow sprite of one doesn't hold up the others.
  for (auto& card : cards) UpdateFace(card).Forget();
}

Task<> Views::SetFrontCardImageSystem::UpdateFace(PlayFieldEntity& card) {
  // The entity is held across the waits below, since the span it came from belongs to a call that
  // may have returned by then.
  Common::Ecs::EntityRef<PlayFieldEntity> held(card);
  // Numbers the updates of each card. If update 1 is still loading when update 2 starts, the count
  // is 2, and update 1 drops its result even if it finishes last.
  int index = held->CreationIndex(), update = ++_updates[index];
  Face face = FaceOf(*held);
  std::vector<Sprite> sprites;
  for (auto& name : face.Sprites) sprites.push_back(co_await GetSprite(name));
  // The view is asked for again because the card may have lost it during the wait.
  if (_updates[index] == update && held->hasCardView()) Show(face, sprites, *held->cardView().View);
}

// ---- backs

std::string Utils::GetBackCardName(CardBackType type, Common::GamePriceMode mode) {
  // The type of the back goes first; only types not listed here depend on the price mode.
  switch (type) {
    case CardBackType::WILD: return KeyOf("back_wild");
    case CardBackType::REMOVE_PLAYABLES: return KeyOf("back_windmill_card");
    case CardBackType::WILD_FRONT: return KeyOf("cards_wild");
    case CardBackType::LILY: return KeyOf("back_frog_card");
    case CardBackType::SURPRISE: return KeyOf("back_surprise_card");
    case CardBackType::ADD_CARDS: return KeyOf("back_pluscard");
    case CardBackType::CARROT: return KeyOf("back_carrot_card");
    default: break;
  }
  switch (mode) {
    case Common::GamePriceMode::Mode1: break;
    case Common::GamePriceMode::Mode2: return KeyOf("back_card_mode_2");
    case Common::GamePriceMode::Mode3: return KeyOf("back_card_mode_3");
  }
  // Serves Mode1 and also any mode without a case above.
  return KeyOf("back_backside");
}

// The price mode is read once, when the system is built; later changes of the option don't reach
// it.
Views::SetBackCardImageSystem::SetBackCardImageSystem(
    Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
    Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> costs)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CardBack, M::CardView).Added()}),
      _assets(std::move(assets)),
      _mode(costs->CurrentValue()->Mode) {}

Task<> Views::SetBackCardImageSystem::OnInitialize(CancellationToken) {
  Resources().Attach(_assets);
  return {};
}
bool Views::SetBackCardImageSystem::Filter(PlayFieldEntity& card) { return card.hasCardBack() && card.hasCardView(); }
void Views::SetBackCardImageSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) UpdateBack(card).Forget();
}
Task<> Views::SetBackCardImageSystem::UpdateBack(PlayFieldEntity& card) {
  Common::Ecs::EntityRef<PlayFieldEntity> held(card);
  auto key = Utils::GetBackCardName(held->cardBack().CardBack, _mode);
  auto sprite = co_await _assets->LoadAsync<Sprite>(key, DisposeCancellation());
  // Compares keys instead of counting updates as the fronts do. If a LILY back turns WILD during
  // the load, "back_frog_card" no longer matches and is dropped; if it has turned back to LILY,
  // the sprite is right after all.
  bool isStillWanted = Filter(*held) && Utils::GetBackCardName(held->cardBack().CardBack, _mode) == key;
  if (isStillWanted) held->cardView().View->SetBackImage(sprite);
}

}  // namespace Features::Playfield
