#include "playfield/views/cards/TournamentEnergyView.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Text.h"

namespace Features::Playfield::Views {

void TournamentEnergyView::Describe(Fields<TournamentEnergyView>& f) {
  f("_amountText", &TournamentEnergyView::_amountText);
  f("_sortingGroup", &TournamentEnergyView::_sortingGroup);
}

void TournamentEnergyView::SetEnergyAmount(int amount) { _amountText->Set(std::to_string(amount)); }

void TournamentEnergyView::SetSortingOrder(int cardOrder) {
  constexpr int kAboveCard = 20;
  _sortingGroup->SetOrder(cardOrder + kAboveCard);
}

void TournamentEnergyView::SetSortingLayerID(int layer) {
  _sortingGroup->SetSorting({layer, _sortingGroup->Sorting().Order});
}

}  // namespace Features::Playfield::Views
