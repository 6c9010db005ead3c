#include "playfield/card-generator/ExtraStackCards.h"

#include "base/Random.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/core/SetCard.h"
#include "playfield/data/LevelProperty.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Extensions {

using Data::Cards::CardExtraType;

/// The generation group whose rules they follow.
constexpr int kGroupOfExtraCards = 1;

/// The one behind those of its kind that are in play. `fill` gives a new one its value.
template <class F>
static CardProperty& GetNext(PlayFieldContext& playField, const Common::Ecs::Matcher& kind,
                             std::vector<CardProperty>& known, F fill) {
  auto inPlay = size_t(playField.GetGroup(kind.NoneOf(M::HiddenCard)).Count());
  if (inPlay < known.size()) return known[inPlay];
  CardProperty card;
  card.GroupIndex = kGroupOfExtraCards;
  fill(card);
  return known.emplace_back(card);
}

CardProperty& GetNextExtraClassicCardProperty(PlayFieldContext& playField, CardGenerator::ICardGenerator& generator,
                                              LevelPropertyBase& level) {
  return GetNext(playField, M::AllOf(M::AddNCardAddedCard), level.ExtraCardsByAddNCard,
                 [&](CardProperty& card) { generator.GenerateCardProperty(level, card); });
}
CardProperty& GetNextRandomClassicCardProperty(CardGenerator::ICardGenerator& generator, LevelPropertyBase& level,
                                               PlayFieldContext& playField, IRandom& random) {
  return GetNext(playField, M::AllOf(M::StreakCardRewardAddedCard, M::ClassicCard), level.ExtraCardsByStreakRandom,
                 [&](CardProperty& card) {
                   card.StackOrder = GetNewRandomStackOrder(playField, random);
                   generator.GenerateCardProperty(level, card);
                 });
}
CardProperty& GetNextWildCardProperty(LevelPropertyBase& level, PlayFieldContext& playField, IRandom& random) {
  return GetNext(playField, M::AllOf(M::StreakCardRewardAddedCard, M::WildCard), level.ExtraCardsByStreakWild,
                 [&](CardProperty& card) {
                   card.ExtraType = CardExtraType::WILD;
                   card.StackOrder = GetNewRandomStackOrder(playField, random);
                 });
}

/// The last place for an extra card when so many cards are left.
static int GetLastPlace(PlayFieldContext& playField, int left) {
  return std::min(left - 1, playField.maxVisibleStackCards().Value - 2);
}

int GetNewRandomStackOrder(PlayFieldContext& playField, IRandom& random) {
  int left = playField.GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard, M::PlayedCard)).Count();
  return left < 2 ? left : random.Next(1, std::max(1, GetLastPlace(playField, left)));
}

static void SetStackOrder(PlayFieldContext& playField, PlayFieldEntity& entity, int place) {
  int order = playField.trayCardEntity()->playedCard().StackCardIndex + 1 + place;
  if (!entity.hasStackCard() || entity.stackCard().Order != order) entity.ReplaceStackCard(order);
}

void SetStackCardIndexAtRandomVisiblePosition(PlayFieldContext& playField, PlayFieldEntity& entity, CardProperty& card,
                                              IRandom& random) {
  int left = playField.GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard, M::PlayedCard, M::CarrotCard)).Count();
  int last = GetLastPlace(playField, left);
  if (card.StackOrder < 1 || card.StackOrder > last) {
    card.StackOrder = left < 2 ? left : random.Next(1, std::max(1, last));
  }
  SetStackOrder(playField, entity, card.StackOrder);
}
void SetStackCardIndexAsLast(PlayFieldContext& playField, PlayFieldEntity& entity) {
  SetStackOrder(playField, entity, 0);
}

void SetupExtraStackCards(PlayFieldContext& playField, const std::function<CardProperty&()>& getNext,
                          const std::function<void(PlayFieldEntity& card, CardProperty& property)>& onCreated,
                          PlayFieldEntity& adding, int count) {
  for (int index = count - 1; index >= 0; --index) {
    auto& property = getNext();
    auto* hidden = TryGetExtraStackCard(playField, adding, index, ExtraCards::Hidden);
    auto& card = hidden ? *hidden : GenerateExtraStackCard(playField, property, adding, index);
    if (onCreated) onCreated(card, property);
    card.isRequestCreateUndoStep(true);  // first: it records the board as it is now
    card.isHiddenCard(false);
    card.isVisibleCardView(false);
  }
}

PlayFieldEntity& GenerateExtraStackCard(PlayFieldContext& playField, const CardProperty& property,
                                        PlayFieldEntity& adding, int index) {
  auto& card = playField.CreateEntity();
  SetCard(card, property);
  if (adding.hasCardRotation()) card.AddCardRotation(adding.cardRotation().Angle);
  card.AddExtraStackCard(adding.CreationIndex(), index);
  card.isHiddenCard(true);
  card.isAlwaysShowFront(card.isWildCard());
  return card;
}

std::vector<PlayFieldEntity*> TryGetAllExtraStackCards(PlayFieldContext& playField, const PlayFieldEntity& adding,
                                                       ExtraCards which) {
  std::vector<PlayFieldEntity*> found;
  for (auto& card : GetEntitiesWithExtraStackCard(playField, adding.CreationIndex())) {
    if (which == ExtraCards::All || card.isHiddenCard()) found.push_back(&card);
  }
  std::ranges::sort(found, std::greater(), [](auto* card) { return card->extraStackCard().Index; });
  return found;
}
std::vector<PlayFieldEntity*> TryGetExtraStackCards(PlayFieldContext& playField, const PlayFieldEntity& adding,
                                                    int count, ExtraCards which) {
  auto found = TryGetAllExtraStackCards(playField, adding, which);
  std::ranges::reverse(found);
  found.resize(std::min(found.size(), size_t(std::max(count, 0))));
  return found;
}
PlayFieldEntity* TryGetExtraStackCard(PlayFieldContext& playField, const PlayFieldEntity& adding, int index,
                                      ExtraCards which) {
  for (auto& card : GetEntitiesWithExtraStackCard(playField, adding.CreationIndex())) {
    if (card.extraStackCard().Index == index && (which == ExtraCards::All || card.isHiddenCard())) return &card;
  }
  return nullptr;
}

}  // namespace Features::Playfield::Extensions
