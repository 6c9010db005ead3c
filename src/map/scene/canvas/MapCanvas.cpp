/*
 * Passes on the clicks of the menu button and the credits meter, and works out how much of the
 * canvas the screen shows. SetScaleMatchMode stores that size when the canvas is enabled and after
 * each resize. ScreenWidth and its siblings read it, and through them the scroll limits of
 * MapCanvasScrollView; until the first valid size it is zero.
 */
#include "map/scene/canvas/MapCanvas.h"

#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "map/scene/canvas/MapArrowViews.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/finance/CreditsMeterView.h"

namespace Features::Map::Views {

void MapCanvas::Describe(Fields<MapCanvas>& f) {
  f("_scrollView", &MapCanvas::ScrollView);
  f("_arrows", &MapCanvas::Arrows);
  f("_outOfScreenMarkers", &MapCanvas::OutOfScreenMarkers);
  f("_creditsMeterView", &MapCanvas::CreditsMeter);
  f("_badgeAlignersView", &MapCanvas::BadgeAligners);
  f("_menuButton", &MapCanvas::_menuButton);
  f("_gemsMeterRoot", &MapCanvas::GemsMeterRoot);
  f("_decoCurrencyMeterRoot", &MapCanvas::DecoCurrencyMeterRoot);
  f("_socialButtonsRoot", &MapCanvas::SocialButtonsRoot);
  f("_missionsProgressContainer", &MapCanvas::MissionsProgressContainer);
  f("_harvestArea", &MapCanvas::HarvestArea);
  f("_harvestCreditsRoot", &MapCanvas::HarvestCreditsRoot);
  f("_harvestLeftParticlesRoot", &MapCanvas::HarvestLeftParticlesRoot);
  f("_harvestRightParticlesRoot", &MapCanvas::HarvestRightParticlesRoot);
  f("_doubleHarvestParticlesRoot", &MapCanvas::DoubleHarvestParticlesRoot);
}

// OnDisabled clears the list, so enabling the canvas again doesn't raise an event twice for one
// click.
void MapCanvas::OnEnabled() {
  _subscriptions.push_back(_menuButton->Clicked.Subscribe(this, [this] { OnMenuClick(); }));
  _subscriptions.push_back(CreditsMeter->Clicked.Subscribe(this, [this] { CreditsClicked(); }));
  _subscriptions.push_back(Engine::Screen::Resized.Subscribe(this, [this] { SetScaleMatchMode(); }));
  // Resized only tells of later changes; the size at hand is taken here.
  SetScaleMatchMode();
}

// Asks the Canvas component at each call, so a camera set with SetUICamera is seen without a copy
// to keep in step.
Engine::Camera* MapCanvas::UICamera() const { return Owner().Get<Engine::Canvas>()->ViewCamera(); }
void MapCanvas::SetUICamera(Engine::Camera& uiCamera) { Owner().Get<Engine::Canvas>()->SetCamera(uiCamera); }

// Half of the width the scaler is designed for, not of the visible width; ScreenHalfWidth() gives
// the latter.
float MapCanvas::ReferenceHalfWidth() const { return Owner().Get<Engine::CanvasScaler>()->ReferenceResolution().x / 2; }

void MapCanvas::SetScaleMatchMode() {
  constexpr float kHeightOfWideScreens = 1152, kWidthOfUsualScreens = 2048;
  auto pixels = Engine::Screen::Size();
  // Keeps the former size and avoids a division by zero while the screen has no extent.
  if (pixels.x < 1 || pixels.y < 1) return;
  float aspect = pixels.x / pixels.y;
  bool isWide = Common::CanvasExtension::IsWideScreenRatio(aspect);
  // One side is fixed and the other follows from the aspect. If 2400 by 1080 counts as wide, it
  // gives 2560 by 1152; 1600 by 1200, if not wide, gives 2048 by 1536.
  _screenSize = isWide ? Engine::vec2(aspect * kHeightOfWideScreens, kHeightOfWideScreens)
                       : Engine::vec2(kWidthOfUsualScreens, kWidthOfUsualScreens / aspect);
  // 1 matches the height and 0 the width. It has to be the side that is fixed above, or
  // _screenSize would not agree with what the scaler shows.
  Owner().Get<Engine::CanvasScaler>()->SetMatchWidthOrHeight(isWide ? 1 : 0);
}

}  // namespace Features::Map::Views
