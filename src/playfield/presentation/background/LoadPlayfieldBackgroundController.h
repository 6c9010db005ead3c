#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/Controller.h"

namespace Common {
enum class GameLevelType : int;
struct CropArrayIndex;
struct UnmappedPlayerDataPart;
}  // namespace Common

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
struct StartLevelConfig;
}  // namespace Data
namespace Views {
class PlayfieldCanvas;
}

namespace Controllers {

/// What decides which picture lies behind a level.
struct BackgroundQuestion {
  bool HasBones = false, HasFrog = false, HasLadder = false;
  Common::GameLevelType LevelType;
  int Crop = 0;                       ///< of the level
  int PlayerMap = 0, PlayerCrop = 0;  ///< where the player has come to, counted from 0
};
struct BackgroundAnswer {
  std::string Key;
  int Map = -1, Image = -1;  ///< of a picture that belongs to a map, counted from 0
  bool IsMasterLeague = false;
};
BackgroundAnswer ChooseBackground(const BackgroundQuestion& level);

/// Shows it as long as the level lasts.
class LoadPlayfieldBackgroundController : public Controller<> {
 public:
  LoadPlayfieldBackgroundController(Ref<Common::IAssetProvider> assets, Ref<Views::PlayfieldCanvas> canvas,
                                    Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> player,
                                    Ref<Data::LevelPropertyBase> level, Ref<Data::StartLevelConfig> start,
                                    Ref<Common::CropArrayIndex> index)
      : _assets(std::move(assets)),
        _canvas(std::move(canvas)),
        _player(std::move(player)),
        _level(std::move(level)),
        _start(std::move(start)),
        _index(std::move(index)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> _player;
  Ref<Data::LevelPropertyBase> _level;
  Ref<Data::StartLevelConfig> _start;
  Ref<Common::CropArrayIndex> _index;
};

}  // namespace Controllers
}  // namespace Features::Playfield
