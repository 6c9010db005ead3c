/*
 * Binds the systems that show a level to the container it is given. InstallPlayfieldPresentation
 * is the entry point: it registers the component types of the views, then runs four static
 * helpers, for cards, intro, motion and feedback. Each helper makes a single BindEcsSystems call
 * whose template arguments are the systems of that part. Nothing is returned or kept here, so the
 * container is all that the helpers share.
 */
#include "playfield/presentation/PlayfieldPresentation.h"

#include "common/options/Options.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/presentation/audio/AudioSystems.h"
#include "playfield/presentation/cards/CardFaces.h"
#include "playfield/presentation/cards/CardTurnSystems.h"
#include "playfield/presentation/cards/CardViewSystems.h"
#include "playfield/presentation/cards/CardVisibilitySystems.h"
#include "playfield/presentation/feedback/FeedbackSystems.h"
#include "playfield/presentation/feedback/ShowPlayedCardRewardViewSystem.h"
#include "playfield/presentation/flights/TrayFlights.h"
#include "playfield/presentation/intro/DealSystems.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/presentation/order/DepthOrderSystems.h"
#include "playfield/presentation/order/LayoutSystems.h"
#include "playfield/presentation/timeline/TimelineSystems.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/meters/CreditsTextView.h"

namespace Features::Playfield::Installers {

// The two image systems in this list pass over a card until it has a CardView, so a card needs its
// view before a picture can appear on it.
static void InstallCards(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<
      Views::CreateCardViewSystem, Views::CreateCardVisibilitySwitcherSystem,
      Views::CreateCardCancellationTokenSourceSystem, Stack::Views::InitializeStackCardViewSystem,
      Views::InitializePlayfieldCardViewSystem, Views::SizeCardViewSystem,
      Cards::CancelCardCancellationTokenSourceSystem, Scroll::View::SetVisibleCardViewSystem,
      Scroll::View::SetSemiVisibleViewSystem, Views::SetFrontCardImageSystem, Views::SetBackCardImageSystem,
      Views::ShowFrontCardViewSystem, Views::ShowBackCardViewSystem, Views::RequestShowCardFrontToChildSystem,
      Views::CleanUpRequestShowFrontSystem, Views::CardInteractiveViewSystem, Views::VisibilityCardViewSystem>(
      container);
}

// A system is bound only by standing in the list: one that is left out still compiles, but this
// installer doesn't bind it. The sound of the unfolding is not here but in InstallFeedback, with
// the other sounds.
static void InstallIntro(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<
      Unfold::SetUnfoldCardSystem, Unfold::CreateStartUnfoldQueueSystem, Unfold::ReactOnRequireNextUnfoldStateSystem,
      Views::FadeInContainerViewSystem, Unfold::PlayfieldUnfoldRemoveCardViewSystem,
      Unfold::DealPlayfieldCardViewSystem, Unfold::DealStackCardViewSystem, Unfold::TurnOverPlayfieldCardViewSystem,
      Unfold::ReactOnFinalizeStackUnfoldStateSystem, Unfold::ReactOnFirstStackCardToTrayUnfoldStepSystem>(container);
}

// ApplyDepthOrderSystem closes the list, behind the systems named for the depth order of
// playfield, tray, stack, animation and corner wild card. Put a new one of that kind ahead of it
// to keep this order.
static void InstallMotion(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<
      Timeline::PlayfieldApplyCurrentKeyIndexTimelineSystem, Timeline::PlayfieldEvaluateTimelineSystem,
      Stack::Views::MovePlayfieldCardToTrayViewSystem, Stack::Views::MoveStackCardToTrayViewSystem,
      Views::RequestAutoplayedCardAnimationSystem, Views::StackLayoutViewSystem, Views::TrayTurnedOffViewSystem,
      Views::InitializeDealPlayfieldDepthOrderSystem, Views::DealPlayfieldDepthOrderSystem,
      Views::PlayfieldDepthOrderSystem, Views::TrayDepthOrderSystem, Views::StackDepthOrderSystem,
      Views::AnimationDepthOrderSystem, Views::CornerWildCardDepthOrderSystem, Views::ApplyDepthOrderSystem>(container);
}

// AudioCleanupSystem belongs with the sound systems: it lowers the request flags of the stack card
// and the missed card. If nothing lowered them, those two sounds would start again on every
// Execute after the first request.
static void InstallFeedback(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<
      Views::ShowPlayedCardRewardViewSystem, Cards::ShakingCards::RequiredShakingCardsViewSystem,
      Cards::ShakingCards::PlayAudioOnMissCardSystem, Cards::ShakingCards::ShakeUnplayableCardOnTapViewSystem,
      TransactionParticles::View::PlayTransactionParticlesViewSystem, Stack::Views::PlayAudioOnStackToTrayCardSystem,
      Unfold::PlayAudioOnPlayfieldUnfoldSystem, Audio::PlayMusicOnPlayfieldSystem, Audio::AudioCleanupSystem>(
      container);
}

void InstallPlayfieldPresentation(Container& container) {
  // Registration comes before the first binding, so the component types are known by the time a
  // system is bound.
  Views::RegisterPlayfieldComponents();
  InstallCards(container);
  InstallIntro(container);
  InstallMotion(container);
  InstallFeedback(container);
}

}  // namespace Features::Playfield::Installers
