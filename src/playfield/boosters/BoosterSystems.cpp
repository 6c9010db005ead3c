#include "playfield/boosters/BoosterSystems.h"

#include "common/configurations/SegmentedOptions.h"
#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/boosters/BoosterDiscounts.h"
#include "playfield/boosters/Plus5Systems.h"
#include "playfield/boosters/StreakRewardSystems.h"
#include "playfield/boosters/StreakSystems.h"
#include "playfield/boosters/WildCardSystems.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Installers {

void InstallBoosterSystems(Container& container) {
  container.Bind<Common::SegmentedOptionProvider<BoosterDiscount::BoosterDiscountsConfig>>()
      .As<Common::IOptionsRegistrator>()
      .Single();
  Common::Ecs::Installer::BindEcsSystems<
      BoosterDiscount::Playfield::Systems::InitializeBoosterDiscountsConfigSystem,
      InputProcessors::ProcessRequestUsePlus5InputSystem, Plus5::UsePlus5System, Plus5::UpdatePlus5PriceSystem,
      Streak::InitializeStreakPropertiesSystem, Streak::UpdateStreakSystem, Streak::CleanUpRequestStreakCompletedSystem,
      Streak::CardStreakRewardSystem, Streak::CreditsStreakRewardSystem, Streak::ZavAndBonesRewardSystem,
      Cards::WildCard::RequestAutoplayForPlayfieldWildCardsSystem,
      Cards::WildCard::ProcessPlayWildCardToTrayToCornerSystem>(container);
}

}  // namespace Features::Playfield::Installers
