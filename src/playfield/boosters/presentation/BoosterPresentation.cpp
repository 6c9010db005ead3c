/*
 * Names to the container the systems that draw boosters, grouped into streaks, undo and special
 * cards, with the +5 price on its own. The code here keeps no state; it passes lists of types to
 * BindEcsSystems. Some of these systems depend on each other through marks on entities, so leaving
 * one out can idle another.
 */
#include "playfield/boosters/presentation/BoosterPresentation.h"

#include "common/finance/meters/TransactionAnimation.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/boosters/presentation/AddNCardViewSystems.h"
#include "playfield/boosters/presentation/CornerWildViewSystems.h"
#include "playfield/boosters/presentation/PriceViewSystems.h"
#include "playfield/boosters/presentation/ProcessWildCardToTrayToCornerViewSystem.h"
#include "playfield/boosters/presentation/StreakMeterSystems.h"
#include "playfield/boosters/presentation/StreakRewardViewSystems.h"
#include "playfield/boosters/presentation/UndoViewSystems.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Features::Playfield::Installers {
using Common::Ecs::Installer::BindEcsSystems;

// The using-directives stay inside each helper because streaks, undo and corner wilds have a Views
// namespace each, whose names would otherwise mix.
static void InstallStreakViews(Container& container) {
  using namespace Streak::Views;
  BindEcsSystems<SetActiveStreakMeterViewSystem, ReactOnUndoStreakCompletedViewSystem,
                 UpdateStreakMeterIndicatorOnPlayCardViewSystem, ReactOnStreakCompletedViewSystem,
                 PlayAudioOnPlayfieldCardTapSystem, Streak::StarPointsStreakRewardViewSystem,
                 ReactOnCreditsRewardViewSystem, ProcessStreakCardRewardViewSystem,
                 CancelStreakCardCancellationTokenSourceSystem>(container);
}

static void InstallUndoViews(Container& container) {
  using namespace Undo::Views;
  using namespace Undo::Actions::Views;
  BindEcsSystems<AddUndoStep::SetUndoStepToAddNCardVisualSystem, AddUndoStep::SetUndoStepToStreakCardVisualSystem,
                 SetUndoStepToReflectionViewSystem, AvailableUndoViewSystem, UndoPriceViewSystem, UndoMoveCardSystem,
                 MoveToStackUndoSystem, InvokeStreakCardRewardCancellationTokenOnUndoApplySystem,
                 DisableCardViewAfterUndoMoveSystem>(container);
}

// UseMeWildCardTriggerViewSystem sets the flag that starts and stops UseMeWildCardViewSystem, so
// the two belong together. InitializeCornerWildCardViewSystem puts the card into the holder, and
// ShowNextCornerWildCardViewSystem then moves that holder, not the card.
static void InstallSpecialCardViews(Container& container) {
  using namespace Cards::AddCards::View;
  using namespace Cards::CornerWild::UseMe;
  using namespace Cards::CornerWild::Views;
  BindEcsSystems<InitializeCornerWildCardViewSystem, ShowNextCornerWildCardViewSystem,
                 MoveCornerWildCardToTrayViewSystem, CornerWildPriceViewSystem, UseMeWildCardTriggerViewSystem,
                 UseMeWildCardViewSystem, Cards::WildCard::View::ProcessWildCardToTrayToCornerViewSystem,
                 InitializeAddNCardViewSystem, TriggerAddNCardAnimationViewSystem, ProcessAddNCardViewSystem,
                 MoveExtraCardFromPlayFieldToStackViewSystem>(container);
}

void InstallBoosterPresentation(Container& container) {
  InstallStreakViews(container);
  InstallUndoViews(container);
  InstallSpecialCardViews(container);
  // The undo and corner wild prices are bound with their groups above; +5 has just this one system
  // here.
  BindEcsSystems<Plus5::Views::Plus5PriceViewSystem>(container);
}

}  // namespace Features::Playfield::Installers
