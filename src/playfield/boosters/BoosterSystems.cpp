/*
 * Binds the systems for undo, wild cards, added cards, plus five and streaks into a level's
 * container. InstallBoosterSystems is the way in: it runs the two local helpers, then binds the
 * discount options and the systems that are left. In the lists, the input processor of a request
 * stands before the system that uses the request.
 */
#include "playfield/boosters/BoosterSystems.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "common/finance/FinanceProcessor.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/boosters/AddNCardSystems.h"
#include "playfield/boosters/BoosterDiscounts.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/boosters/BoosterRequests.h"
#include "playfield/boosters/CornerWildSystems.h"
#include "playfield/boosters/StreakRewardSystems.h"
#include "playfield/boosters/StreakSystems.h"
#include "playfield/boosters/UsePlus5System.h"
#include "playfield/boosters/WildCardSystems.h"
#include "playfield/boosters/undo/UndoMembers.h"
#include "playfield/boosters/undo/UndoSystems.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield::Installers {

static void InstallUndo(Container& container) {
  using namespace Undo;
  using namespace Undo::AddUndoStep;
  // One instance serves whoever resolves it from this container.
  container.Bind<UndoRequests>().Single();
  Common::Ecs::Installer::BindEcsSystems<
      SetUndoStepToPlayedCardSystem, SetUndoStepToGoldenGladeSystem, SetUndoStepToStackCardSystem,
      SetUndoStepToPlayedByWindmillCardSystem, SetUndoStepToWindmillStackCardSystem, SetUndoStepToAddNCardSystem,
      SetUndoStepToStreakCardSystem, SetUndoStepToExtraStackCardSystem, SetUndoComponentToBombCountDownSystem,
      SetUndoStepToBlockCardSystem, SetUndoComponentBonesCollectedCountSystem,
      SetUndoStepToWildCardToTrayToCornerSystem, SetUndoStepToHelpingHandSystem, SetUndoStepToCodeBreakerSystem,
      SetUndoStepToFrogSystem, SetUndoStepToLilyCardSystem, Mouse::SetUndoStepToCheeseCardSystem,
      SetUndoStepToWildAutoReflectionSystem>(container);
  Common::Ecs::Installer::BindEcsSystems<InputProcessors::ProcessRequestUndoInputSystem, UseUndoSystem,
                                         Actions::UndoFinanceSystem, UpdateUseUndoPriceSystem, UsingUndoCleanupSystem,
                                         ApplyUndoActionCleanupSystem, UpdateNextUndoStepIndexSystem>(container);
}

// UseCornerWildCardSystem takes the first card of the holder without asking whether there is one.
// It therefore needs CreateCornerWildCardSystem bound beside it, which fills the holder in
// Initialize and again when a purchase has emptied it.
static void InstallSpecialCards(Container& container) {
  using namespace Cards;
  Common::Ecs::Installer::BindEcsSystems<
      InputProcessors::ProcessRequestCornerWildInputSystem, CornerWild::UseCornerWildCardSystem,
      CornerWild::CreateCornerWildCardSystem, CornerWild::UpdateCornerWildPriceSystem,
      CornerWild::CleanupCornerWildCardAfterUndoSystem, CornerWild::UpdateUsedCornerWildCardCountSystem,
      WildCard::RequestAutoplayForPlayfieldWildCardsSystem, WildCard::ProcessPlayWildCardToTrayToCornerSystem,
      WildCard::ProcessAddingFreeWildCardRewardSystem, AddCards::RequestAutoplayForAddNCardSystem,
      AddCards::ProcessAddNCardSystem>(container);
}

void InstallBoosterSystems(Container& container) {
  InstallUndo(container);
  InstallSpecialCards(container);
  // Bound by its interface, so it is reached together with other option registrators and not by
  // its own type.
  container.Bind<Common::SegmentedOptionProvider<BoosterDiscount::BoosterDiscountsConfig>>()
      .As<Common::IOptionsRegistrator>()
      .Single();
  // UpdatePlus5PriceSystem reacts to the removal of the request that UsePlus5System lowers, so the
  // two belong together. The three streak reward systems act only while isRequestStreakCompleted
  // is set, so whatever clears that flag has to do so after they have run.
  Common::Ecs::Installer::BindEcsSystems<
      BoosterDiscount::Playfield::Systems::InitializeBoosterDiscountsConfigSystem,
      InputProcessors::ProcessRequestUsePlus5InputSystem, Plus5::UsePlus5System, Plus5::UpdatePlus5PriceSystem,
      Streak::InitializeStreakPropertiesSystem, Streak::UpdateStreakSystem, Streak::CleanUpRequestStreakCompletedSystem,
      Streak::CardStreakRewardSystem, Streak::CreditsStreakRewardSystem, Streak::ZavAndBonesRewardSystem>(container);
}

}  // namespace Features::Playfield::Installers
