#pragma once
#include <glm/vec3.hpp>

#include "base/Fields.h"
#include "engine/scene/Component.h"

namespace Engine {
class SortingGroup;
class Text;
}  // namespace Engine

namespace Features::Playfield::Views {

/// The energy that a tournament's lucky card has earned, as a number at the card.
class TournamentEnergyView : public Engine::Component {
 public:
  /// Lies above everything of the card that has this order.
  void Show(int energy, glm::vec3 place, int cardOrder);
  static void Describe(Fields<TournamentEnergyView>& f);

 private:
  Engine::Link<Engine::Text> _amountText;
  Engine::Link<Engine::SortingGroup> _sortingGroup;
};

}  // namespace Features::Playfield::Views
