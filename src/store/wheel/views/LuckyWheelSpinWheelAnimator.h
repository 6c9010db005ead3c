#pragma once
#include <vector>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"

namespace Features::LuckyWheel {

/// The turns after which the pointer stands on the wedge. It turns clockwise; the wedges count the other way round.
float GetSpinTarget(int wedge);
/// The wedge that the pointer is over after so many turns.
int GetWedgeAt(float turns);

/// The disc stands still; the pointer turns, and a light jumps with it from wedge to wedge.
class LuckyWheelSpinWheelBaseAnimator : public Engine::Component {
 public:
  static constexpr float Step = 45;  ///< degrees of a wedge

  Event<> SectorChanged;
  /// The light of the winning wedge has blinked.
  Event<> SectorVisibilityChanged;
  Engine::Link<Engine::Animator> Animator;

  float Rotate() const { return _rotate; }
  void SetRotate(float turns);
  virtual void BeginRotation() = 0;
  /// Plays for the wedge under the pointer.
  virtual Task<> PlayWin(bool isBlack, CancellationToken token) = 0;

  static void Describe(Fields<LuckyWheelSpinWheelBaseAnimator>& f);

 protected:
  virtual void UpdateHighlight(int wedge) = 0;

 private:
  Engine::Link<Engine::Node> _arrow;
  float _rotate = 0;
};

class LuckyWheelSpinWheelAnimator : public LuckyWheelSpinWheelBaseAnimator {
 public:
  void BeginRotation() override { _highlightObject->SetActive(true); }
  Task<> PlayWin(bool isBlack, CancellationToken token) override;
  static void Describe(Fields<LuckyWheelSpinWheelAnimator>& f);

 private:
  void UpdateHighlight(int wedge) override { _highlightObject->SetEuler({0, 0, Step * float(wedge)}); }

  Engine::Link<Engine::Node> _highlightObject;
};

class SuperLuckyWheelSpinWheelAnimator : public LuckyWheelSpinWheelBaseAnimator {
 public:
  void BeginRotation() override;
  Task<> PlayWin(bool isBlack, CancellationToken token) override;
  static void Describe(Fields<SuperLuckyWheelSpinWheelAnimator>& f);

 private:
  void UpdateHighlight(int wedge) override;

  std::vector<Engine::Link<SuperLuckyWheelEdgeView>> _highlightObjects;
  Engine::Link<Engine::ClipPlayer> _lights;
};

}  // namespace Features::LuckyWheel
