#pragma once
#include "common/finance/RewardFormats.h"
#include "farm/deco/api/DecoCurrencyMeter.h"
#include "farm/deco/api/DecoItemFacade.h"
#include "farm/deco/service/DecoMessages.h"
#include "presentation/finance/ImageRewardGraphic.h"

// Names and pictures of decorations and of the store's currency.

namespace Features::Deco {

class DecoItemFacade : public Object, public IDecoItemFacade {
 public:
  DecoItemFacade(Ref<Common::IAssetProvider> assets, Ref<IDecoStoreFeature> store, Ref<StoreStateRepository> state)
      : _assets(std::move(assets)), _store(std::move(store)), _state(std::move(state)) {}

  Task<DecoItemInfo> GetInfo(int decoId, CancellationToken token) override;
  void Dispose() override { _assets->Dispose(); }

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<IDecoStoreFeature> _store;
  Ref<StoreStateRepository> _state;
};

/// "Deco_12", or the name that stands for any decoration.
Task<std::string> GetDecoName(int decoId);
/// The default picture, if there is no such sprite.
Task<Engine::Sprite> GetDecoIcon(Common::IAssetProvider& assets, std::string key, CancellationToken token);

/// Shows decorations and their coupons among rewards by name and picture.
class DecoItemRewardProvider : public Object,
                               public Common::IRewardFormatConverter,
                               public Common::IImageRewardSpriteProvider {
 public:
  explicit DecoItemRewardProvider(Ref<IDecoItemFacade> items) : _items(std::move(items)) {}
  bool IsRewardSupported(const Common::IReward& reward) const override;
  Task<std::string> FormatReward(Ref<Common::IReward> reward, CancellationToken token) override;
  Task<Engine::Sprite> LoadSpriteByReward(const Common::IReward& reward, CancellationToken token) override;

 private:
  Ref<IDecoItemFacade> _items;
};

/// The currency's picture is that of the event's collection.
class DecoCurrencySpriteProvider : public Object, public Common::IImageRewardSpriteProvider {
 public:
  DecoCurrencySpriteProvider(Ref<Common::IRepository<Common::DecoCurrencyData>> currency,
                             Ref<Common::IAssetProvider> assets)
      : _currency(std::move(currency)), _assets(std::move(assets)) {}
  bool IsRewardSupported(const Common::IReward& reward) const override;
  Task<Engine::Sprite> LoadSpriteByReward(const Common::IReward& reward, CancellationToken token) override;

 private:
  Ref<Common::IRepository<Common::DecoCurrencyData>> _currency;
  Ref<Common::IAssetProvider> _assets;
};

}  // namespace Features::Deco
