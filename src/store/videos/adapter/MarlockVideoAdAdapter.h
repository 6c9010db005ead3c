#pragma once
#include "base/Cancellation.h"
#include "base/Log.h"
#include "base/Object.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/time/ITimeService.h"
#include "store/videos/IVideoAdAdapter.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/api/IVideoAdService.h"
#include "store/videos/kit/TukSdk.h"

namespace Common::VideoAdService {

enum class MarlockVideoAdState {
  Initializing,
  Ready,
  Showing,
  ForceUnlocked,        ///< the show has been silent for too long; a new one may take its place
  WaitingForCanceling,  ///< that new one waits for the silent one's end
};

/// Turns the kit's callbacks into one result for each show. The record names the placement while its video plays.
class MarlockVideoAdAdapter : public Object, public IVideoAdAdapter, public IMarlockInitialize, public IDisposable {
 public:
  struct Needs {
    Ref<Wendmoor::ITukSdk> Sdk;
    Ref<MarlockVideoAdResultEventsListener> Results;
    Ref<IRepository<VideoAdPlayerData>> Record;
    Ref<ITimeService> Time;
    Ref<IRequestSaveNotifier> Save;
  };
  explicit MarlockVideoAdAdapter(Needs needs) : _use(std::move(needs)) {}

  bool IsRewardedVideoAvailable(VideoAdPlacement placement) const override;
  Task<VideoAdShowResult> ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) override;
  void OnMarlockInitialize(const MarlockVideoAdSettings& settings) override;
  void Dispose() override;

 private:
  bool MayShow() const { return _state == MarlockVideoAdState::Ready || _state == MarlockVideoAdState::ForceUnlocked; }
  void SetState(MarlockVideoAdState state);
  Task<VideoAdShowResult> ShowAndWait(VideoAdPlacement placement, CancellationToken token);
  Task<> UnlockAfterTimeout(CancellationToken token);

  Needs _use;
  MarlockVideoAdState _state = MarlockVideoAdState::Initializing;
  int _forceUnlockTimeout = 0;
  CancellationSource _show;  // of the latest one
  bool _isDisposed = false;
  Ref<ILogger> _logger = GetLogger<MarlockVideoAdAdapter>();
};

}  // namespace Common::VideoAdService
