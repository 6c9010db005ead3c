#include "farm/deco/service/DecoStoreMockNetworkModule.h"

#include "base/FrameLoop.h"

namespace Features::Deco {

using MockConfig = DecoStoreConfigScriptableObject;
using MockErrorType = MockConfig::MockErrorType;

void DecoStoreConfigScriptableObject::Describe(Fields<DecoStoreConfigScriptableObject>& f) {
  f("ResponseDelay", &MockConfig::ResponseDelay);
  f("ErrorOnPurchase", &MockConfig::ErrorOnPurchase);
  f("ErrorCodeOnPurchase", &MockConfig::ErrorCodeOnPurchase);
  f("ErrorOnClaimMilestone", &MockConfig::ErrorOnClaimMilestone);
  f("ErrorCodeOnClaimMilestone", &MockConfig::ErrorCodeOnClaimMilestone);
  f("ErrorOnExchange", &MockConfig::ErrorOnExchange);
  f("ErrorCodeOnExchange", &MockConfig::ErrorCodeOnExchange);
  f("DecoItemProgressCost", &MockConfig::DecoItemProgressCost);
  f("StateResponse", &MockConfig::StateResponse);
}

static Http::NetworkOutcome MockOutcome(MockErrorType error, std::int32_t code) {
  Http::NetworkOutcome outcome{.Meta = {.RequestUri = "mock", .RoundtripTime = 0.01}};
  if (error == MockErrorType::Client) {
    outcome.ClientError = std::make_exception_ptr(Http::NoResponseException("Test No Response error"));
  } else if (error == MockErrorType::Server) {
    outcome.HttpStatusCode = Http::NetworkHttpStatus::BadRequest;
    outcome.ServerError.emplace().Code = code;
    outcome.ServerError->Message = "Test server error";
  } else {
    outcome.HttpStatusCode = Http::NetworkHttpStatus::Ok;
    outcome.HasValidResponse = true;
  }
  return outcome;
}

static ClaimPackage MockClaim(DecoStoreClaimPrizeRequest request, MockErrorType error, std::int32_t code) {
  auto answer = error == MockErrorType::None ? std::make_shared<Http::NetworkEmptyResponse>() : nullptr;
  return {MockOutcome(error, code), request, answer};
}

Task<> DecoStoreMockNetworkModule::Load(CancellationToken token) {
  if (_config) co_return;
  auto config = co_await _assetProvider->LoadAsync<Config>(DecoStoreMockConfigKey, std::move(token));
  if (!config->StateResponse) throw Error("DecoStoreMockConfig has no state.");
  _state = std::make_shared<StoreState>(*config->StateResponse);
  _config = config;
}

Task<> DecoStoreMockNetworkModule::Wait(CancellationToken token) const {
  return _config->ResponseDelay > 0 ? Delay(_config->ResponseDelay, std::move(token)) : Task<>();
}

Task<StatePackage> DecoStoreMockNetworkModule::GetState(CancellationToken token) {
  co_await Load(token);
  co_await Wait(token);
  co_return {MockOutcome(MockErrorType::None, 0), Http::NetworkEmptyRequest(), _state};
}

Task<ClaimPackage> DecoStoreMockNetworkModule::ClaimMilestone(std::int32_t pendingPrizeId, CancellationToken token) {
  co_await Load(token);
  co_await Wait(token);
  co_return MockClaim({pendingPrizeId}, _config->ErrorOnClaimMilestone, _config->ErrorCodeOnClaimMilestone);
}

Task<ClaimPackage> DecoStoreMockNetworkModule::ClaimExchangePrize(DecoStoreClaimPrizeRequest request,
                                                                  CancellationToken token) {
  co_await Load(token);
  co_await Wait(token);
  co_return MockClaim(request, _config->ErrorOnExchange, _config->ErrorCodeOnExchange);
}

Task<PurchasePackage> DecoStoreMockNetworkModule::Purchase(std::int32_t decoId, CancellationToken token) {
  using enum Common::DecoItemState;
  co_await Load(token);
  DecoStorePurchaseRequest request{decoId};
  if (_config->ErrorOnPurchase != MockErrorType::None) {
    co_await Wait(token);
    co_return {MockOutcome(_config->ErrorOnPurchase, _config->ErrorCodeOnPurchase), request, nullptr};
  }
  auto item = std::ranges::find(_state->StoreItems, decoId, &Common::DecoItemData::DecoId);
  if (item == _state->StoreItems.end() || (item->State != Purchasable && item->State != Claimable)) {
    auto refusal = MockOutcome(MockErrorType::Server, Http::NetworkHttpStatus::BadRequest);
    refusal.ServerError->Message = "Already purchased or in meta event";
    co_return {refusal, request, _state};
  }
  AddProgress();
  if (item->State == Purchasable) _state->DecoCurrency -= item->Cost;
  item->State = item->State == Purchasable ? Purchased : Claimed;
  co_await Wait(token);
  co_return {MockOutcome(MockErrorType::None, 0), request, _state};
}

void DecoStoreMockNetworkModule::AddProgress() {
  auto& progress = _state->Progress;
  progress.Current = std::clamp(progress.Current + _config->DecoItemProgressCost, 0, std::max(0, progress.Total));
  for (auto& milestone : progress.Milestones) {
    bool isNew = progress.Current - _config->DecoItemProgressCost < milestone.Threshold;
    if (!isNew || milestone.Threshold > progress.Current) continue;
    auto& prize = _state->PendingPrizes.emplace_back();
    prize.Id = _nextPrizeId++;
    prize.Rewards = milestone.Rewards;
  }
}

}  // namespace Features::Deco
