#pragma once
class Container;

namespace Common::Sync {
void InstallSyncService(Container& container);
}
