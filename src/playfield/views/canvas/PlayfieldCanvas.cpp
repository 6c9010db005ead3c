#include "playfield/views/canvas/PlayfieldCanvas.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/views/boosters/AddNCardView.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldBackgroundView.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/meters/StarMeterView.h"
#include "playfield/views/obstacles/LadderViews.h"
#include "playfield/views/obstacles/ReflectionCardView.h"
#include "playfield/views/obstacles/RopeViews.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/windows/info/InfoViews.h"

namespace Features::Playfield::Views {

void PlayfieldCanvas::Describe(Fields<PlayfieldCanvas>& f) {
  f("_playfieldCanvas", &PlayfieldCanvas::_playfieldCanvas);
  f("_playfieldBackgroundView", &PlayfieldCanvas::_playfieldBackgroundView);
  f("_fadeInContainer", &PlayfieldCanvas::_fadeInContainer);
  f("_playfieldTransform", &PlayfieldCanvas::_playfieldTransform).In("_fadeInContainer");
  f("_playfieldCodeBreakersTransform", &PlayfieldCanvas::_playfieldCodeBreakersTransform).In("_playfieldTransform");
  f("_locationViewTransform", &PlayfieldCanvas::_locationViewTransform).In("_fadeInContainer");
  f("_bottomElements", &PlayfieldCanvas::_bottomElements).In("_fadeInContainer");
  f("_stackTransform", &PlayfieldCanvas::_stackTransform).In("_fadeInContainer");
  f("_stackClickArea", &PlayfieldCanvas::_stackClickArea).In("_stackTransform");
  f("_trayTransform", &PlayfieldCanvas::_trayTransform).In("_fadeInContainer");
  f("_undoPriceView", &PlayfieldCanvas::_undoPriceView).In("_fadeInContainer");
  f("_plus5View", &PlayfieldCanvas::_plus5View).In("_fadeInContainer");
  f("_plus5PriceView", &PlayfieldCanvas::_plus5PriceView).In("_plus5View");
  f("_proposeFinishLevelView", &PlayfieldCanvas::_proposeFinishLevelView).In("_fadeInContainer");
  f("_extraWildCardHolderView", &PlayfieldCanvas::_extraWildCardHolderView);
  f("_extraWildCardPriceView", &PlayfieldCanvas::_extraWildCardPriceView).In("_extraWildCardHolderView");
  f("_addNCardSpeedUp", &PlayfieldCanvas::_addNCardSpeedUp);
  f("_creditsMeterView", &PlayfieldCanvas::_creditsMeterView);
  f("_gemsMeterRoot", &PlayfieldCanvas::_gemsMeterRoot);
  f("_decoCurrencyMeterRoot", &PlayfieldCanvas::_decoCurrencyMeterRoot);
  f("_gemsBasketRoot", &PlayfieldCanvas::_gemsBasketRoot);
  f("_starMeterView", &PlayfieldCanvas::_starMeterView);
  f("_streakMeterView", &PlayfieldCanvas::_streakMeterView);
  f("_menuButtonView", &PlayfieldCanvas::_menuButtonView);
  f("_menuButton", &PlayfieldCanvas::_menuButton).In("_menuButtonView");
  f("_scrollingViews", &PlayfieldCanvas::_scrollingViews);
  f("_ropesPlayfieldView", &PlayfieldCanvas::_ropesPlayfieldView).On("_playfieldTransform");
  f("_ladderUIView", &PlayfieldCanvas::_ladderUIView);
  f("_explosionCanvasGroups", &PlayfieldCanvas::_explosionCanvasGroups);
  f("_winCanvasGroups", &PlayfieldCanvas::_winCanvasGroups);
  f("_loseCanvasGroups", &PlayfieldCanvas::_loseCanvasGroups);
  f("_winStreakCanvasGroups", &PlayfieldCanvas::_winStreakCanvasGroups);
}

void PlayfieldCanvas::OnCreated() { Bind(_menuButton, OnOpenMenu); }

void PlayfieldCanvas::AfterReturnToPool() {
  _scrollingViews->ChangeScrollingViewState(false);
  _plus5View->View().Hide(true).Forget();
  _proposeFinishLevelView->View().Hide(true).Forget();
  for (auto* groups : {&_explosionCanvasGroups, &_loseCanvasGroups, &_winCanvasGroups}) {
    for (auto& group : *groups) {
      if (group) group->SetAlpha(1);
    }
  }
  for (auto& object : std::exchange(_objectsToDeleteAfterReturnToPool, {})) {
    if (object) object->Destroy();
  }
}

void PlayfieldCanvas::SetReflectionCardView(const Common::ViewTemplate<Reflection::ReflectionCardView>& view) {
  _reflectionCardView = Create(view, *_trayTransform);
  _reflectionCardView->TurnBackgroundOff(Data::Constants::DepthOrderConfiguration::ExtenderDepthOrder);
}

void PlayfieldCanvas::ShowProposeToLooseView(bool isPlus5Offered) {
  _proposeFinishLevelView->View().Show().Forget();
  if (isPlus5Offered) _plus5View->View().Show().Forget();
}
void PlayfieldCanvas::HideProposeToLooseView() {
  _proposeFinishLevelView->View().Hide().Forget();
  _plus5View->View().Hide().Forget();
}

Engine::Camera* PlayfieldCanvas::Camera() const { return _playfieldCanvas->ViewCamera(); }
void PlayfieldCanvas::SetCameraToPlayfieldCanvas(Engine::Camera& camera) {
  _playfieldCanvas->SetCamera(camera);
  _playfieldCanvas->SetPlaneDistance(PlaneDistance);
}

std::vector<std::pair<CardView*, Engine::BoxCollider*>> PlayfieldCanvas::PlayfieldCards() const {
  auto cards = _playfieldTransform->AllBelow<CardView>();
  std::ranges::sort(cards, {}, [](CardView* card) -> auto& { return card->Owner().Name(); });
  std::vector<std::pair<CardView*, Engine::BoxCollider*>> found;
  for (auto* card : cards) found.emplace_back(card, card->RootXY().Get<Engine::BoxCollider>());
  return found;
}

void PlayfieldCameraBackgroundCanvas::Describe(Fields<PlayfieldCameraBackgroundCanvas>& f) {
  f("_playfieldBackgroundCanvas", &PlayfieldCameraBackgroundCanvas::_playfieldBackgroundCanvas);
  f("backgroundContainer", &PlayfieldCameraBackgroundCanvas::_backgroundContainer);
}
void PlayfieldCameraBackgroundCanvas::SetCameraToPlayfieldCanvas(Engine::Camera& camera) {
  _playfieldBackgroundCanvas->SetCamera(camera);
}

}  // namespace Features::Playfield::Views
