#include "playfield/finish/LevelEndSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/FinishLevelRewardSystem.h"
#include "playfield/finish/FinishSystems.h"
#include "playfield/finish/RequestChangeStateOnFinishSystem.h"

namespace Features::Playfield::Installers {

void InstallLevelEndSystems(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<Finish::FinishLevelWithWinSystem, Finish::ProposeLooseSystem,
                                         Finish::CalculateStarsOnFinishSystem, Finish::FinishLevelRewardSystem,
                                         Finish::RequestChangeStateOnFinishSystem>(container);
}

}  // namespace Features::Playfield::Installers
