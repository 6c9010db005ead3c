#pragma once
#include <functional>
#include <vector>

class IRandom;
class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
namespace Cards {
struct CardProperty;
}
}  // namespace Data
namespace CardGenerator {
struct ICardGenerator;
}

// Cards that join the stack during a level. Each belongs to the entity that brought it, an add-N card or a streak's
// reward, and has a number there. An undo hides it; when the same comes again it is shown again, with its old value.

namespace Extensions {

using Data::LevelPropertyBase;
using Data::Cards::CardProperty;

// ---- the next card of a kind. They are kept with the deal: the same place gets the same card again. A reference holds
// until the next call.
CardProperty& GetNextExtraClassicCardProperty(PlayFieldContext& playField, CardGenerator::ICardGenerator& generator,
                                              LevelPropertyBase& level);
CardProperty& GetNextRandomClassicCardProperty(CardGenerator::ICardGenerator& generator, LevelPropertyBase& level,
                                               PlayFieldContext& playField, IRandom& random);
CardProperty& GetNextWildCardProperty(LevelPropertyBase& level, PlayFieldContext& playField, IRandom& random);

// ---- its place, counted from the tray card
/// Behind at least one other card and among those that are seen, if there are enough.
int GetNewRandomStackOrder(PlayFieldContext& playField, IRandom& random);
/// Takes the place that the card remembers, when that still fits.
void SetStackCardIndexAtRandomVisiblePosition(PlayFieldContext& playField, PlayFieldEntity& entity, CardProperty& card,
                                              IRandom& random);
/// It is drawn next.
void SetStackCardIndexAsLast(PlayFieldContext& playField, PlayFieldEntity& entity);

// ---- the cards
/// Shows so many cards of the adding entity, the last first; `onCreated` gives each its place in the stack.
void SetupExtraStackCards(PlayFieldContext& playField, const std::function<CardProperty&()>& getNext,
                          const std::function<void(PlayFieldEntity& card, CardProperty& property)>& onCreated,
                          PlayFieldEntity& adding, int count);
/// A hidden one, still without a place in the stack.
PlayFieldEntity& GenerateExtraStackCard(PlayFieldContext& playField, const CardProperty& property,
                                        PlayFieldEntity& adding, int index);

enum class ExtraCards { All, Hidden };
// None where there are none.
PlayFieldEntity* TryGetExtraStackCard(PlayFieldContext& playField, const PlayFieldEntity& adding, int index,
                                      ExtraCards which);
/// The highest number first.
std::vector<PlayFieldEntity*> TryGetAllExtraStackCards(PlayFieldContext& playField, const PlayFieldEntity& adding,
                                                       ExtraCards which);
/// The lowest numbers, in their order.
std::vector<PlayFieldEntity*> TryGetExtraStackCards(PlayFieldContext& playField, const PlayFieldEntity& adding,
                                                    int count, ExtraCards which);

}  // namespace Extensions
}  // namespace Features::Playfield
