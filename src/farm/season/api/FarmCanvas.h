#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Tween.h"

namespace Engine {
class Button;
class Camera;
class CanvasGroup;
}  // namespace Engine
namespace Common {
class BadgeAlignersView;
class CreditsMeterView;
}  // namespace Common

namespace Features::Farm {

/// The canvas above a farm. Popups are its children, and aren't faded with its own elements. Ask the container for it
/// while the farm is shown.
class FarmCanvas : public Common::ViewWithButtons {
 public:
  static constexpr float ShowTime = 0.5f, HideTime = 0.5f;

  Event<> CrossButtonClick;

  Engine::Link<Common::CreditsMeterView> CreditsMeterView;
  Engine::Link<Common::BadgeAlignersView> BadgeAlignersView;
  // A farm's canvas may lack any of these.
  Engine::Link<Engine::Node> GemsMeterRoot, DecoCurrencyMeterRoot;
  Engine::Link<Engine::Node> ProgressBarPlaceholder, BigPrizeBadgePlaceholder, RecompletionPlaceholder;

  void SetUICamera(Engine::Camera* camera);
  // The later call wins. What is hidden can't be pressed.
  Task<> Show() { return Fade(true); }
  Task<> Hide() { return Fade(false); }

  static void Describe(Fields<FarmCanvas>& f);

 protected:
  void OnCreated() override;

 private:
  void SetScaleMatchMode();
  Task<> Fade(bool isShown);

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Button> _crossButton;
  bool _isShown = true;
  Engine::Tween _fade;
  Subscription _resized;
};

}  // namespace Features::Farm
