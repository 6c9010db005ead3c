#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/states/State.h"

namespace Common {

/// Shows that the game has come up, as long as there is no map to begin with.
class FirstRootState : public RootState<> {
 public:
  explicit FirstRootState(Ref<IAssetProvider> assets) : _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<IAssetProvider> _assets;
};

}  // namespace Common
