#pragma once
#include "session/sync/api/Sync.h"

namespace Common {

/// Waits some seconds for a sync that is under way, as with each new session. False when the cloud's record may still
/// take the place of the device's, and of what is paid into it: that is settled on the map, so a prize has to stay on
/// offer until then.
Task<bool> WaitForSync(Ref<ISyncService> sync, CancellationToken token);

}  // namespace Common
