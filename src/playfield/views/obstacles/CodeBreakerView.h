#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"
#include "playfield/data/SpecialCards.h"

namespace Engine {
class CanvasGroup;
class SortingGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
}

namespace Features::Playfield::Views::CodeBreaker {

/// How the slots of a lock show values.
struct LockSigns {
  std::vector<Engine::Sprite> Faces, Suits, Colors;  ///< by their enumerations
  std::vector<Engine::vec4> Inks;                    ///< of a face: in any colour, in black, in red
  static void Describe(Fields<LockSigns>& f);
};

/// One slot of a lock: the face, suit or colour that a card must have.
class LockDigitView : public Engine::Component {
 public:
  Event<> OnHidden;  ///< its fade-out has ended

  bool IsOccupied() const { return _isOccupied; }
  bool IsShown() const { return _isShown; }
  Engine::vec3 Position() const { return Owner().WorldPosition(); }
  void Setup(const Data::Cards::CardValue& value, const LockSigns& signs);
  void Show();
  void Hide(bool isForced);
  void OnAnimationCompleted() { OnHidden(); }

  static void Describe(Fields<LockDigitView>& f);

 private:
  Engine::Link<Common::CanvasSpriteRenderer> _symbolImage, _suitImage;
  bool _isOccupied = false, _isShown = false;
};

/// The clouds over the side of the board that a lock closes.
class CodeBreakerCloudsView : public Engine::Component {
 public:
  Engine::CanvasGroup& CloudsCanvasGroup() const { return *_cloudsCanvasGroup; }
  void SetDirection(Data::CodeBreaker::DirectionType direction);
  // The newest one wins.
  Task<> Show(CancellationToken token) { return Fade(true, token); }
  Task<> Hide(CancellationToken token) { return Fade(false, token); }

  static void Describe(Fields<CodeBreakerCloudsView>& f);

 private:
  Task<> Fade(bool isShown, CancellationToken token);

  Engine::Link<Engine::Node> _cloudsParent;  // its clouds lie to the right
  Engine::Link<Engine::CanvasGroup> _cloudsCanvasGroup;
  float _fadingDuration = 0.5f;
  bool _isShown = true;
  CancellationSource _tokenSource;
};

/// A padlock with a column of slots, as long as its code. A value is known by its address, so equal ones have a slot
/// each; it keeps its slot for the whole level.
class CodeBreakerView : public Engine::Component {
 public:
  using Value = const Data::Cards::CardValue*;

  Engine::Node& CodeBreakerLayoutTransform() const {
    return *_codeBreakerLayoutTransform;
  }  ///< the lock without its clouds
  CodeBreakerCloudsView& Clouds() const { return *_clouds; }
  Engine::SortingGroup& SortingGroup() const { return *_lockSortingGroup; }
  Engine::SortingGroup& CloudsSortingGroup() const { return *_cloudsSortingGroup; }
  Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }

  // These run by themselves; the newest wins.
  void Show(CancellationToken token);
  void Hide(CancellationToken token);
  void SetVisible(CancellationToken token) { Fade(1, token); }
  void SetSemiVisible(CancellationToken token) { Fade(_semiVisibleAlpha, token); }

  /// Shows the lock with these values, and all others as broken.
  void ForceShow(const std::vector<Value>& values, CancellationToken token);
  /// Breaks one value; after the last one the lock goes.
  Task<> PlayDeltaAnim(Value value, bool isCompleted, CancellationToken token);
  /// The position counts in the world. A value without a slot has the lock's middle.
  Engine::vec3 GetTargetPosition(Value value) const;

  static void Describe(Fields<CodeBreakerView>& f);

 private:
  LockDigitView* SlotOf(Value value) const;
  void GiveSlot(Value value);
  void Arrange();
  void Fade(float alpha, CancellationToken token);

  Engine::Link<Engine::Node> _codeBreakerLayoutTransform, _body;
  Engine::Link<CodeBreakerCloudsView> _clouds;
  Engine::Link<Engine::SortingGroup> _lockSortingGroup, _cloudsSortingGroup;
  std::vector<Engine::Link<LockDigitView>> _lockDigitViews;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  float _fadingDuration = 0.5f, _semiVisibleAlpha = 0.5f;
  LockSigns _signs;
  float _slotDistance = 119, _bodyMargin = 60;

  std::vector<Value> _values;  // by slot
  std::vector<Subscription> _slotsHidden;
  bool _isShown = true, _digitAnimationInProgress = false;
  CancellationSource _tokenSource;
};

}  // namespace Features::Playfield::Views::CodeBreaker
