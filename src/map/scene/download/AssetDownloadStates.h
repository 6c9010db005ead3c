#pragma once
#include "assets/download/DownloadData.h"
#include "assets/download/ShadowPreloadAssetsController.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/states/State.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/scene/download/DownloadView.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Features::Map {

struct AssetDownloadNeeds {
  Ref<Common::IUserOnlineStatusProvider> Online;
  Ref<Common::IShadowPreloadAssetsController> Preloader;
  Factory<Common::NativePopupController> Alert;
};

/// Downloads packages one after the other behind a popup with a bar. Offline, closed by the player or after a failure,
/// which an alert tells, it ends with the request's state after close. Where the request names no state it goes back.
template <class T>
class AssetDownloadStateBase : public State<Common::RequestAssetDownloadStateEventData<T>>, public Common::OpensViews {
 public:
  explicit AssetDownloadStateBase(AssetDownloadNeeds needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override { Close(); }

 protected:
  using Request = Common::RequestAssetDownloadStateEventData<T>;
  Task<> OnInitialize(Request request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  /// What else belongs to a package, after its assets.
  virtual Task<> AfterPackage(T, CancellationToken) { return {}; }
  /// Runs for a request that names no package.
  virtual Task<> WithoutPackages(CancellationToken) { return {}; }
  /// Counts the level costs as a package of their own.
  void UpdateView() { _view->UpdatePackageCounterText(); }

 private:
  Task<> Download(CancellationToken token);
  Task<> DownloadPackage(std::string assetName, CancellationToken token);
  Task<> CloseAfterAlert(Common::NativeAlertConfig alert, CancellationToken token);
  void Close();
  void Leave(const StackInstruction& next) { this->Complete(next.HasValue() ? next : this->GoBack()); }

  AssetDownloadNeeds _use;
  Request _request;
  Ref<Views::DownloadView> _view;  // none: offline
  CancellationSource _download;
  std::string _package;  // the one that is being downloaded
  float _progress = 0;   // of that
};
extern template class AssetDownloadStateBase<Common::DownloadData>;
extern template class AssetDownloadStateBase<Common::MapDownloadData>;

/// Assets only.
class DefaultDownloadState : public AssetDownloadStateBase<Common::DownloadData> {
 public:
  explicit DefaultDownloadState(AssetDownloadNeeds needs) : AssetDownloadStateBase(std::move(needs)) {}
};

/// Downloads the maps, and after each its level costs.
class MapAssetDownloadState : public AssetDownloadStateBase<Common::MapDownloadData> {
 public:
  MapAssetDownloadState(AssetDownloadNeeds needs, Factory<LevelCost::GetProgressLevelCostDataController> costLoader)
      : AssetDownloadStateBase(std::move(needs)), _costLoader(std::move(costLoader)) {}

 protected:
  Task<> AfterPackage(Common::MapDownloadData package, CancellationToken token) override;

 private:
  Factory<LevelCost::GetProgressLevelCostDataController> _costLoader;
};

/// After each package, or alone, the level costs of the player's latest glade.
class GladeAssetDownloadState : public AssetDownloadStateBase<Common::DownloadData> {
 public:
  struct Needs {
    Factory<LevelCost::GetGladeLevelCostDataController> CostLoader;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
  };
  GladeAssetDownloadState(AssetDownloadNeeds download, Needs needs)
      : AssetDownloadStateBase(std::move(download)), _glade(std::move(needs)) {}

 protected:
  Task<> AfterPackage(Common::DownloadData package, CancellationToken token) override;
  Task<> WithoutPackages(CancellationToken token) override { return AfterPackage(Common::DownloadData(""), token); }

 private:
  Needs _glade;
};

}  // namespace Features::Map
