#include "farm/deco/service/DecoStoreFeature.h"

#include "base/EnumNames.h"
#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "base/WhenAll.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/api/DecoFlags.h"
#include "farm/season/api/FarmFlags.h"

namespace Features::Deco {

using ServiceStatus = Common::DecoStoreStatus;

// ---- the assets

Task<bool> DecoStoreAssetsPreloader::TryPreloadAsset(std::string name, CancellationToken token) {
  if (!_use.Content->Has(name)) co_return false;  // only a newer game has it
  try {
    co_await _use.Downloads->WaitForPreloadComplete(name);  // that of a former pass, which is being cancelled
    co_await _use.Downloads->PreloadAsset(name, token);
    co_return !co_await _use.Downloads->NeedToPreloadAsset(name, token);
  } catch (const std::exception&) {
    co_return false;
  }
}

Task<> DecoStoreAssetsPreloader::Preload(CancellationToken token) {
  namespace Names = DecoAddressableNames;
  _isLoaded = false;
  auto state = _use.State->Get();
  if (!state) co_return;
  int id = state->CollectionId;
  const std::string mandatory[] = {Names::GetDecoCurrencyIconKey(id), Names::GetDecoStoreItemKey(id),
                                   Names::GetDecoStorePopupKey(id), Names::GetDecoStoreConfirmationPopupKey(id),
                                   Names::GetDecoStoreBadgeKey(id)};
  std::vector<int> items;
  for (auto& item : state->StoreItems) items.push_back(item.DecoId);

  std::vector<std::string> names(std::begin(mandatory), std::end(mandatory));
  for (int decoId : items) {
    names.push_back(Names::GetItemIconKey(id, decoId));
    names.push_back(Names::GetItemPreviewKey(id, decoId));
  }
  names.push_back(Names::GetDecoStoreCollectionPreviewPopupKey(id));
  std::vector<Task<bool>> loading;
  for (auto& name : names) loading.push_back(TryPreloadAsset(name, token));
  auto loaded = co_await WhenAll(std::move(loading));
  if (token.IsCancelled()) co_return;

  _isLoaded = std::all_of(loaded.begin(), loaded.begin() + std::size(mandatory), std::identity());
  if (std::exchange(_reported, loaded) == loaded) co_return;  // the map tries again every two minutes
  for (size_t i = 0; i < std::size(mandatory); ++i) {
    if (loaded[i]) continue;
    _logger->Error("Failed to preload mandatory asset " + names[i] + ". Deco Store will be disabled.");
  }
  if (!_isLoaded) _use.Alerts->SendBrokenDynamicAssets();
  size_t next = std::size(mandatory);
  for (int decoId : items) {
    if (!loaded[next++]) _use.Alerts->SendDecoItemIconLoadFail(decoId);
    if (!loaded[next++]) _use.Alerts->SendDecoItemPreviewLoadFail(decoId);
  }
  if (!loaded[next]) _use.Alerts->SendBrokenPreviewCollection();
}

// ---- the feature

std::string DecoStoreFeature::GetName() const { return std::string(Common::FeaturesID::DecoStore); }

bool DecoStoreFeature::IsFeatureAvailable() const {
  return IsFeatureFlagEnabled() && _status == DecoStoreFeatureStatus::Active && IsFeatureDependencyReady();
}

bool DecoStoreFeature::IsFeatureDependencyReady() const {
  // Levels give the currency only after the first lesson, which needs the store.
  if (_use.Tutorials->IsDecoStoreLobbyBadgeComplete() &&
      !_use.Features->IsFeatureAvailable(std::string(Common::FeaturesID::DecoCurrency)))
    return false;
  return _use.Features->IsFeatureAvailable(std::string(Common::FeaturesID::MyFarm)) && _use.Preloader->IsLoaded();
}

double DecoStoreFeature::GetTimeToEnd() const {
  auto state = _use.State->Get();
  return state ? std::max(0., double(state->EndTimeSpan) / 1000 - _use.Time->GetCurrentTime()) : 0;
}

DecoStoreProgressInfo DecoStoreFeature::GetProgressInfo() const {
  auto state = _use.State->Get();
  return state ? DecoStoreProgressInfo(*state, _use.AutoClaims->GetAutoClaimedItemsProgress(*state))
               : DecoStoreProgressInfo();
}

Task<> DecoStoreFeature::OnInitialize(CancellationToken token) {
  _life = {};
  _use.Analytics->UpdateAppearanceId();
  _dependencies.Clear();  // the game may have begun anew
  for (auto name : {Common::FeaturesID::MyFarm, Common::FeaturesID::DecoCurrency}) {
    _dependencies.Attach(
        _use.Features->SubscribeStatusChanged(std::string(name), [this](Common::IFeature&) { StateChanged(); }));
  }
  _dependencies.Attach(_use.PlayerChange->Happened.Subscribe(this, [this] { UpdateState({}).Forget(); }));
  co_await UpdateState(token);
}

void DecoStoreFeature::OnDispose() {
  _following.Clear();
  _dependencies.Clear();
  for (auto* work : {&_life, &_end, &_pass}) work->Cancel();
}

Task<> DecoStoreFeature::UpdateState(CancellationToken token) {
  std::exchange(_pass, CancellationSource::Linked({token})).Cancel();
  token = _pass.Token();
  _following.Clear();
  if (!IsFeatureFlagEnabled()) co_return UpdateStatus(ServiceStatus::None);
  co_await _use.Service->GetState(token);
  if (token.IsCancelled()) co_return;
  if (_use.Service->Status() < ServiceStatus::Active) co_return UpdateStatus(ServiceStatus::None);
  co_await _use.Preloader->Preload(token);
  if (token.IsCancelled()) co_return;
  if (!_use.Preloader->IsLoaded()) co_return UpdateStatus(ServiceStatus::Failed);
  auto follow = [this] { UpdateStatus(_use.Service->Status()); };
  _following.Attach(_use.Service->StatusChanged.Subscribe(this, follow));
  _following.Attach(_use.AutoClaims->ItemClaimed.Subscribe(this, follow));
  follow();
}

void DecoStoreFeature::LookForNextRun() {
  using enum DecoStoreFeatureStatus;
  if (!IsFeatureFlagEnabled()) return;
  if (_status <= Disabled) UpdateState({}).Forget();  // also while the event runs: the server may have failed
  if (_status == Active && GetTimeToEnd() <= 0)
    _use.Service->GetState({}).Forget();  // the device has slept over the end
}

void DecoStoreFeature::UpdateStatus(ServiceStatus serviceStatus) {
  using enum DecoStoreFeatureStatus;
  switch (serviceStatus) {
    case ServiceStatus::Failed: return SetStatus(Failed);
    case ServiceStatus::None: return SetStatus(Disabled);
    case ServiceStatus::Active: return SetStatus(Active);
    case ServiceStatus::Exchange: break;
    default: return;
  }
  auto state = _use.State->Get();
  if (!state) return;
  bool isAllSeen =
      std::ranges::all_of(state->AutoClaimedItems, [&](auto& item) { return _use.AutoClaims->IsClaimed(item.DecoId); });
  SetStatus(isAllSeen && !HasPendingPrizes(*state) ? Exchange : Ended);
}

void DecoStoreFeature::SetStatus(DecoStoreFeatureStatus status) {
  if (std::exchange(_status, status) == status) return;
  std::exchange(_end, CancellationSource()).Cancel();
  if (status == DecoStoreFeatureStatus::Active) CheckStoreEnd(_end.Token()).Forget();
  _logger->Debug("Deco Collection Feature status " + ToText(status));
  StateChanged();
}

Task<> DecoStoreFeature::CheckStoreEnd(CancellationToken token) {
  constexpr double kPauseBeforeNextTry = 30;
  for (double pause = 0;; pause = kPauseBeforeNextTry) {
    co_await Delay(std::max(pause, GetTimeToEnd()), token, Clock::Real);
    co_await _use.Service->GetState(token);
    token.ThrowIfCancelled();
  }
}

Task<> DecoStoreFeature::RunSilentExchange() {
  if (_silentExchangeInProgress) co_return;
  RaisedFlag exchanging(_silentExchangeInProgress);
  try {
    co_await _use.Service->ClaimExchangePrize(std::nullopt, _life.Token());
  } catch (const OperationCanceled&) {
  } catch (...) {
    _logger->Error("Silent Exchange failed", std::current_exception());
  }
}

}  // namespace Features::Deco
