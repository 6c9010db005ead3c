/*
 * Charges for a level and completes the payload it starts with. PayAndStart works out what is due
 * and turns the player away before anything changes; then it pays, counts the attempt, prepares
 * the level and leaves through the behaviour. Paid prices are noted in the stake as they are
 * processed, and GiveBack returns them from there, either at once on an exception or later when
 * the level reports that it failed to start.
 */
#include "map/level-start/popup/LevelStarter.h"

#include "playfield/data/LevelQueries.h"

namespace Features::LevelProposal {

using namespace Common;
using Playfield::RequestPlayfieldStatePayload;

StackEntry LevelStarter::PayAndStart(const LevelPrice& price, RequestPlayfieldStatePayload level,
                                     const BaseLevelProposalStateEvent& request,
                                     ILevelProposalGameEventSpecificBehaviour& behaviour) {
  auto credits =
      std::make_shared<PriceWithAmount>(RewardSkuId::Credits, _use.Discount->CalculateDiscountLevelCost(price.Credits));
  bool hasFreeRound = _use.Finance->IsEnough(*price.FreeRound);
  Prices due;
  if (hasFreeRound) due.push_back(price.FreeRound);
  // For a discounted cost of 50: a player with the free round owes just that, or that and 50
  // credits if TakesBoth is set; a player without it owes 50 credits either way.
  if (!hasFreeRound || price.TakesBoth) due.push_back(credits);
  if (!std::ranges::all_of(due, [&](auto& one) { return _use.Finance->IsEnough(*one); })) return nullptr;

  _use.Statistics->Reset();
  // Has to be read before the first payment, or the price would be missing from the starting
  // balance.
  _use.Statistics->BalanceStart = _use.Wallet->Get()->Credits;
  _use.Statistics->ActualLevelCost = hasFreeRound ? 0 : credits->Amount;
  level.StartLevelConfig.LevelType = request.GameLevelType;
  level.StartLevelConfig.WasPaidWithFreeRounds = hasFreeRound;

  // Subscribed before the first payment and held until the method returns, so the double credits
  // taken in Prepare are noted too.
  auto noting = _use.Finance->TransactionProcessed.Subscribe([this](const ITransaction& transaction) {
    if (auto* paid = dynamic_cast<const PriceWithAmount*>(&transaction)) _use.Stake->Add(paid->Kind, paid->Amount);
  });
  level.OnFailedToStart = [self = Self(this)] { self->GiveBack(); };
  try {
    _use.FinanceAnalytics->DisableSendingAnalytics();  // the level reports all its changes together
    for (auto& one : due) {
      if (!Pay(one)) throw InvalidOperation("The price of a level was refused: " + Describe(*one));
    }
    behaviour.UpdateNumberOfLevelAttempts(request);
    // Noted only after the start was counted, because Cancel takes one start off for a noted
    // attempt.
    if (request.GameLevelType != GameLevelType::MastersLeague) _use.Stake->AddAttempt(*request.AbstractLevelIndex());
    Prepare(level);
    return behaviour.ExitToLevel(std::move(level));
  } catch (...) {
    GiveBack();
    throw;
  }
}

bool LevelStarter::Pay(const Ref<PriceWithAmount>& price) const {
  // Being short of something gives false, not an exception: PayAndStart treats that as an error,
  // Prepare as a player without double credits.
  return _use.Finance->IsEnough(*price) && _use.Finance->Process(price, SkuChangeSource::InLevel);
}

void LevelStarter::Prepare(RequestPlayfieldStatePayload& level) const {
  auto& start = level.StartLevelConfig;
  start.CreditsMultiplierFactor = Pay(std::make_shared<PriceWithAmount>(RewardSkuId::DoubleCredits, 1)) ? 2 : 1;
  _use.PowerUps->UseSelectedPowerUps(start);
  // Cleared only after the selection was used for the level; the other order would start it
  // without the chosen power-ups.
  _use.Selection->ResetSelectedPowerUpList();
  _use.Refunds->ResetRefundList();
  Playfield::Data::Extensions::SetupUnusedLevelFeatures(*level.LevelProperty, *_use.Progress.Player->Get(),
                                                        *_use.Progress.Crops->Get());
  for (auto& preparer : _use.Preparers.CreateAll()) preparer->Prepare(level);
}

void LevelStarter::GiveBack() const {
  // Cancel also empties the stake, so a second call finds nothing to return.
  for (auto& [kind, amount] : _use.Stake->Cancel()) {
    _use.Finance->Process(std::make_shared<RewardWithAmount>(kind, std::int32_t(amount)), SkuChangeSource::InLevel);
  }
  _use.FinanceAnalytics->EnableSendingAnalytics();
  _use.Saves->RequestSave();
}

}  // namespace Features::LevelProposal
