#pragma once
#include "base/Fields.h"
#include "base/Task.h"
#include "engine/Forward.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace Common {
class Audio;
}
namespace Engine {
class Animator;
class CanvasGroup;
class ScrollView;
}  // namespace Engine

namespace Features::Store {

/// The shop's scrolled row of columns, with its shadows and sounds. A position is how far the content is scrolled to
/// the left.
class StoreStripView : public Engine::Component {
 public:
  Engine::Node& Content() const;
  /// The columns begin right of the offset and vanish there. The strip waits outside of the screen for its opening.
  void Arrange(int columnsCount, float leftOffset);
  /// Slides in, a little too far, and back to the column. From then on the player can scroll.
  Task<> AnimateScroll(int column, CancellationToken token);
  Task<> AnimateScrollToFitProduct(Engine::Link<Engine::Node> product, CancellationToken token);

  int MostLeftColumnShown() const { return _mostLeftColumn.value_or(0); }
  int MostRightColumnShown() const { return _mostRightColumn; }
  static void Describe(Fields<StoreStripView>& f);

 protected:
  void OnUpdate() override;

 private:
  struct Shadow {
    Engine::Link<Engine::Animator> Animator;
    bool IsShown = false;
    void Show(bool isShown);
  };

  float Position() const;
  float ScrollableWidth() const;
  void FitContent();
  void SetScrollOn(bool isOn);
  Task<> MoveScrollTo(float position, float seconds, Engine::Ease ease, CancellationToken token);
  void UpdateShownIndexes();
  void ProcessScrollSounds();
  void SoundAtBorder(float overshoot, bool& isReached);

  Engine::Link<Engine::ScrollView> _scrollView;
  Engine::Link<Engine::CanvasGroup> _scrollCanvasGroup;
  Engine::Link<Engine::Animator> _leftShadowAnim, _rightShadowAnim;
  Engine::Link<Common::Audio> _cantScroll, _columnChanged;

  Shadow _leftShadow, _rightShadow;
  float _leftOffset = 0;
  int _columnsCount = 0, _currentColumn = 0, _mostRightColumn = 0;
  std::optional<int> _mostLeftColumn;
  bool _isScrollOn = false, _isLeftBorderReached = false, _isRightBorderReached = false;
};

}  // namespace Features::Store
