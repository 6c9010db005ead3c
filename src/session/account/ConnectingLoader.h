#pragma once
#include "presentation/windows/loaders/LoaderControllers.h"

namespace Common::Account {

/// Seconds that a sign-in or a sign-out waits for each of its steps.
inline constexpr double kLongestStep = 10;

/// The loader "Connecting" as a child of a state, for as long as this lives. The state doesn't wait for it to come.
class ConnectingLoader {
 public:
  ConnectingLoader(ControllerBase& owner, const Factory<LoaderController>& factory)
      : _loader(owner.Children().Create(factory)) {
    _loader->Initialize(LoaderType::Connecting(), _shown.Token()).Forget();
  }
  ~ConnectingLoader() {
    _shown.Cancel();
    _loader->Dispose();
  }
  ConnectingLoader(const ConnectingLoader&) = delete;

 private:
  CancellationSource _shown;
  Ref<LoaderController> _loader;
};

}  // namespace Common::Account
