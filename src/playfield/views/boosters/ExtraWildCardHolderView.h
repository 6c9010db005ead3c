#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace Features::Playfield::Views {

/// The corner in which a wild card waits to be bought.
class ExtraWildCardHolderView : public Engine::Component {
 public:
  Engine::Node& WildCardHolderPosition() const { return *_wildCardHolderPosition; }  ///< holds the card
  Engine::Node& CanvasScale() const { return *_canvasScale; }                        ///< is scaled as the board is
  static void Describe(Fields<ExtraWildCardHolderView>& f);

 private:
  Engine::Link<Engine::Node> _wildCardHolderPosition, _canvasScale;
};

}  // namespace Features::Playfield::Views
