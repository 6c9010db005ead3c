#include "playfield/flow/LoseFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/finance/RewardTexts.h"
#include "common/player/queries/CropQueries.h"
#include "map/level-start/api/LevelStartTerms.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/StartParts.h"

namespace Features::Playfield {

Task<> LoseFinishPlayfieldState::OnOpen(CancellationToken token) {
  TellListeners(_use.Listeners, &ILevelListener::OnLevelLost, Payload());
  UpdatePlayerDataByLost();
  _use.Save->RequestSave();  // before anything that could fail

  auto key = Finish::GetFinishLevelWithLosePrefabKey(_use.Start->LevelType);
  co_await OpenWindow(key, _use.Background->BackgroundCanvasTransform(), token);
  bool isLeague = _use.Start->LevelType == Common::GameLevelType::MastersLeague;
  View().InitOnlyOkButton(isLeague);
  if (!isLeague) {
    auto price = co_await GetRetryPrice();
    token.ThrowIfCancelled();
    View().SetRetryPrice(price);
  }
  if (_use.Start->LevelType == Common::GameLevelType::Glade) View().InitForGlade();
  _statsController = Children().Create(_use.Stats);
  co_await _statsController->Initialize({Self(&View()), Payload()}, token);
  co_await StartParts(Self(this), _use.Parts, {Self(&View()), Payload()}, token);
  OnTap(View().OnRetry, &LoseFinishPlayfieldState::OnRetryButtonClick);
  OnTap(View().OnExitToMap, &LoseFinishPlayfieldState::OnExitButtonClick);
  OnTap(View().OnOk, &LoseFinishPlayfieldState::OnExitButtonClick);
}

Task<std::string> LoseFinishPlayfieldState::GetRetryPrice() const {
  using namespace Common;
  auto& modes = *_use.Modes;
  auto crops = _use.Crops->Get();
  auto credits = [&](int amount) { return GetLabel(PriceWithAmount(RewardSkuId::Credits, amount), *crops); };
  auto costs = *_use.Costs->CurrentValue();
  if (modes.IsFreeRoundDiscountActive()) {
    auto freeRound = GetLabel(*modes.GetFreeRoundPriceForMode(GamePriceMode::Mode1), *crops);
    co_return freeRound + " + " + credits(costs.LevelCostWithFreeRoundDiscounts);
  }
  if (!modes.HasFreeRoundsForMode(modes.CurrentMode()))
    co_return credits(_use.Discount->CalculateDiscountLevelCost(costs.LevelStartCost));
  co_return co_await GetTranslation(Localization::LevelProposal::LevelCostFree,
                                    {GetLabel(*modes.GetFreeRoundPrice(), *crops), modes.GetFreeRounds()});
}

Task<> LoseFinishPlayfieldState::OnShow(CancellationToken token) {
  co_await View().Show();
  _statsController->Execute(token).Forget();
  _use.FinanceAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction LoseFinishPlayfieldState::AfterFailure() {
  _use.FinanceAnalytics->EnableSendingAnalytics();
  return _use.ExitStates->ExitToPreviousRootState();
}

void LoseFinishPlayfieldState::UpdatePlayerDataByLost() {
  Update(*_use.Player, [this](Common::IUnmappedPlayerDataPart& player) {
    player.LastLevelLost = true;
    TryIncrementStatsLevelOnLost(player);
  });
}

void LoseFinishPlayfieldState::TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player) {
  if (!_use.Start->IsProgressLevel()) return;
  ++player.ProgressLevelsNotWonOnFirstTryCounter;
  auto level = Common::GetPlayerLevelProperty(*_use.Crops->Get(), player.LevelIndex);
  if (!Payload().IsUsedAnyExtraCard && level->NumStarted == 1) {
    ++player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay;
  }
}

void LoseFinishPlayfieldState::OnRetryButtonClick() {
  Complete(_use.ExitStates->ExitToRetryPlayLevel(*_use.LevelIndex));
}
void LoseFinishPlayfieldState::OnExitButtonClick() { Complete(_use.ExitStates->ExitToPreviousRootState()); }

}  // namespace Features::Playfield
