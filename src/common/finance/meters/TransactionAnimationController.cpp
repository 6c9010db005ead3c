/*
 * Links the stored balances with the meters on screen. A meter starts at the balance of its kind;
 * afterwards AddAmount passes on single changes and Update the whole balance, of which each meter
 * counts what it wasn't told yet. Meters are held by links, which become empty when a meter is
 * gone.
 */
#include "common/finance/meters/TransactionAnimationController.h"

namespace Common {

std::int64_t TransactionAnimationController::BalanceOf(RewardSkuId kind) const {
  switch (kind) {
    case RewardSkuId::Credits: return _use.Wallet->Get()->Credits;
    // Gems and deco currency may be unbound, in which case their balance counts as 0.
    case RewardSkuId::Gems: return _use.Gems ? _use.Gems->Get()->Gems : 0;
    case RewardSkuId::DecoCurrency: {
      auto data = _use.DecoCurrency ? _use.DecoCurrency->Get() : nullptr;
      return data ? data->DecoCurrency : 0;
    }
    case RewardSkuId::MissionPoints: {
      auto data = _use.FarmerPass->Get();
      return data ? data->MissionPointsBalance : 0;
    }
    default: return 0;
  }
}

Ref<IDisposable> TransactionAnimationController::AddTransactionMeter(RewardSkuId kind, TransactionMeter& meter) {
  meter.SetInitial(BalanceOf(kind));
  // Entries of destroyed meters that were never removed are cleared here.
  std::erase_if(_meters, [](auto& each) { return !each.second; });
  _meters.emplace_back(kind, meter);
  // Disposal after the meter was destroyed does nothing, as the link is empty by then.
  return std::make_shared<Disposable>([self = Self(this), link = Engine::Link(meter)] {
    if (link) self->RemoveTransactionMeter(*link);
  });
}

void TransactionAnimationController::RemoveTransactionMeter(const TransactionMeter& meter) {
  std::erase_if(_meters, [&](auto& each) { return each.second.Get() == &meter; });
}

// Returns a copy, so _meters may change while a caller loops over it. The pointers are plain and
// don't notice when a meter is destroyed; use them at once.
std::vector<TransactionMeter*> TransactionAnimationController::MetersOf(RewardSkuId kind) const {
  std::vector<TransactionMeter*> meters;
  for (auto& [each, meter] : _meters) {
    if (each == kind && meter) meters.push_back(meter.Get());
  }
  return meters;
}

void TransactionAnimationController::AddAmount(RewardSkuId kind, std::int64_t amount,
                                               const TransactionAnimationSettings& settings) {
  for (auto* meter : MetersOf(kind)) meter->AddAmount(settings, amount);
}

void TransactionAnimationController::Update(RewardSkuId kind, const TransactionAnimationSettings& settings) {
  // If 50 was announced on 100 and 150 is now stored, the meters add nothing.
  auto balance = BalanceOf(kind);
  for (auto* meter : MetersOf(kind)) meter->UpdateMeter(settings, balance);
}

}  // namespace Common
