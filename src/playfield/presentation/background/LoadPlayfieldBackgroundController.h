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
  struct Needs {
    Ref<Common::IAssetProvider> Assets;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::IRepository<Common::UnmappedPlayerDataPart>> Player;
    Ref<Data::LevelPropertyBase> Level;
    Ref<Data::StartLevelConfig> Start;
    Ref<Common::CropArrayIndex> Index;
  };
  explicit LoadPlayfieldBackgroundController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Needs _use;
};

}  // namespace Controllers
}  // namespace Features::Playfield
