#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
enum class PurchaseSourceType;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// What the next use of each booster costs: a free one that the player owns, else credits less the level's discount.

namespace Features::Playfield {

/// How much of its kind the price asks for; 0 for a price that is no plain amount.
int AmountOf(const Common::IPrice& price);

/// Takes the price of a booster. When the player can't pay, the store opens instead, and the answer is false.
bool PayOrOpenStore(ControllerBase& system, Common::IFinanceProcessor& finance, const Ref<Common::IPrice>& price,
                    std::string_view booster, Common::PurchaseSourceType source);

class BoosterPriceSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                           public IInitializeSystem,
                           public ITearDownSystem {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::IOptionsMonitor<Costs>> LevelCosts;
    Ref<Common::IFinanceProcessor> Finance;
  };
  void Initialize() override;
  void TearDown() override { _enoughChanged.Dispose(); }

 protected:
  struct Offer {
    int Credits, Discount;
  };
  /// The price is made anew whenever the booster's request has been served.
  BoosterPriceSystem(Needs needs, Common::RewardSkuId freeItem, Common::Ecs::Kind request);
  void Execute(EntitySpan<PlayFieldEntity>) override;
  virtual Offer GetOffer(PlayFieldContext& playField, const Costs& costs) const = 0;
  /// Answers with the entity that holds it.
  virtual PlayFieldEntity& SetPrice(PlayFieldContext& playField, Ref<Common::IPrice> price) const = 0;

 private:
  void UpdatePriceComponents(bool ownsFreeItem);

  Needs _use;
  const Ref<const Costs> _costs;
  const Ref<Common::IPrice> _freePrice;
  Subscription _enoughChanged;
};

namespace Cards::CornerWild {
class UpdateCornerWildPriceSystem : public BoosterPriceSystem {
 public:
  explicit UpdateCornerWildPriceSystem(Needs needs)
      : BoosterPriceSystem(std::move(needs), Common::RewardSkuId::FreeWild, PlayFieldMatcher::RequestCornerWildCard) {}

 private:
  Offer GetOffer(PlayFieldContext& playField, const Costs& costs) const override;
  PlayFieldEntity& SetPrice(PlayFieldContext& playField, Ref<Common::IPrice> price) const override;
};
}  // namespace Cards::CornerWild

namespace Plus5 {
class UpdatePlus5PriceSystem : public BoosterPriceSystem {
 public:
  explicit UpdatePlus5PriceSystem(Needs needs)
      : BoosterPriceSystem(std::move(needs), Common::RewardSkuId::FreePlus5, PlayFieldMatcher::RequestPlus5) {}

 private:
  Offer GetOffer(PlayFieldContext& playField, const Costs& costs) const override;
  PlayFieldEntity& SetPrice(PlayFieldContext& playField, Ref<Common::IPrice> price) const override;
};
}  // namespace Plus5

namespace Undo {
class UpdateUseUndoPriceSystem : public BoosterPriceSystem {
 public:
  explicit UpdateUseUndoPriceSystem(Needs needs)
      : BoosterPriceSystem(std::move(needs), Common::RewardSkuId::FreeUndo, PlayFieldMatcher::RequestUseUndo) {}

 private:
  Offer GetOffer(PlayFieldContext& playField, const Costs& costs) const override;
  PlayFieldEntity& SetPrice(PlayFieldContext& playField, Ref<Common::IPrice> price) const override;
};
}  // namespace Undo

}  // namespace Features::Playfield
