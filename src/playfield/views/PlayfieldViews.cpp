#include "playfield/views/PlayfieldViews.h"

#include "playfield/views/boosters/AddNCardView.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/CanvasScalers.h"
#include "playfield/views/canvas/PlayfieldBackgroundView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "playfield/views/finish/WinParticles.h"
#include "playfield/views/finish/WinStars.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "playfield/views/meters/StarMeterView.h"

namespace Features::Playfield {

void Views::RegisterPlayfieldComponents() {
  Engine::RegisterComponents<CardView, CardFlashFadeView, BaseCardShinyView, CardNonScalableView, CardShadowSpriteView,
                             PlayfieldCanvas, PlayfieldCameraBackgroundCanvas, PlayfieldCanvasScaler,
                             AnchoredCanvasScaler, PlayfieldBackgroundView, StackClickAreaView, FadeInContainerView,
                             ScrollingViews, ExtraCardParticleView, StarMeterView, CreditsTextView,
                             ProposeFinishLevelView, Plus5View, PopupBonesRewardsView>();
  Engine::RegisterComponents<StreakMeterView, StreakIndicatorItemView, StreakRewardViewItem, ExtraWildCardHolderView,
                             AddNCardView, AddNCardSpeedUp>();
  using namespace FinishLevel;
  Engine::RegisterComponents<FinishLevelWithWinView, FinishLevelStarsView, FinishLevelCongratsTextView,
                             FinishLevelParticles::FinishLevelWithWinParticleView,
                             FinishLevelParticles::FinishLevelWithWinParticlesView,
                             FinishLevelParticles::FinishLevelWithWinConfettiView, FinishLevelWithLooseView,
                             FinishLevelStatsView, FinishLevelDoubleCurrencyView>();
}

}  // namespace Features::Playfield
