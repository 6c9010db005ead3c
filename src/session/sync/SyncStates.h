#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "presentation/windows/menu/MenuViews.h"
#include "presentation/windows/popups/PopupStates.h"
#include "session/sync/api/Sync.h"

namespace Common::Sync {

/// The lines of the two summaries, the device's first. Both have the same lines.
Task<std::pair<std::string, std::string>> GenerateMetaText(PlayerMetaData localMeta, PlayerMetaData remoteMeta);

/// Shows both sides of a conflict. Only a choice closes it; one that can't be carried out is asked for again later.
class SyncStateImplementation : public WindowBehind<SyncState, SyncView> {
 public:
  struct Needs {
    Ref<IOverlayCanvas> Canvas;
    Ref<ISyncService> Service;
    Ref<IRepository<UnsyncedData>> Device;
    Factory<LoaderState> Loader;
    Factory<GenericPopupStateWithBackground> Popup;
    Factory<SyncReloadState> Reload;
  };
  explicit SyncStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return {}; }

 private:
  Task<> ShowSides();
  void ChooseLocalData();
  void ChooseRemoteData();

  Needs _use;
};

/// Ends the map's machine and has the map entered anew, with the record that is there now.
class SyncReloadStateImplementation : public SyncReloadState {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
};

}  // namespace Common::Sync
