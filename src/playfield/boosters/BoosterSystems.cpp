#include "playfield/boosters/BoosterSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/boosters/StreakRewardSystems.h"
#include "playfield/boosters/StreakSystems.h"
#include "playfield/boosters/WildCardSystems.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Installers {

void InstallBoosterSystems(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<Streak::InitializeStreakPropertiesSystem, Streak::UpdateStreakSystem,
                                         Streak::CleanUpRequestStreakCompletedSystem, Streak::CardStreakRewardSystem,
                                         Streak::CreditsStreakRewardSystem, Streak::ZavAndBonesRewardSystem,
                                         Cards::WildCard::RequestAutoplayForPlayfieldWildCardsSystem,
                                         Cards::WildCard::ProcessPlayWildCardToTrayToCornerSystem>(container);
}

}  // namespace Features::Playfield::Installers
