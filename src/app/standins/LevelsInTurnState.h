#pragma once
#include "assets/provider/IAssetProvider.h"
#include "map/scene/api/RootMapState.h"
#include "playfield/flow/ExitStates.h"
#include "playfield/flow/RootPlayFieldState.h"

namespace Common {

/// Takes the place of the map: its levels follow one another. After a level was left it shows a picture with a button
/// that leads back into play.
class LevelsInTurnState : public RootMapState {
 public:
  using Playfield = Features::Playfield::RootPlayFieldState;
  using ExitStates = Features::Playfield::MainMapPlayfieldExitStates;
  static constexpr std::int32_t kLevelCost = 4000;

  LevelsInTurnState(Ref<IAssetProvider> assets, Ref<IRepository<IUnmappedPlayerDataPart>> player,
                    Ref<IRepository<ICropDataPart>> crops, Factory<Playfield> playfield, Ref<ExitStates> exitStates)
      : _assets(std::move(assets)),
        _player(std::move(player)),
        _crops(std::move(crops)),
        _playfield(std::move(playfield)),
        _exitStates(std::move(exitStates)) {}

 protected:
  Task<> OnInitialize(Ref<RootMapStatePayload> payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Task<StackInstruction> StartLevel(CancellationToken token);

  Ref<IAssetProvider> _assets;
  Ref<IRepository<IUnmappedPlayerDataPart>> _player;
  Ref<IRepository<ICropDataPart>> _crops;
  Factory<Playfield> _playfield;
  Ref<ExitStates> _exitStates;
  CompletionSource<> _playPressed;
};

}  // namespace Common
