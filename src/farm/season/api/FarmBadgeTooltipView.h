#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"

namespace Engine {
class Animator;
class Image;
}  // namespace Engine

namespace Features::Farm {

/// A bubble above a badge that shows pictures of decorations one after the other. It is inactive in its template.
class FarmBadgeTooltipView : public Engine::Component {
 public:
  /// Does nothing while it is shown already.
  Task<> Show(std::vector<Engine::Sprite> pictures, CancellationToken token);
  static void Describe(Fields<FarmBadgeTooltipView>& f);

 private:
  Task<> RunDecoScroll(std::vector<Engine::Sprite> pictures, CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _decoImage1, _decoImage2;  // the one on show, and the next
  float _showDuration = 3;
};

}  // namespace Features::Farm
