/*
 * Runs opening and closing as hook, animation, hook; only the animation is awaited, and when it
 * throws, the hook after it is not called.
 */
#include "presentation/contexts/ContentView.h"

namespace Wendmoor::Tarnu::UILibrary {

Task<> ContentView<>::Show(CancellationToken token) {
  BeforeOpening().Forget();
  co_await ShowOpenAnimation(std::move(token));
  AfterOpening().Forget();
}

Task<> ContentView<>::Close(CancellationToken token) {
  BeforeHiding().Forget();
  co_await ShowCloseAnimation(std::move(token));
  AfterHiding().Forget();
}

}  // namespace Wendmoor::Tarnu::UILibrary
