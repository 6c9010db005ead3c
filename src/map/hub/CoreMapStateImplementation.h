/*
 * Declares the idle map's state, the views and services it works with, and a factory for each
 * state it can lead to. The state and the hub's parts share one answer, so either side can end the
 * hub.
 */
#pragma once
#include "map/hub/MapChainBuilder.h"
#include "map/hub/MapResume.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/PlayerMarker.h"
#include "map/level-start/api/PlayerInventoryState.h"
#include "map/level-start/api/PowerUps.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/flows/MenuDoors.h"

namespace Features::Map {
class MapAssetStatusState;
}

namespace Features::Hub {
class ChangeLevelState;
class MapMenuState;
class QuitQuestion;

/// The idle map. The first tap, request or notice decides the next state; when that goes back, a new hub begins.
class CoreMapStateImplementation : public Common::CoreMapState {
 public:
  struct Needs {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Map::Views::MapFieldView> Field;
    Ref<PlayerRepository> Player;
    Ref<MapResumeNotifier> Resume;
    Ref<PowerUps::ISelectPowerUpsForLevelProposal> PowerUps;
    Ref<QuitQuestion> Quit;
    Factory<PlayerMarkerState> Marker;
    Factory<LevelProposal::LevelProposalChoiceState> Proposal;
    Factory<PlayerInventory::PlayerInventoryState> Inventory;
    Factory<MapMenuState> Menu;
    Factory<ChangeLevelState> ChangeLevel;
    Factory<Map::MapAssetStatusState> AssetStatus;
    Factory<MapResumeState> ResumeState;
    Factory<Common::StoreRootState> Store;
    Joined<MapHub> Parts;
  };
  explicit CoreMapStateImplementation(Needs needs)
      : _use(std::move(needs)), _parts(*this, Answer, _use.Parts.CreateAll()) {}
  void OnBackKeyPressed() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // True if the event was answered here or taken by a part.
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  // Empty for an event that the hub doesn't answer by itself.
  StackInstruction AnswerTo(const ControllerEvent& event);
  StackInstruction ToMap(Ref<Common::RootMapStatePayload> payload);
  // The step is +1 or -1; its sign also picks the kind of payload.
  void OpenNeighbouringMap(int step);
  void GoToMapResumeState();
  Engine::Link<Engine::Node> Canvas() const { return _use.Canvas->OwnerLink(); }

  // Has to stay declared before _parts: members are initialized in the order of declaration, and
  // the parts are created from what this one holds.
  Needs _use;
  HubParts _parts;
};

}  // namespace Features::Hub
