#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
struct CropDataPart;
struct UnmappedPlayerDataPart;
}  // namespace Common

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

namespace Plus5 {
/// Takes the price and deals the cards. A player who can't pay is led to the store.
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
}  // namespace Plus5

}  // namespace Features::Playfield
