/*
 * Draws the bar and the package counter of the download popup. The owner calls SetMaxPackages
 * first, then UpdatePackageCounterText as each package begins and UpdateProgress while it loads.
 * The close button only raises OnClose.
 */
#include "map/scene/download/DownloadView.h"

#include "engine/scene/LinkFields.h"
#include "presentation/localization/Terms.h"

namespace Features::Map::Views {

void DownloadView::Describe(Fields<DownloadView>& f) {
  f("_closeButton", &DownloadView::_closeButton);
  f("_progressBar", &DownloadView::_progressBar);
  f("_progressBarText", &DownloadView::_progressBarText);
}

void DownloadView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_closeButton, OnClose);
}

void DownloadView::SetMaxPackages(int maxPackages) {
  // Starts at 0, so the first UpdatePackageCounterText shows package 1.
  _packageCounter = 0;
  _maxPackages = maxPackages;
  ShowCounter().Forget();
  UpdateProgress(0);
}

void DownloadView::UpdatePackageCounterText() {
  ++_packageCounter;
  ShowCounter().Forget();
}

void DownloadView::UpdateProgress(float progress) {
  constexpr float kMinProgressWidth = 244, kMaxProgressWidth = 888;
  // Progress 0 still leaves a bar 244 wide, and 0.5 gives 566. Nothing is clamped: values above 1
  // would make it wider than 888.
  _progressBar->SetSize({std::lerp(kMinProgressWidth, kMaxProgressWidth, progress), _progressBar->Size().y});
}

Task<> DownloadView::ShowCounter() {
  auto text = co_await Common::GetTranslation(Common::Localization::Map::DownloadPopup_ProgressBar,
                                              {std::int64_t(_packageCounter), std::int64_t(_maxPackages)});
  _progressBarText->Set(text);
}

}  // namespace Features::Map::Views
