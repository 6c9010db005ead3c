/*
 * Fits the league's canvas to the screen when it is created, and passes the UI camera through to
 * the Canvas component of the same node, keeping no copy of its own.
 */
#include "events/leagues/views/MasterLeagueCanvas.h"

#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"

namespace Features::MasterLeagues {

void MasterLeagueCanvas::Describe(Fields<MasterLeagueCanvas>& f) {
  f("_creditsMeterView", &MasterLeagueCanvas::CreditsMeter);
  f("_mainPopupContainer", &MasterLeagueCanvas::MainPopupContainer);
}

void MasterLeagueCanvas::OnCreated() {
  // Kept as a member so that the subscription lives as long as this component.
  _resized = Common::CanvasExtension::MatchScreen(*Owner().Get<Engine::CanvasScaler>());
}

void MasterLeagueCanvas::SetUICamera(Engine::Camera* camera) { Owner().Get<Engine::Canvas>()->SetCamera(camera); }
Engine::Camera* MasterLeagueCanvas::UICamera() const { return Owner().Get<Engine::Canvas>()->ViewCamera(); }

}  // namespace Features::MasterLeagues
