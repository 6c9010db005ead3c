/*
 * Finds the name and picture of a decoration and serves them to the displays of rewards. The
 * reward provider takes the id out of the reward and asks the item facade, which picks the icon's
 * address and then loads name and icon in turn. A missing name or icon is logged and replaced by a
 * default. The currency's picture takes another path, by the collection of the currency data.
 */
#include "farm/deco/service/DecoItems.h"

#include "base/Log.h"
#include "farm/deco/DecoTerms.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::Deco {

namespace Names = DecoAddressableNames;

// An empty translation and an error lead to the same default. That stands below the handler
// because C++ doesn't allow co_await inside a catch block.
Task<std::string> GetDecoName(int decoId) {
  try {
    auto name = co_await Common::GetTranslation(Common::Localization::DecoItems::GetDecoName(decoId));
    if (!name.empty()) co_return name;
  } catch (const Error&) {  // answered below
  }
  GetLogger<DecoItemFacade>()->Error(fmt::format("Failed to find Deco Item name for decoId {}", decoId));
  co_return co_await Common::GetTranslation(Common::Localization::DecoCollection::DecoDefaultName);
}

// The key is a copy, so it is still there for the log after the wait. The provider is a reference
// and must outlive the task. An error in loading the default picture reaches the caller.
Task<Engine::Sprite> GetDecoIcon(Common::IAssetProvider& assets, std::string key, CancellationToken token) {
  try {
    if (auto icon = co_await assets.LoadAsync<Engine::Sprite>(key, token)) co_return icon;
  } catch (const Error&) {  // answered below
  }
  GetLogger<DecoItemFacade>()->Error("Failed to load Deco Item Icon by address " + key);
  co_return co_await assets.LoadAsync<Engine::Sprite>(Names::DecoItemDefaultIconKey, token);
}

Task<DecoItemInfo> DecoItemFacade::GetInfo(int decoId, CancellationToken token) {
  auto state = _state->Get();
  // The state is tested first because it may be null. An item of a store that isn't available, or
  // one that the state doesn't list, gets the standalone address.
  bool isInStore = state && _store->IsFeatureAvailable() && GetDecoItem(*state, decoId);
  auto key = isInStore ? Names::GetItemIconKey(state->CollectionId, decoId) : Names::GetStandaloneItemIconKey(decoId);
  auto name = co_await GetDecoName(decoId);
  auto icon = co_await GetDecoIcon(*_assets, key, token);
  co_return DecoItemInfo{std::move(name), std::move(icon)};
}

// ---- among rewards

static const Common::TransactionWithDeco* DecoOf(const Common::IReward& reward) {
  // The cast gives null for other rewards, so it serves both as the test and as the access to the
  // id.
  return dynamic_cast<const Common::TransactionWithDeco*>(&reward);
}

// Throws for a reward without a decoration, so callers have to ask IsRewardSupported first.
static int ExpectDeco(const Common::IReward& reward) {
  if (auto* deco = DecoOf(reward)) return deco->DecoId;
  throw InvalidOperation(Common::Describe(reward) + " - such skuId is not supported by DecoItemRewardProvider");
}

bool DecoItemRewardProvider::IsRewardSupported(const Common::IReward& reward) const { return DecoOf(reward); }

Task<std::string> DecoItemRewardProvider::FormatReward(Ref<Common::IReward> reward, CancellationToken token) {
  auto info = co_await _items->GetInfo(ExpectDeco(*reward), token);
  co_return info.Name;
}

Task<Engine::Sprite> DecoItemRewardProvider::LoadSpriteByReward(const Common::IReward& reward,
                                                                CancellationToken token) {
  // Read before the wait, so the reward's reference isn't used after it.
  int decoId = ExpectDeco(reward);
  auto info = co_await _items->GetInfo(decoId, token);
  co_return info.Icon;
}

bool DecoCurrencySpriteProvider::IsRewardSupported(const Common::IReward& reward) const {
  return reward.Kind == Common::RewardSkuId::DecoCurrency;
}

Task<Engine::Sprite> DecoCurrencySpriteProvider::LoadSpriteByReward(const Common::IReward&, CancellationToken token) {
  auto currency = _currency->Get();
  // Without currency data no collection is known to take the picture from, so the sprite stays
  // empty.
  if (!currency) co_return Engine::Sprite();
  co_return co_await GetDecoCurrencyIcon(*_assets, currency->CollectionId, token);
}

}  // namespace Features::Deco
