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
#include "playfield/views/cards/TournamentEnergyView.h"
#include "playfield/views/finish/FarmStatsViews.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "playfield/views/finish/WinParticles.h"
#include "playfield/views/finish/WinStars.h"
#include "playfield/views/meters/CreditsTextView.h"
#include "playfield/views/meters/StarMeterView.h"
#include "playfield/views/obstacles/BombView.h"
#include "playfield/views/obstacles/CodeBreakerView.h"
#include "playfield/views/obstacles/LadderViews.h"
#include "playfield/views/obstacles/ReflectionCardView.h"
#include "playfield/views/obstacles/RopeViews.h"
#include "playfield/views/obstacles/SurpriseCardView.h"
#include "playfield/views/obstacles/ValueChangerView.h"

namespace Features::Playfield {

void Views::RegisterPlayfieldComponents() {
  Engine::RegisterComponents<CardView, CardFlashFadeView, BaseCardShinyView, CardNonScalableView, CardShadowSpriteView,
                             PlayfieldCanvas, PlayfieldCameraBackgroundCanvas, PlayfieldCanvasScaler,
                             AnchoredCanvasScaler, PlayfieldBackgroundView, StackClickAreaView, FadeInContainerView,
                             ScrollingViews, ExtraCardParticleView, StarMeterView, CreditsTextView,
                             ProposeFinishLevelView, Plus5View, PopupBonesRewardsView, TournamentEnergyView>();
  Engine::RegisterComponents<StreakMeterView, StreakIndicatorItemView, StreakRewardViewItem, ExtraWildCardHolderView,
                             AddNCardView, AddNCardSpeedUp>();
  Engine::RegisterComponents<
      BombView, ValueChangerView, SurpriseCardView, Reflection::ReflectionCardView, CodeBreaker::CodeBreakerView,
      CodeBreaker::CodeBreakerCloudsView, CodeBreaker::LockDigitView, Ladder::LadderView, Ladder::LadderUIView,
      Ladder::LadderLeafsView, RopesPlayfieldView, Ropes::RopeView, Ropes::RopePinView, Ropes::RopeOverlayView>();
  using namespace FinishLevel;
  Engine::RegisterComponents<FinishLevelWithWinView, FinishLevelStarsView, FinishLevelCongratsTextView,
                             FinishLevelParticles::FinishLevelWithWinParticleView,
                             FinishLevelParticles::FinishLevelWithWinParticlesView,
                             FinishLevelParticles::FinishLevelWithWinConfettiView, FinishLevelWithLooseView,
                             FinishLevelStatsView, FinishLevelDoubleCurrencyView>();
  Engine::RegisterComponents<FinishLevelStatsFarmView, ModeProgressView, FinishLevelSpinMachineView>();
}

}  // namespace Features::Playfield
