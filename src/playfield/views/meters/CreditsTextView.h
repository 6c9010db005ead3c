#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"

namespace Engine {
class CanvasGroup;
class SortingGroup;
class Text;
}  // namespace Engine

namespace Features::Playfield::Views {

/// Credits earned at a place of the board: they appear there, drift away and fade. Taken from a pool.
class CreditsTextView : public Engine::Component {
 public:
  void SetSorting(int layer, int order);  ///< it lies above what has this order itself
  /// A multiplier up to 1 isn't shown. All times are in seconds; it ends half a duration after its last fade began.
  Task<> AnimateScore(float score, float multiplier, float duration, Engine::vec3 offset, float delay,
                      CancellationToken token);
  static void Describe(Fields<CreditsTextView>& f);

 private:
  Engine::Link<Engine::Text> _coinsText;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::SortingGroup> _sortingGroup;
  Engine::Sprite _icon;  // keeps the atlas loaded that the text takes it from
};

}  // namespace Features::Playfield::Views
