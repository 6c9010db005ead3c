#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
struct CropDataPart;
struct UnmappedPlayerDataPart;
}  // namespace Common
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// Five more cards for an empty stack, bought as often as the player likes.

namespace Features::Playfield {
namespace CardGenerator {
struct ICardGenerator;
}
namespace Data {
struct LevelPropertyBase;
struct StartLevelConfig;
namespace HelpingHand {
struct HelpingHandSettings;
}
}  // namespace Data

namespace InputProcessors {
/// Drops the request while the player may not act.
class ProcessRequestUsePlus5InputSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  explicit ProcessRequestUsePlus5InputSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override;
  void TearDown() override { _requested.Dispose(); }

 private:
  Ref<PlayFieldContext> _playField;
  Subscription _requested;
};
}  // namespace InputProcessors

namespace Plus5 {
/// Takes the price and deals the cards. Who can't pay is led to the store.
class UsePlus5System : public EcsSystemController, public IExecuteSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Data::LevelPropertyBase> Deal;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<CardGenerator::ICardGenerator> Generator;
    Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::CropDataPart>> Crops;
    Ref<Data::HelpingHand::HelpingHandSettings> Help;
    Ref<Data::StartLevelConfig> Config;
  };
  explicit UsePlus5System(Needs needs);
  void Execute() override;

 private:
  void TryUsePlus5Cards();
  void UpdatePlayer();
  void UsePlus5Cards(const Common::IPrice& price);

  Needs _use;
  PlayFieldGroup _left;
};

/// Keeps the price of the next five: a free one that the player owns, else credits, more with every use.
class UpdatePlus5PriceSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                               public IInitializeSystem,
                               public ITearDownSystem {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  UpdatePlus5PriceSystem(Ref<PlayFieldContext> playField, Ref<Common::IOptionsMonitor<Costs>> costs,
                         Ref<Common::IFinanceProcessor> finance);
  void Initialize() override;
  void TearDown() override { _enoughChanged.Dispose(); }

 protected:
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  void UpdatePriceComponents(bool ownsFreeItem);

  Ref<PlayFieldContext> _playField;
  Ref<const Costs> _costs;
  Ref<Common::IFinanceProcessor> _finance;
  const Ref<Common::IPrice> _freePrice;
  Subscription _enoughChanged;
};
}  // namespace Plus5

}  // namespace Features::Playfield
