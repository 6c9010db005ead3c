#include "map/hub/MapResume.h"

namespace Features::Hub {

Task<> MapResumeNotifier::Initialize() {
  _pauses = _lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (isPaused) return;
    _isRequested = true;
    MapResumeRequested();
  });
  return {};
}

Task<StackInstruction> MapResumeState::RunningForResult(CancellationToken token) {
  std::vector<StackEntry> chain;
  for (auto& row : _rows.CreateAll()) {
    if (auto state = row->Make({.Canvas = _canvas->OwnerLink()})) chain.push_back(std::move(state));
  }
  if (!chain.empty()) co_await Children().Run(_machine, std::move(chain), {.Token = token});
  co_return GoBack();
}

}  // namespace Features::Hub
