/*
 * Runs a download as a state: OnInitialize opens the popup when online, RunningForResult starts
 * the work detached and waits for the answer, and Leave gives that answer. The packages go through
 * DownloadPackage and then AfterPackage, where the derived states fetch level costs. Closing and
 * stopping both cancel through _download.
 */
#include "map/scene/download/AssetDownloadStates.h"

#include "base/Log.h"
#include "common/player/queries/CropQueries.h"
#include "farm/glade/api/GladeProgress.h"

namespace Features::Map {

template <class T>
Task<> AssetDownloadStateBase<T>::OnInitialize(Request request, CancellationToken token) {
  _request = std::move(request);
  this->Subscriptions().Attach([this] { _download.Cancel(); });
  // Leaves _view empty, which RunningForResult takes as the sign to show the alert instead.
  if (!_use.Online->IsOnline()) co_return;
  _view =
      co_await OpenView<Views::DownloadView>(Views::DownloadView::DownloadPopupName, _request.TargetTransform, token);
  _view->SetMaxPackages(_request.MaxPackages);
  this->Listen(_view->OnClose, [this] { Close(); });
}

template <class T>
Task<StackInstruction> AssetDownloadStateBase<T>::RunningForResult(CancellationToken token) {
  (_view ? Download(_download.Token()) : CloseAfterAlert(Common::NativeAlertConfig::NoInternet(), _download.Token()))
      .Forget();
  return WaitForAnswer(this->Answer, std::move(token));
}

template <class T>
Task<> AssetDownloadStateBase<T>::OnStop(bool isForced) {
  _download.Cancel();
  return _view ? _view->Hide(isForced) : Task<>();
}

// Success leaves from inside the try. A failure falls out of the catch to the alert below, because
// co_await is not allowed in a handler.
template <class T>
Task<> AssetDownloadStateBase<T>::Download(CancellationToken token) {
  try {
    co_await _view->Show();
    if (_request.DownloadData.empty()) co_await WithoutPackages(token);
    for (auto& package : _request.DownloadData) {
      token.ThrowIfCancelled();
      co_await DownloadPackage(package.AssetName, token);
      co_await AfterPackage(package, token);
    }
    Leave(_request.StateAfterSuccess);
    co_return;
  } catch (...) {
    // Asks the token, not the type of the exception: once cancelled, any error ends quietly
    // without an alert.
    if (token.IsCancelled()) {
      this->Logger().Debug("Download operation was canceled for " + _package + " with Progress " +
                           std::to_string(_progress));
      co_return;
    }
    this->Logger().Error("Download Error", std::current_exception());
  }
  co_await CloseAfterAlert(Common::NativeAlertConfig::DownloadFailed(), token);
}

template <class T>
Task<> AssetDownloadStateBase<T>::DownloadPackage(std::string assetName, CancellationToken token) {
  constexpr float kMinDownloadProgress = 0.01f;
  _package = assetName;
  _view->UpdatePackageCounterText();
  _view->UpdateProgress(_progress = kMinDownloadProgress);

  // Joining the reporter of a running download lets the bar follow its progress too.
  auto reporter = _use.Preloader->GetCurrentProgressStatus(assetName);  // of a download in the background
  if (!reporter) reporter = std::make_shared<Common::DownloadReporter>();
  auto listening = reporter->ProgressChanged.Subscribe(this, [this, token](const Engine::DownloadStatus& status) {
    // The reporter may be shared and outlive this download, hence the token check. A total of 0
    // would divide by zero; 5 of 20 bytes gives 0.25.
    if (token.IsCancelled() || status.TotalBytes <= 0) return;
    _view->UpdateProgress(_progress = float(status.DownloadedBytes) / float(status.TotalBytes));
  });
  std::vector keys{assetName};
  co_await Assets().PreloadAssetsAsync([reporter](auto& status) { reporter->ProgressChanged(status); }, token, keys);
  // Keeps a cancelled preload that returns normally from being logged as completed.
  token.ThrowIfCancelled();
  this->Logger().Debug(assetName + " preload completed");
  _view->UpdateProgress(1);
}

template <class T>
Task<> AssetDownloadStateBase<T>::CloseAfterAlert(Common::NativeAlertConfig alert, CancellationToken token) {
  co_await this->Children().RunToDispose(_use.Alert, alert, {.Token = token});
  Close();
}

// Gives the answer first, then cancels the work. keep holds the state, so _download is still there
// after Leave.
template <class T>
void AssetDownloadStateBase<T>::Close() {
  auto keep = Self(this);
  Leave(_request.StateAfterClose);
  _download.Cancel();
}

// The template's bodies are in this file, so a further T needs a line here and an extern one in
// the header.
template class AssetDownloadStateBase<Common::DownloadData>;
template class AssetDownloadStateBase<Common::MapDownloadData>;

Task<> MapAssetDownloadState::AfterPackage(Common::MapDownloadData package, CancellationToken token) {
  // Moves the counter on before the costs load: for a single map from 1 to 2.
  UpdateView();
  auto costs = co_await LevelCost::UpdateProgressLevelCost(Children(), _costLoader, package.MapIndex, token);
  // What is thrown here reaches the catch in Download.
  if (!costs) LevelCost::ThrowUpdateLevelCostException(token);
}

// Ignores its package, so WithoutPackages can call it with an empty one. The glade follows from
// the player's latest level, read anew on each call.
Task<> GladeAssetDownloadState::AfterPackage(Common::DownloadData, CancellationToken token) {
  int gladeMap = GoldenGlade::GetLatestGladeMapIndex(GetLatestLevel(*_glade.Crops->Get(), *_glade.Player->Get()));
  UpdateView();
  auto costs = co_await LevelCost::UpdateGladeLevelCost(Children(), _glade.CostLoader, gladeMap, token);
  if (!costs) LevelCost::ThrowUpdateLevelCostException(token);
}

}  // namespace Features::Map
