/*
 * Declares systems that meet through the play field instead of holding each other. The meter's
 * view is published there as a component, and a played card carries the energy to be shown as a
 * request, which is used up when its flight starts. Views and sounds are loaded in OnInitialize,
 * and the later steps check that they have what they need.
 */
#pragma once
#include "playfield/hooks/dice/EnergyMeterView.h"
#include "playfield/hooks/dice/EnergySystems.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/OpensViews.h"

// These only show the energy. The level does without a view that can't be loaded.

namespace Features::Playfield::DiceQuest::View {

/// The energy of played cards flies to the meter.
class CreateDiceQuestEnergyCardViewSystem : public EcsSystemController,
                                            public IExecuteSystem,
                                            public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    // A factory, since each sound is given an asset provider of its own.
    Factory<Common::IAssetProvider> Sounds;
    Ref<Common::AudioManager> Audio;
  };
  explicit CreateDiceQuestEnergyCardViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);
  // Started without being awaited. Its arguments are values, so a flight doesn't depend on the
  // card it came from.
  Task<> Fly(int energy, Engine::vec3 from);

  Needs _use;
  // Cards with a request and no energy left on them.
  PlayFieldGroup _played;
  Common::ViewTemplate<Views::AddDiceQuestEnergyEffectsView> _energy;
  // Empty until Load has reached them.
  Ref<LevelSound> _jump, _land;
};

/// The meter comes when the cards are dealt.
class InitializeDiceQuestEnergyBarViewSystem : public EcsSystemController,
                                               public IInitializeSystem,
                                               public IExecuteSystem,
                                               public ITearDownSystem,
                                               public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Features::DiceQuest::IDiceQuestDataProviderService> Data;
    // Gives the energy that the player brings into the level, from which the meter starts. A
    // player without quest data starts at 0.
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Factory<Common::IAssetProvider> Sounds;
    Ref<Common::AudioManager> Audio;
  };
  explicit InitializeDiceQuestEnergyBarViewSystem(Needs needs);
  void Initialize() override;
  void Execute() override;
  void TearDown() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);

  Needs _use;
  // Cards that still wait for their unfold animation. An empty group is taken to mean that the
  // deal is over.
  PlayFieldGroup _undealt;
  // Kept here as well as on the play field, because Load gets it before Initialize publishes it.
  Engine::Link<Views::DiceQuestEnergyMeterView> _meter;
  Ref<LevelSound> _filled;
  // Set at the first showing and not cleared, so later calls of Execute return at once.
  bool _wasShown = false;
};

// Has an effect only if the meter was published before its Initialize runs, so it belongs after
// InitializeDiceQuestEnergyBarViewSystem.
class UpdateDiceCountViewSystem : public EcsSystemController, public IInitializeSystem {
 public:
  UpdateDiceCountViewSystem(Ref<PlayFieldContext> playField,
                            Ref<Features::DiceQuest::IDiceQuestDataProviderService> data)
      : _playField(std::move(playField)), _data(std::move(data)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Features::DiceQuest::IDiceQuestDataProviderService> _data;
};

/// The meter goes with the board.
class HideDiceQuestViewSystem : public EcsSystemController {
 public:
  explicit HideDiceQuestViewSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}

 private:
  // Acts when the fade starts, and only if a meter is published.
  bool HandleEvent(const ControllerEvent& event) override;
  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield::DiceQuest::View
