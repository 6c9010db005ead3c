#include "playfield/views/cards/TournamentEnergyView.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Text.h"

namespace Features::Playfield::Views {

void TournamentEnergyView::Describe(Fields<TournamentEnergyView>& f) {
  f("_amountText", &TournamentEnergyView::_amountText);
  f("_sortingGroup", &TournamentEnergyView::_sortingGroup);
}

void TournamentEnergyView::Show(int energy, glm::vec3 place, int cardOrder) {
  constexpr int kDefaultLayer = 0, kAboveCard = 20;
  _amountText->Set(std::to_string(energy));
  Owner().SetWorldPosition(place);
  _sortingGroup->SetSorting({kDefaultLayer, cardOrder + kAboveCard});
}

}  // namespace Features::Playfield::Views
