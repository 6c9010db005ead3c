#include "farm/deco/service/DecoStoreService.h"

namespace Features::Deco {

namespace Codes = DecoStoreServiceErrorCodes;

DecoStoreService::DecoStoreService(Ref<IDecoStoreNetworkModule> network, Ref<StoreStateRepository> state,
                                   Ref<DecoClaims> claims)
    : _network(std::move(network)), _state(std::move(state)), _claims(std::move(claims)) {
  _updates = _state->OnUpdated.Subscribe([this](const Common::RepositoryUpdateReason&) { ++_changes; });
}

void DecoStoreService::SetStatus(DecoStoreStatus status, bool forceNotify) {
  if (std::exchange(_status, status) != status || forceNotify) StatusChanged();
}

void DecoStoreService::Store(const Ref<StoreState>& state) {
  _claims->Compare(*state);
  _state->Update(state);
}

Task<StatePackage> DecoStoreService::GetState(CancellationToken token) {
  int changesBefore = _changes;
  auto package = StatePackage::OfNoResponse("The sync hasn't settled yet whose farm goes on.");
  if (!_claims->AreOfAnotherUser()) package = co_await _network->GetState(token);
  LogNetworkPackage(*_logger, package);
  Ref<StoreState> result;
  if (package.IsSuccess() && changesBefore != _changes) {
    _logger->Information("Deco Store State was overtaken by a change.");
    if (auto stored = _state->Get()) package.Response = stored;
    result = package.Response;
  } else if (package.IsSuccess()) {
    result = package.Response;
    Store(result);
    _logger->Information("Deco Store State Updated.");
  } else if (package.HasServerError(Codes::InvalidConfigCode)) {
    _claims->MarkAllHandedOut();
    _state->Update(nullptr);
    _logger->Information("Deco Store data erased.");
  } else {
    bool isHeldBack = package.IsClientException<GameEventStreamNotSyncException>();
    if (isHeldBack || package.IsNoResponseException()) {
      result = _state->Get();
      _logger->Information("Deco store state read from cache.");
    }
    if (isHeldBack) {
      package = StatePackage{{.HttpStatusCode = Http::NetworkHttpStatus::Ok, .HasValidResponse = result != nullptr},
                             Http::NetworkEmptyRequest(),
                             result};
    }
  }
  SetStatus(result ? result->Status : DecoStoreStatus::None);
  co_return package;
}

Task<PurchasePackage> DecoStoreService::Purchase(std::int32_t decoId, CancellationToken token) {
  auto package = co_await _network->Purchase(decoId, token);
  LogNetworkPackage(*_logger, package, {Codes::LowBalanceCode, Codes::PurchaseForbiddenCode});
  if (package.HasServerError(Codes::PurchaseForbiddenCode)) {
    auto current = co_await GetState(token);
    auto* item = current.IsSuccess() ? GetDecoItem(*current.Response, decoId) : nullptr;
    using enum Common::DecoItemState;
    if (!item || (item->State != Purchased && item->State != Claimed)) co_return package;
    static_cast<Http::NetworkOutcome&>(package) = current;
    package.Response = current.Response;
  }
  if (package.IsSuccess()) {
    Store(package.Response);
    _lastPurchaseSourceUid = package.Response->BiEventSourceUid;
    SetStatus(package.Response->Status);
  }
  co_return package;
}

Task<ClaimPackage> DecoStoreService::ClaimMilestone(Common::DecoStorePendingPrizeData prize, CancellationToken token) {
  auto package = co_await _network->ClaimMilestone(prize.Id, token);
  LogNetworkPackage(*_logger, package, {Codes::BonusAlreadyCollectedCode});
  auto state = _state->Get();
  bool isAfterEnd = state && state->Status == DecoStoreStatus::Exchange;
  if (package.IsSuccess() || package.HasServerError(Codes::BonusAlreadyCollectedCode)) {
    if (state) {
      Update(*_state, [&](auto& current) {
        std::erase_if(current.PendingPrizes, [&](auto& pending) { return pending.Id == prize.Id; });
      });
      if (isAfterEnd) SetStatus(state->Status, true);
    }
  } else if (isAfterEnd) {
    SetStatus(DecoStoreStatus::Failed);
  }
  co_return package;
}

Task<ClaimPackage> DecoStoreService::ClaimExchangePrize(std::optional<std::int32_t> prizeId, CancellationToken token) {
  auto state = _state->Get();
  auto package = co_await _network->ClaimExchangePrize({prizeId, state ? state->EventId : 0}, token);
  LogNetworkPackage(*_logger, package, {Codes::BonusAlreadyCollectedCode});
  if (package.IsSuccess() || package.HasServerError(Codes::BonusAlreadyCollectedCode)) {
    _state->Update(nullptr);
    SetStatus(DecoStoreStatus::None);
  } else {
    SetStatus(DecoStoreStatus::Failed);
  }
  co_return package;
}

}  // namespace Features::Deco
