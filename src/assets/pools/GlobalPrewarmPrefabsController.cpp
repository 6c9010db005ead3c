#include "assets/pools/GlobalPrewarmPrefabsController.h"

#include "base/WhenAll.h"

namespace Common {

Task<> GlobalPrewarmPrefabsController::OnInitialize(CancellationToken token) {
  Resources().Attach(_assetProvider);
  std::vector<Task<>> all;
  for (auto& view : _views) all.push_back(Prewarm(view, token));
  return WhenAll(std::move(all));
}

// A view that can't be made ready is made when it is asked for; the others don't suffer.
Task<> GlobalPrewarmPrefabsController::Prewarm(Ref<PrewarmedView> view, CancellationToken token) {
  try {
    Resources().Attach(co_await view->Fill(_assetProvider, *view, token));
  } catch (...) {
    if (token.IsCancelled()) co_return;  // the player has closed the game
    Logger().Error("Object (key = " + view->Key + ") prewarm error: " + MessageOf(std::current_exception()));
  }
}

}  // namespace Common
