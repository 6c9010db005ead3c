/*
 * Declares the systems that stand between the game's state and the frog's pictures. Set-up systems
 * load templates and attach views; after that, systems derived from FrogReactionSystem answer
 * events, and those derived from RunFrogWaitingAnimationSystem fill the time between. Both kinds
 * write the same component on the frog, and the waiting kind holds back while another animation
 * runs. Changes of the seat are split by the undo flag and the intro, so that a single system
 * answers each. The mark on the card left behind is set by one system and cleared by another at
 * cleanup.
 */
#pragma once
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/animals/FrogViews.h"

// These give the frog and its pads their views, and choose the frog's CurrentFrogAnimation from what the rules did.
// FrogAnimationSystems.h plays it.

namespace Features::Playfield {

namespace Frog::View {

// Loading and creating are two steps: OnInitialize fetches both templates, and Initialize then
// makes the views if the level has a frog.
class InitializeFrogViewSystem : public TemplateSystem<Views::Frog::FrogView>, public IInitializeSystem {
 public:
  explicit InitializeFrogViewSystem(BoosterViewNeeds needs) : TemplateSystem(std::move(needs), "FrogView") {}
  void Initialize() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  // Template of the one drop that is reused for the splashes of jumps in and out.
  Common::ViewTemplate<Views::Frog::WaterDropView> _splash;
};

// Cards may get their pad at any time, since the base looks for cards without one on each Execute.
class InitializeLilyViewSystem : public SetViewSystem<Views::Frog::LilyView> {
 public:
  explicit InitializeLilyViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

/// The intro goes on as soon as the frog is seen.
class UnfoldFrogJumpInViewSystem : public Unfold::UnfoldStepSystem {
 public:
  UnfoldFrogJumpInViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : UnfoldStepSystem(std::move(playField), {Data::PlayFieldUnfoldState::FrogJumpIn}), _canvas(std::move(canvas)) {}

 private:
  Task<> Perform(CancellationToken token) override;
  // Its camera tells whether the frog is in sight yet.
  Ref<PlayfieldCanvas> _canvas;
};

/// A frog in this state that does nothing else waits with this animation.
class RunFrogWaitingAnimationSystem : public EcsSystemController, public IExecuteSystem {
 public:
  // Needs the frog's view to be on the playfield, so a frog that has jumped out isn't given a
  // loop.
  void Execute() override;

 protected:
  RunFrogWaitingAnimationSystem(Ref<PlayFieldContext> playField, Data::Frog::FrogState state,
                                Data::Frog::FrogAnimationType animation)
      : _playField(std::move(playField)), _state(state), _animation(animation) {}

 private:
  Ref<PlayFieldContext> _playField;
  Data::Frog::FrogState _state;
  Data::Frog::FrogAnimationType _animation;
};

// This system and the anticipation one ask for different values of frogState, so at most one of
// them acts at a time. When the state changes from Idle to ReadyToJump, the other takes over at
// once, without waiting for the idle loop to be removed.
struct RunFrogIdleAnimationViewSystem : RunFrogWaitingAnimationSystem {
  explicit RunFrogIdleAnimationViewSystem(Ref<PlayFieldContext> playField)
      : RunFrogWaitingAnimationSystem(std::move(playField), Data::Frog::FrogState::Idle,
                                      Data::Frog::FrogAnimationType::Idle) {}
};

struct RunFrogAnticipationAnimationViewSystem : RunFrogWaitingAnimationSystem {
  explicit RunFrogAnticipationAnimationViewSystem(Ref<PlayFieldContext> playField)
      : RunFrogWaitingAnimationSystem(std::move(playField), Data::Frog::FrogState::ReadyToJump,
                                      Data::Frog::FrogAnimationType::Anticipation) {}
};

/// Answers a change in the world with an animation of the frog, or with none.
class FrogReactionSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  using Answer = std::optional<Data::Frog::FrogAnimationType>;
  FrogReactionSystem(Ref<PlayFieldContext> playField, Common::Ecs::Trigger trigger)
      : ReactiveEcsSystemController(playField, {trigger}), PlayField(playField) {}
  // Called just when there is a frog. An empty answer leaves the animation that is running; any
  // other replaces it, even in the middle of a jump, so an implementation that mustn't interrupt
  // has to check for that itself.
  virtual Answer React(const PlayFieldEntity& frog) = 0;
  const Ref<PlayFieldContext> PlayField;

 private:
  // Final, so that a subclass can choose an animation but not bypass the check for a frog.
  void Execute(EntitySpan<PlayFieldEntity>) final;
};

class ReactOnFrogTapViewSystem : public FrogReactionSystem {
 public:
  explicit ReactOnFrogTapViewSystem(Ref<PlayFieldContext> playField);

 private:
  // Of all tapped cards, the one under the frog counts, and not while an undo is applied to it.
  bool Filter(PlayFieldEntity& card) override {
    return card.isTap() && card.isFrogSittingOnCard() && !card.isApplyUndoAction();
  }
  Answer React(const PlayFieldEntity& frog) override;
};

class ReactOnFrogSittingCardViewSystem : public FrogReactionSystem {
 public:
  explicit ReactOnFrogSittingCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  // Undo belongs to ReactOnUndoFrogSittingCardViewSystem, and the first jump of the intro to
  // UnfoldFrogJumpInViewSystem. Without these checks two systems would set the animation for one
  // change.
  bool Filter(PlayFieldEntity& card) override { return !card.isApplyUndoAction() && !PlayField->hasPlayFieldUnfold(); }
  Answer React(const PlayFieldEntity& frog) override;
};

class ReactOnUndoFrogSittingCardViewSystem : public FrogReactionSystem {
 public:
  explicit ReactOnUndoFrogSittingCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  // The exact counterpart of the undo check in ReactOnFrogSittingCardViewSystem; change them
  // together.
  bool Filter(PlayFieldEntity& card) override { return card.isApplyUndoAction(); }
  Answer React(const PlayFieldEntity& frog) override;
};

// Has no filter of its own, as the seat alone decides in React.
class ReactOnPlayfieldExplosionViewSystem : public FrogReactionSystem {
 public:
  explicit ReactOnPlayfieldExplosionViewSystem(Ref<PlayFieldContext> playField);

 private:
  Answer React(const PlayFieldEntity& frog) override;
};

/// Marks the card that the frog has left in this tick.
class PreviousFrogCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PreviousFrogCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  // A card that has the frog back by now wasn't left. Undo sets no mark, as its animations don't
  // bounce a card.
  bool Filter(PlayFieldEntity& card) override { return !card.isApplyUndoAction() && !card.isFrogSittingOnCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override { cards[0].isPreviousFrogCard(true); }
};

// Without this the mark would stay, and a later jump would bounce cards that the frog left long
// ago.
class PreviousFrogCardViewCleanUpSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit PreviousFrogCardViewCleanUpSystem(Ref<PlayFieldContext> playField)
      : _left(playField->GetGroup(PlayFieldMatcher::PreviousFrogCard)) {}
  void Cleanup() override {
    for (auto& card : _left) card.isPreviousFrogCard(false);
  }

 private:
  PlayFieldGroup _left;
};

// Sinks the pad of a card that has been played away. The pad is handed to the board's transform,
// so it can finish sinking after the card has gone from the playfield.
class PlayLilyCardVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  PlayLilyCardVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Ref<PlayfieldCanvas> _canvas;
};

/// The card from which the frog leaves the board loses its pad and its back.
class UpdateLastLilyVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateLastLilyVisualSystem(Ref<PlayFieldContext> playField);

 private:
  // A card that has just become a lily may have no view yet, and Execute reads it. Played cards
  // are left to PlayLilyCardVisualSystem.
  bool Filter(PlayFieldEntity& card) override { return card.hasLilyView() && !card.hasPlayedCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

}  // namespace Frog::View

namespace Undo::Actions::Views {

// Fires when the last of its conditions comes true, for example when a lily card under undo stops
// being the tray card. The pad then returns with the card and not before.
class UndoLilyViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UndoLilyViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

}  // namespace Undo::Actions::Views
}  // namespace Features::Playfield
