#include "session/sync/api/WaitForSync.h"

#include "base/FrameLoop.h"
#include "base/Timeout.h"

namespace Common {

Task<bool> WaitForSync(Ref<ISyncService> sync, CancellationToken token) {
  auto isWaitOver = [sync, limit = Deadline(kLongestWait, Clock::Real)] {
    return !sync->MayReplaceRecord() || sync->NeedShowSyncPopup() || sync->NeedReloadMainGameSession() ||
           limit.IsOver();
  };
  if (!isWaitOver()) co_await WaitUntil(isWaitOver, token);
  co_return !sync->MayReplaceRecord();
}

}  // namespace Common
