/*
 * Binds the systems that carry the rules of a level in one call, from dealing the cards to the
 * timer. They do not call each other but meet in the components and flags of the playfield, so
 * each relies on others of this list being bound too.
 */
#include "playfield/core/CoreSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/core/AvailabilitySystems.h"
#include "playfield/core/BlockedCardSystems.h"
#include "playfield/core/BoardSetupSystems.h"
#include "playfield/core/CardGeometrySystems.h"
#include "playfield/core/CoveringSystems.h"
#include "playfield/core/InputSystems.h"
#include "playfield/core/PlaySystems.h"
#include "playfield/core/PlayedCardRewardSystems.h"
#include "playfield/core/PlayfieldTimerSystem.h"
#include "playfield/core/StarSystems.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Installers {

// Covering shows the chain: CardSizeSystem adds the size, CalculateVerticesSystems needs it for
// the outline, InitializeLockedCardsSystem takes only cards that have both, and
// UpdateTreeDepthSystem reads the covering. If one of them were left out, those after it would
// find no cards or old values.
void InstallCoreSystems(Container& container) {
  // The same holds for input: the tap and next-card systems only read DisallowPlayerInput, which
  // ProcessDisablePlayerInputSystem keeps up to date.
  Common::Ecs::Installer::BindEcsSystems<
      Cards::InitializePlayfieldCardsSystem, Stack::InitializeStackCardsSystem, Stack::CalculateStackCardOrderSystem,
      Cards::CardSize::CardSizeSystem, Cards::CardSize::CalculateVerticesSystems,
      Cards::CardSize::CalculateCardCornersSystems, Cards::InitializeLockedCardsSystem, Depth::UpdateTreeDepthSystem,
      InputProcessors::ProcessTapCardInputViewSystem, InputProcessors::ProcessNextStackCardInputViewSystem,
      InputProcessors::RemoveTapPlayFieldSystem, InputProcessors::ProcessDisablePlayerInputSystem,
      Stack::DisallowPlayerDoStepSystem, Cards::AutoPlayCards::AutoplayCardSystem,
      Cards::AutoPlayCards::CleanupAutoplayedCardAnimationTriggerSystem, Stack::TapToRequestPlayCardSystem,
      Stack::NextStackCardSystem, Stack::PlayCardSystem, Stack::RemoveRequiredNextStackCardSystem,
      Stack::RemoveRequestPlayCardSystem, Cards::RemoveRegularCardPlayedSystem, Cards::OpenCardsSystem,
      Cards::UpdateCardColorSystem, Cards::ApplyUnplayableCardSystem, Stack::AvailablePlayCardSystem,
      Cards::Block::UpdateLeftBlockCardStepsSystem, Cards::Block::RequestAutoplayForBlockedCardSystem,
      Cards::Block::UnlockBlockCardsSystem, Stars::InitializeStarsSystem, Stars::CalculateStreakStarPointsSystem,
      Stars::CountStarPointsSystem, Rewards::RequestPlayedCardRewardSystem, Rewards::CalculatePlayedCardsRewardSystem,
      Timer::PlayfieldTimerSystem>(container);
}

}  // namespace Features::Playfield::Installers
