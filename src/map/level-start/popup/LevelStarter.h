#pragma once
#include "common/finance/FinanceAnalytics.h"
#include "map/level-start/api/ILevelDiscount.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/LevelStake.h"
#include "map/level-start/power-ups/RefundPowerUpController.h"
#include "playfield/data/LevelEndRecords.h"

namespace Features::LevelProposal {

struct LevelPrice {
  Ref<Common::PriceWithAmount> FreeRound;
  int Credits = 0;
  bool TakesBoth = false;  ///< else the credits are only for a player without the free round
};

/// Takes the price of a level and puts the level's request together. All or nothing: whatever was taken is given back
/// when the level doesn't start, or the game ends before the player has seen it.
class LevelStarter : public Object {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<LevelCost::ILevelDiscount> Discount;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    Ref<PowerUps::ISelectPowerUpsForLevelProposal> Selection;
    Ref<PowerUps::RefundPowerUpController> Refunds;
    Ref<Playfield::Data::LevelEndedData> Statistics;
    Joined<LevelRequestPreparers> Preparers;
    Ref<LevelStake> Stake;
  };
  explicit LevelStarter(Needs needs) : _use(std::move(needs)) {}

  /// The way into the level; none when the player can't afford it. The request comes with its deal, costs and index.
  StackEntry PayAndStart(const LevelPrice& price, Playfield::RequestPlayfieldStatePayload level,
                         const BaseLevelProposalStateEvent& request,
                         ILevelProposalGameEventSpecificBehaviour& behaviour);

 private:
  using Prices = std::vector<Ref<Common::PriceWithAmount>>;
  bool Pay(const Ref<Common::PriceWithAmount>& price) const;
  void Prepare(Playfield::RequestPlayfieldStatePayload& level) const;
  void GiveBack() const;

  Needs _use;
};

}  // namespace Features::LevelProposal
