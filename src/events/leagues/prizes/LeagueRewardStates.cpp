/*
 * Hands out a league's prize and then returns to the state before. RunningForResult calls the
 * HandOut of the league's kind, which opens its popup, borrows the chest or safe from the holder
 * and collects the bonus on the way. Afterwards the close event and a new fetch of the league's
 * data follow. Boosters are picked in one round for each kind, while credits wait for a single
 * click.
 */
#include "events/leagues/prizes/LeagueRewardStates.h"

#include "base/NextOf.h"
#include "base/WhenAll.h"

namespace Features::MasterLeagues {

Task<StackInstruction> LeagueRewardBaseState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  auto data = _use.Leagues->GetLeagueData(_league);
  try {
    // Without a bonus nothing is handed out, yet the closing steps below still run.
    if (data->Bonus) co_await HandOut(*data->Bonus, token);
  } catch (const OperationCanceled&) {
    // A cancellation ends the state here. Other errors are logged and go on to the closing steps,
    // so a failed popup does not hold the player.
    throw;
  } catch (...) {
    Logger().Error("A league's prize could not be shown", std::current_exception());
  }
  token.ThrowIfCancelled();
  // The controller of this league's model answers this event by removing the chest or safe.
  BubbleEvent(StateMirrorEvent(*this, MasterLeagueCloseRewardsPopupEvent(_league)));
  _use.Leagues->GetLeagueServiceByTag(_league).StartFetchLeagueData();
  co_return GoBack();
}

void LeagueRewardBaseState::StartParticles() const {
  _use.Popup->ResumeRewardsParticles();
  _use.Popup->StartRewardsParticles();
}

// ---- boosters

Task<> MasterLeagueRewardInnerState::HandOut(MasterLeaguesBonus bonus, CancellationToken token) {
  constexpr float kDelayBeforeFirstReward = 1;
  auto kinds = GetSortedMasterLeagueRewardsSkuIds(bonus.Rewards);
  // The loop below reads kinds[0] unchecked, so an empty list has to end here, with the bonus
  // still collected.
  if (kinds.empty()) {
    CollectBonus();
    _levels->ResetPlayedLevels();
    co_return;
  }
  auto variant = co_await Assets().LoadAsync<MasterLeagueRewardVariantView>("MasterLeagueRewardVariant", token);
  auto popup =
      co_await OpenView<MasterLeagueRewardPopupView>("MasterLeagueRewardsPopup", _use.Canvas->OwnerLink(), token);
  // With no chest in the holder the link stays empty, and the popup runs without one.
  Engine::Link<ChestView> chest = _chest->HasValue() ? _chest->CurrentValue().get() : nullptr;
  Listen(popup->CongratsTextShown, [chest] {
    if (chest) chest->PlayDisappearAnimation().Forget();
  });
  // Not awaited, so the popup's 0.95 seconds of delay run beside the 1 second of the first
  // rewards, which start just after it.
  popup->ShowPopup(token).Forget();
  if (chest) {
    chest->PlayMoveToMidScreenAnimation(popup->ModelHolder()).Forget();
    chest->PlayOpenAnimation().Forget();
  }

  // The last kind ends the loop by co_return. With two kinds, round 0 moves its pick into the row
  // and continues; round 1 collects and closes.
  for (size_t i = 0;; ++i) {
    popup->PrepareRewards(kinds[i], [&](Engine::Node& parent) -> auto& { return variant.MakeUnder(parent); });
    co_await popup->PlayRewardsAppearAnimation(i == 0 ? kDelayBeforeFirstReward : 0, token);
    popup->ShowChooseText(i == 0, token).Forget();
    auto picked = co_await popup->WaitForPick(token);
    Reveal(*popup, picked, bonus.GetRewardBySku(kinds[i]));
    bool isLast = i + 1 == kinds.size();
    if (isLast) {  // before any motion that the player could leave from
      CollectBonus();
      _levels->ResetPlayedLevels();
    }
    co_await popup->PlaySelectRewardAnimation(picked, token);
    if (!isLast) {
      co_await popup->MoveSelectedRewards(picked, token);
      continue;
    }
    StartParticles();
    // The last pick joins the row while the popup hides, and the particles stop after both.
    co_await WhenAll(TaskList(popup->MoveSelectedRewards(picked, token), popup->HidePopup(token)));
    _use.Popup->StopRewardsParticles();
    co_return;
  }
}

void MasterLeagueRewardInnerState::Reveal(const MasterLeagueRewardPopupView& popup, size_t picked,
                                          const ChestWin& win) {
  // The won amount goes to whichever place was picked, and the rest are filled in order: for pick
  // 1 and others 5 and 10, place 0 shows 5 and place 2 shows 10. A variant with no amount left
  // keeps its tag hidden.
  size_t other = 0;
  for (size_t i = 0; i < popup.RewardsList().size(); ++i) {
    auto& variant = *popup.RewardsList()[i];
    if (i == picked) {
      variant.SetRewardAmount(win.WinRewardAmount);
    } else if (other < win.OtherRewardsAmount.size()) {
      variant.SetRewardAmount(win.OtherRewardsAmount[other++]);
    }
  }
}

// ---- credits

Task<> MonthlyLeagueRewardInnerState::HandOut(MasterLeaguesBonus bonus, CancellationToken token) {
  auto popup =
      co_await OpenView<MonthlyLeagueRewardPopupView>("MonthlyLeagueRewardsPopup", _use.Canvas->OwnerLink(), token);
  popup->SetCreditsAmount(bonus.GetRewardBySku(Common::SkuId::Credits).WinRewardAmount);
  // The particles follow the events of the popup's animation, so these listeners are in place
  // before ShowPopup.
  Listen(popup->CongratsTextShown, [this] { StartParticles(); });
  Listen(popup->CongratsTextHidden, [this] { _use.Popup->StopRewardsParticles(); });
  Engine::Link<SafeView> safe = _own.Safe->HasValue() ? _own.Safe->CurrentValue().get() : nullptr;
  if (safe) {
    safe->PlayMoveToMidScreenAnimation(popup->ModelHolder()).Forget();
    safe->PlayOpenAnimation().Forget();
  }
  co_await popup->ShowPopup(token);
  co_await NextOf(popup->CollectButtonClicked, token);

  // Collected after the click, so leaving the popup earlier does not reach this call.
  CollectBonus();
  // The meter is made visible before the transaction updates it and hidden again once the popup is
  // gone.
  _own.CreditsMeter->SetVisibility(true);
  _own.Transactions->Update(Common::RewardSkuId::Credits, {.PlayAudio = true});
  if (safe) safe->PlayDisappearAnimation().Forget();
  co_await popup->HidePopup(token);
  _own.CreditsMeter->SetVisibility(false);
}

}  // namespace Features::MasterLeagues
