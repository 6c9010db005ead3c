/*
 * Lets tests use boosters in a level and pay from a purse whose contents they can read and set.
 * The constructor puts the purse in place of the finance processor, binds the records and the card
 * generator, installs the booster systems and sets fixed costs. The helpers then raise a request
 * on the world and tick once, so that the installed systems serve it.
 */
#pragma once
#include "common/player/records/CropRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/Transactions.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/core/LevelFixture.h"

namespace Features::Playfield {

/// For tests: pays with what it has.
struct CountedPurse : OpenPurse {
  bool IsEnough(const Common::IPrice& price) const override {
    // A kind that was never granted is not enough, even for a price of 0; the check also keeps
    // at() from throwing.
    return Granted.contains(price.Kind) && Granted.at(price.Kind) >= AmountOf(price);
  }
  bool Process(Ref<Common::IPrice> price, const Common::SkuChangeInfo&, bool) override {
    // A refused payment leaves the purse as it was.
    if (!IsEnough(*price)) return false;
    Granted[price->Kind] -= AmountOf(*price);
    return true;
  }
  using OpenPurse::Process;
};

/// For tests: a level with the rules of all boosters installed, and a player with a million credits.
class BoosterFixture : public LevelFixture {
 public:
  explicit BoosterFixture(Data::LevelPropertyBase deal) : LevelFixture(std::move(deal)) {
    Services->Unbind<Common::IFinanceProcessor>();
    Services->Bind<CountedPurse>(_purse).As<Common::IFinanceProcessor>();
    BindRecord<Common::UnmappedPlayerDataPart>();
    BindRecord<Common::CropDataPart>();
    Services->Bind<CardGenerator::PlayfieldCardGenerator>().As<CardGenerator::ICardGenerator>().Single();
    Installers::InstallBoosterSystems(*Services);
    Costs->ChangeValue({.LevelStartCost = 300, .LevelWonReward = 500, .WildCost = 100, .UndoCost = 20});
    Owned(Common::RewardSkuId::Credits) = 1'000'000;
  }

  // Returns a reference, so a test can set the amount as well as read it. Asking for an unknown
  // kind creates it with 0.
  int& Owned(Common::RewardSkuId kind) { return _purse->Granted[kind]; }
  /// Plays on until no card is left that plays itself.
  void Settle() {
    // The limit of 100 ticks ends the loop even if the level never settles; the caller is not
    // told.
    for (int i = 0; i < 100 && World().isDisallowPlayerStepByLogic(); ++i) Tick();
  }
  void Undo() {
    World().isRequestUseUndo(true);
    Tick();
  }
  void BuyWild() {
    World().isRequestCornerWildCard(true);
    Tick();
  }

 private:
  template <class T>
  void BindRecord() {
    Services->Bind<HeldRecord<T>>(std::make_shared<HeldRecord<T>>()).template As<Common::IRepository<T>>();
  }
  const Ref<CountedPurse> _purse = std::make_shared<CountedPurse>();
};

}  // namespace Features::Playfield
