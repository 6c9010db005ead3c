#pragma once
#include "common/options/Options.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/components/Forward.h"
#include "playfield/boosters/presentation/BoosterViews.h"

namespace Common {
struct CropDataPart;
struct WalletDataPart;
}  // namespace Common
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// Each booster's button shows its price and turns a tap into its request.

namespace Features::Playfield {

class BoosterPriceViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                               public IInitializeSystem,
                               public ITearDownSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<PlayfieldCanvas> Canvas;
    Ref<Common::IRepository<Common::WalletDataPart>> Wallet;
    Ref<Common::IRepository<Common::CropDataPart>> Crops;
  };
  void Initialize() override;
  void TearDown() override { _subscriptions.clear(); }

 protected:
  BoosterPriceViewSystem(const Needs& needs, Common::PriceHolderView& button,
                         std::initializer_list<Common::Ecs::Trigger> triggers)
      : ReactiveEcsSystemController(needs.PlayField, triggers), _use(needs), _button(button) {}
  void Execute(EntitySpan<PlayFieldEntity>) override { Refresh(); }
  virtual void Refresh() = 0;
  virtual void OnClick() = 0;
  /// `holder` is the entity of the price.
  void Show(const PlayFieldEntity& holder, const Common::IPrice& price, int freeCount);

  Needs _use;
  std::vector<Subscription> _subscriptions;

 private:
  Common::PriceHolderView& _button;  // of the canvas
};

namespace Undo::Views {
class UndoPriceViewSystem : public BoosterPriceViewSystem {
 public:
  explicit UndoPriceViewSystem(Needs needs);

 private:
  void Refresh() override;
  void OnClick() override { _use.PlayField->isRequestUseUndo(true); }
};
}  // namespace Undo::Views

namespace Cards::CornerWild::Views {
/// A free wild from the board is counted when it has arrived.
class CornerWildPriceViewSystem : public BoosterPriceViewSystem {
 public:
  explicit CornerWildPriceViewSystem(Needs needs);

 private:
  void Refresh() override;
  void OnClick() override;
  PlayFieldGroup _arriving, _moving;
};
}  // namespace Cards::CornerWild::Views

namespace Plus5::Views {
/// Also gives the offer the picture of the level's price mode.
class Plus5PriceViewSystem : public BoosterPriceViewSystem {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  Plus5PriceViewSystem(Needs needs, Ref<Common::IOptionsMonitor<Costs>> costs);
  void Initialize() override;

 private:
  void Refresh() override;
  void OnClick() override { _use.PlayField->isRequestPlus5(true); }
  Ref<const Costs> _costs;
};
}  // namespace Plus5::Views

}  // namespace Features::Playfield
