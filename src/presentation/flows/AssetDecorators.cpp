#include "presentation/flows/AssetDecorators.h"

#include <malloc.h>

#include "base/Workers.h"

namespace Common {

// Nodes end at the end of their frame, and with the last one that shows it an asset unloads by itself.
static Task<> UnloadUnusedAssets(int delayFrames) {
  co_await DelayFrames(delayFrames, {}, FramePoint::LastPostLateUpdate);
  RunOnWorker([] { malloc_trim(0); }).Forget();  // the system gets the memory back while the next state loads
}

Task<> AssetsUnloadStateMachineDecorator::OnBeforeInitialize(Ref<ControllerBase>, const StateStack&) {
  return UnloadUnusedAssets(ResourcesUnloadUnusedAssetsDelayFramesCount);
}

Task<> AssetsPriorityLoadStateMachineDecorator::OnBeforeInitialize(Ref<ControllerBase>, const StateStack&) {
  Workers::SetPriority(Workers::Priority::Normal);
  return {};
}

Task<> AssetsPriorityLoadStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase>, const StateStack&) {
  Workers::SetPriority(Workers::Priority::BelowNormal);
  return {};
}

}  // namespace Common
