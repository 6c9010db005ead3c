/*
 * Declares the systems that show the wild drop cards: one dresses a card, one deals the cards in
 * the intro's step, one applies the semi-visible state after a deal, and one sounds on the way to
 * the tray. They share no members. Their order comes from the components on the cards and from the
 * step, since the deal takes only cards that already have their view.
 */
#pragma once
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/power-ups/PowerUpViews.h"

namespace Features::Playfield::PowerUps::WildDrop::Visual {

class PowerUpWildDropInitializeViewSystem : public SetViewSystem<Views::PowerUps::WildDropView> {
 public:
  explicit PowerUpWildDropInitializeViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

/// Deals the wild cards that the rule adds in this step, if it adds any.
class PowerUpWildDropViewSystem : public Unfold::UnfoldStepSystem {
 public:
  PowerUpWildDropViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : UnfoldStepSystem(std::move(playField), {Data::PlayFieldUnfoldState::WildDrop}), _canvas(std::move(canvas)) {}

 private:
  Task<> Perform(CancellationToken token) override;
  Ref<PlayfieldCanvas> _canvas;
};

struct WildDropCardSemiVisibleViewSystem : SemiVisibleAfterDealSystem {
  explicit WildDropCardSemiVisibleViewSystem(Ref<PlayFieldContext> playField)
      : SemiVisibleAfterDealSystem(std::move(playField), PlayFieldMatcher::WildDropCard) {}
};

/// The sound of a dropped wild card on its way to the tray.
class PlayAudioWildCardAutoplaySystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayAudioWildCardAutoplaySystem(BoosterViewNeeds needs);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  // Plays once for the whole batch, however many cards came in it.
  void Execute(EntitySpan<PlayFieldEntity>) override { _sound->Play(DisposeCancellation()); }

  BoosterViewNeeds _use;
  Ref<LevelSound> _sound;
};

}  // namespace Features::Playfield::PowerUps::WildDrop::Visual
