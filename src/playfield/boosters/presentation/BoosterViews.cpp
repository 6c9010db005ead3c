/*
 * Shared helpers that load a booster's sound and keep a card to one cancellable animation at a
 * time.
 */
#include "playfield/boosters/presentation/BoosterViews.h"

#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"

namespace Features::Playfield {

Task<Ref<LevelSound>> LoadLevelSound(BoosterViewNeeds needs, std::string config, std::string channel,
                                     CancellationToken token) {
  auto sound = std::make_shared<LevelSound>(needs.Assets, needs.Audio, std::move(config), std::move(channel));
  co_await sound->Load(token);
  co_return sound;
}

CancellationToken BeginCardAnimation(PlayFieldEntity& card, Data::Cards::CardAnimationType type) {
  // The old source is cancelled before it is replaced; afterwards nobody could reach it here, and
  // two animations would pull at one view.
  if (card.hasCardCancellationTokenSource()) card.cardCancellationTokenSource().Value->Cancel();
  CancellationSource source;
  card.ReplaceCardCancellationTokenSource(source);
  card.ReplaceCardAnimationType(type);
  return source.Token();
}
// Removes just the type. The cancellation source stays on the card until the next
// BeginCardAnimation cancels and replaces it.
void EndCardAnimation(PlayFieldEntity& card) {
  if (card.hasCardAnimationType()) card.RemoveCardAnimationType();
}
void SetParentToStackCard(PlayFieldEntity& card, const PlayfieldCanvas& canvas) {
  card.cardView().View->Owner().SetParent(canvas.StackTransform());
}

}  // namespace Features::Playfield
