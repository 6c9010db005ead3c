#include "framework/flows/decorators/AssetDecorators.h"

#include <malloc.h>

#include "base/Workers.h"

namespace Common {

Task<> AssetsUnloadStateMachineDecorator::OnBeforeInitialize(Ref<ControllerBase>, const StateStack&) {
  // Nodes end at the end of their frame, and with the last one that shows it an asset unloads by itself.
  co_await DelayFrames(ResourcesUnloadUnusedAssetsDelayFramesCount, {}, FramePoint::LastPostLateUpdate);
  co_await RunOnWorker([] { malloc_trim(0); });  // the system gets the memory back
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
