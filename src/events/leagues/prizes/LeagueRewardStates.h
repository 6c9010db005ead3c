/*
 * Declares the states that hand out a league's prize over the popup. A common base keeps the
 * services and the league's tag and offers the means to collect the bonus, while each of the two
 * derived states fixes the tag in its constructor and supplies its own HandOut. Since the tag
 * can't change afterwards, the collecting always goes to the service of the league the state was
 * made for.
 */
#pragma once
#include "common/finance/meters/TransactionAnimation.h"
#include "events/leagues/prizes/LeagueRewardModels.h"
#include "events/leagues/prizes/LeagueRewardPopupViews.h"
#include "events/leagues/screen/MasterLeagueViewModel.h"
#include "events/leagues/service/MasterLeagueLevelProvider.h"
#include "events/leagues/views/MasterLeagueCanvas.h"
#include "framework/states/State.h"
#include "presentation/finance/CreditsMeterView.h"

// The popups that hand out a league's prize. Afterwards, or when something fails, the league is fetched anew: a prize
// that wasn't collected waits again.

namespace Features::MasterLeagues {

// What both prize states share; the base takes it over by move.
struct LeagueRewardNeeds {
  Ref<MasterLeaguesService> Leagues;
  Ref<MasterLeagueViewModel> Popup;
  Ref<MasterLeagueCanvas> Canvas;
};

class LeagueRewardBaseState : public State<>, public Common::OpensViews {
 protected:
  LeagueRewardBaseState(LeagueRewardNeeds needs, ContestTag league) : _use(std::move(needs)), _league(league) {}

  // The bonus comes by value, so an implementation written as a coroutine keeps its own copy
  // across every wait, even if the league's data is fetched anew meanwhile.
  virtual Task<> HandOut(MasterLeaguesBonus bonus, CancellationToken token) = 0;
  // Can be const because it changes the service and not the state. The service is looked up by tag
  // on each call.
  void CollectBonus() const { _use.Leagues->GetLeagueServiceByTag(_league).CollectBonus(); }
  void StartParticles() const;

  LeagueRewardNeeds _use;

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  const ContestTag _league;
};

/// For each kind of booster the player picks one of three. What is won was drawn before: every pick shows it.
class MasterLeagueRewardInnerState : public LeagueRewardBaseState {
 public:
  MasterLeagueRewardInnerState(LeagueRewardNeeds needs, Ref<MasterLeagueLevelProvider> levels,
                               Ref<ObjectHolderAcrossControllersChildren<ChestView>> chest)
      : LeagueRewardBaseState(std::move(needs), ContestTag::MastersLeague),
        _levels(std::move(levels)),
        _chest(std::move(chest)) {}

 private:
  Task<> HandOut(MasterLeaguesBonus bonus, CancellationToken token) override;
  // Static: it works on the popup, the pick and the win it is given, and can't touch the state's
  // members.
  static void Reveal(const MasterLeagueRewardPopupView& popup, size_t picked, const ChestWin& win);

  Ref<MasterLeagueLevelProvider> _levels;
  Ref<ObjectHolderAcrossControllersChildren<ChestView>> _chest;
};

class MonthlyLeagueRewardInnerState : public LeagueRewardBaseState {
 public:
  // Kept apart from LeagueRewardNeeds so that the base can take its share whole and these stay
  // here.
  struct Needs {
    Ref<ObjectHolderAcrossControllersChildren<SafeView>> Safe;
    Ref<Common::ITransactionAnimationController> Transactions;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
  };
  MonthlyLeagueRewardInnerState(LeagueRewardNeeds needs, Needs own)
      : LeagueRewardBaseState(std::move(needs), ContestTag::MonthlyLeague), _own(std::move(own)) {}

 private:
  Task<> HandOut(MasterLeaguesBonus bonus, CancellationToken token) override;
  Needs _own;
};

}  // namespace Features::MasterLeagues
