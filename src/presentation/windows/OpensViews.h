#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/ControllerBase.h"

namespace Common {

/// A second base class for a controller that shows views. The container gives it an asset provider of its own.
///
///   class ShopBadgeController : public Controller<>, public OpensViews { ... };
///   _view = co_await OpenView<ShopBadgeView>("ShopBadge", parent, token);
class OpensViews {
 public:
  virtual ~OpensViews() = default;
  void InjectBase(Ref<IAssetProvider> assets) { _assets = std::move(assets); }

 protected:
  /// Loads the template and makes a copy of it below the parent; T is a component in it, or Engine::Node. The copy is
  /// destroyed with the controller's Resources; a UIWindow that is still seen then hides first.
  template <class T>
  Task<Ref<T>> OpenView(std::string key, Engine::Link<Engine::Node> parent, CancellationToken token) {
    auto keep = Self(&AsController());
    auto loaded = co_await Assets().template LoadAsync<T>(std::move(key), token);
    co_return Self(&loaded.In(MakeCopy(loaded.Any(), parent, token)));
  }
  /// Loads sprites, configurations and the templates of rows. They stay loaded as long as the controller's Resources.
  IAssetProvider& Assets();
  ControllerBase& AsController() { return dynamic_cast<ControllerBase&>(*this); }

 private:
  Engine::Node& MakeCopy(const AnyView& loaded, const Engine::Link<Engine::Node>& parent,
                         const CancellationToken& token);

  Ref<IAssetProvider> _assets;
  bool _areAssetsAttached = false;
};

}  // namespace Common
