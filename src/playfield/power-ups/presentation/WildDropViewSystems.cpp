/*
 * Dresses the wild drop cards and deals them in. The view is added first, with the card switched
 * off; the deal then waits for the world's request and runs over the cards that have the view.
 * Later a sound goes with such a card from the playfield to the tray.
 */
#include "playfield/power-ups/presentation/WildDropViewSystems.h"

#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::WildDrop::Visual {

PowerUpWildDropInitializeViewSystem::PowerUpWildDropInitializeViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "WildDropView", M::AllOf(M::WildDropCard, M::CardView).NoneOf(M::WildDropView)) {}
void PowerUpWildDropInitializeViewSystem::SetView(PlayFieldEntity& card) {
  auto& view = *card.cardView().View;
  view.HideShadow();
  view.Owner().SetActive(false);
  card.AddWildDropView(view.AddOn(Template, Views::CardView::Place::Card));
  card.isRequireCardUnfoldAnimation(true);
}

Task<> PowerUpWildDropViewSystem::Perform(CancellationToken token) {
  constexpr float kMidSoundDelay = 0.4f;
  // The group is read only after the request, so cards that got their view while this waited are
  // dealt too.
  co_await WaitUntil([this] { return PlayField->isRequestToVisualApplyPowerUpWildDrop(); }, token);
  auto dress = [&](PlayFieldEntity& card, Extensions::ExtraCardDeal& deal) {
    auto view = card.wildDropView().WildDropView;
    deal.Sounds = view;
    deal.Particles = view->WildDropParticlesView();
    // CardIndex counts from 0, so only the last card plays it: of 3 cards, the one with index 2.
    if (deal.CardIndex + 1 == deal.NumberOfCards) view->PlayWildDropMidSound(kMidSoundDelay, token);
  };
  // dress holds references into this frame; awaiting the deal here keeps them valid.
  co_await DealFromOutside(*PlayField, *_canvas, PlayField->GetGroup(M::WildDropView), dress, token);
}

PlayAudioWildCardAutoplaySystem::PlayAudioWildCardAutoplaySystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField,
                                  {M::AllOf(M::WildDropCard, M::PlayedCard, M::CardAnimationType).Added()}),
      _use(std::move(needs)) {}
Task<> PlayAudioWildCardAutoplaySystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _sound = co_await LoadLevelSound(_use, "UndoAudioConfig", "WildCardAutoplayAudioChannel", token);
}
bool PlayAudioWildCardAutoplaySystem::Filter(PlayFieldEntity& card) {
  // Asks for the type again, as it may have gone since the card was collected.
  return _use.PlayField->hasPlayedPlayfieldCardsInARow() && card.hasCardAnimationType() &&
         card.cardAnimationType().Value == Data::Cards::CardAnimationType::PlayfieldToTray;
}

}  // namespace Features::Playfield::PowerUps::WildDrop::Visual
