/*
 * Puts the glade's badge on the map, fills it with the progress of one pyramid and opens that
 * pyramid on a click. The controller tries once when it starts and again on each update of the
 * feature flags, until one attempt finds the feature available.
 */
#include "farm/glade/entrance/GladeLobbyBadge.h"

#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "farm/glade/rules/GladePrizes.h"
#include "map/scene/loading/MapAssets.h"

namespace Features::GoldenGlade {

void GladeLobbyBadgeView::Describe(Fields<GladeLobbyBadgeView>& f) {
  f.Base<BadgeView>();
  f("_badgeProgressBar", &GladeLobbyBadgeView::_badgeProgressBar);
  f("_fruitImage", &GladeLobbyBadgeView::_fruitImage);
  f("_progressBarText", &GladeLobbyBadgeView::_progressBarText);
}

void GladeLobbyBadgeView::SetProgress(int won, int levels) {
  // Five wins of 15 read "5/15".
  _progressBarText->Set(std::to_string(won) + "/" + std::to_string(levels));
  _badgeProgressBar->SetValue(float(won));
}

void GladeLobbyBadgeView::SetFruitImage(const Engine::Sprite& fruit) { _fruitImage->SetPicture(fruit); }

Task<> GladeLobbyBadgeController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  // On a first run the flags come after the map.
  Listen(_use.Flags->OnUpdateFeatures, [this, token] { ShowBadge(token).Forget(); });
  return ShowBadge(token);
}

Task<> GladeLobbyBadgeController::ShowBadge(CancellationToken token) {
  // The order matters: while the feature is unavailable the exchange is not reached, so a later
  // flag update can try again. The mark is set before the first await, which keeps an update
  // during loading from adding a second badge.
  if (!_use.Status->IsFeatureAvailable() || std::exchange(_isShown, true)) co_return;
  auto badge = co_await Assets().LoadAsync<GladeLobbyBadgeView>("GladeLobbyBadge", token);
  token.ThrowIfCancelled();
  Engine::Link<GladeLobbyBadgeView> view = _use.Aligner->AddBadge(badge, Common::BadgeType::GoldenGlade);
  if (!view) co_return;
  Listen(view->OnBadgeClick, &GladeLobbyBadgeController::OpenGlade);
  auto crops = _use.Progress.Crops->Get();
  int crop = GetGladeToVisit(*crops);
  view->SetProgress(GetNumberOfWonLevelsInGlade(*crops, crop), GetNumberOfLevelsInGlade(crop));
  // The fruit picture is optional. If it fails to load, the badge stays with its progress and
  // click handler; cancellation is not logged as an error.
  try {
    auto fruit = co_await Map::LoadCropFruitSprite(Assets(), Common::CropType(crop), token);
    view->SetFruitImage(fruit);
  } catch (const OperationCanceled&) {
  } catch (...) {
    Logger().Error("Loading fruit sprite failed.", std::current_exception());
  }
}

void GladeLobbyBadgeController::OpenGlade() {
  // The crop is chosen anew at the click, because progress may have changed since the badge was
  // filled.
  int crop = GetGladeToVisit(*_use.Progress.Crops->Get()), map = GetGladeMapIndexByCropIndex(crop);
  // The page is the crop's distance from the first crop of its map: crop 11, the first on map 1,
  // opens page 0 there.
  _use.Observer->LoadGladeStateOperationCalled(
      Common::RootGladeStatePayload::GoToGladeFromMap(map, crop - GetStartGladeCropIndex(map)));
}

}  // namespace Features::GoldenGlade
