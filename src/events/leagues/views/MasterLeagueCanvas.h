#pragma once
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Engine {
class Camera;
}

namespace Features::MasterLeagues {

/// What the league's screen stands on. Popups are placed below its node.
class MasterLeagueCanvas : public Engine::Component {
 public:
  Engine::Link<Common::CreditsMeterView> CreditsMeter;
  Engine::Link<Engine::Node> MainPopupContainer;

  void SetUICamera(Engine::Camera* camera);
  Engine::Camera* UICamera() const;
  static void Describe(Fields<MasterLeagueCanvas>& f);

 protected:
  void OnCreated() override;

 private:
  Subscription _resized;
};

}  // namespace Features::MasterLeagues
