/*
 * Connects the buttons of the popup's frame to its events and fills in the lucky card. The card's
 * holder and the rewards glitter start hidden, and stay so until SetLuckyCard or
 * EnableRewardsGlitterObject is called.
 */
#include "events/tournaments/api/TournamentView.h"

#include "engine/scene/LinkFields.h"

namespace Features::Tournaments {

void TournamentView::Describe(Fields<TournamentView>& f) {
  f.Base<TournamentStateBaseView>();
  f("_fadeButton", &TournamentView::_fadeButton);
  f("_infoButton", &TournamentView::_infoButton);
  f("_statesHolder", &TournamentView::_statesHolder);
  f("_rewardsGlitterObject", &TournamentView::_rewardsGlitterObject);
  f("_timer", &TournamentView::_timer);
  f("_luckyCardHolder", &TournamentView::_luckyCardHolder);
  f("_blackCard", &TournamentView::_blackCard);
  f("_redCard", &TournamentView::_redCard);
  f("_luckyCardPoints", &TournamentView::_luckyCardPoints);
}

void TournamentView::OnCreated() {
  TournamentStateBaseView::OnCreated();
  // Shares the event of the close button, so a listener can't tell the two apart.
  Bind(_fadeButton, OkClicked);
  Bind(_infoButton, InfoClicked);
  _luckyCardHolder->SetActive(false);
  _rewardsGlitterObject->SetActive(false);
}

// Switches the holder on and sets both colours from one config; 10 points read "+10".
void TournamentView::SetLuckyCard(const LuckyCardSpritesConfig& sprites, std::int32_t points) const {
  _luckyCardHolder->SetActive(true);
  _redCard->SetCardFront(sprites.BigRedSprite, sprites.SmallRedSprite);
  _blackCard->SetCardFront(sprites.BigBlackSprite, sprites.SmallBlackSprite);
  _luckyCardPoints->Set("+" + std::to_string(points));
}

}  // namespace Features::Tournaments
