/*
 * Chooses the picture behind a level and puts it on the canvas. OnInitialize gathers the facts
 * about level and player into a BackgroundQuestion, and ChooseBackground turns them into an asset
 * key without touching anything else, which lets tests call it directly. The sprite is then
 * loaded, and picture and layout are set one after the other.
 */
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"

#include "common/player/records/PlayerData.h"
#include "engine/graphics/Sprite.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/views/canvas/PlayfieldBackgroundView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

namespace Features::Playfield::Controllers {

static std::string KeyOfMap(int map, const std::string& picture) {
  auto name = std::to_string(map + 1) + "_" + picture;
  return "PlayfieldMap" + name + "[bg_map" + name + "]";
}

BackgroundAnswer ChooseBackground(const BackgroundQuestion& level) {
  // The order of the cases is their rank: bones, frog, masters league, glade, ladder, then the
  // plain map. The cases before the ladder leave Map and Image at -1.
  if (level.HasBones) return {"PlayfieldMapZavAndBones[bg_zav_and_bones]"};
  if (level.HasFrog) return {"PlayfieldMapFrog[bg_frog]"};
  if (level.LevelType == Common::GameLevelType::MastersLeague) {
    return {.Key = "MasterLeaguesBackground[master_league_bg]", .IsMasterLeague = true};
  }
  if (level.LevelType == Common::GameLevelType::Glade) {
    // Two pictures take turns: crop 0 gives number 2, crop 1 gives number 1, crop 2 gives 2 again.
    auto number = std::to_string((level.Crop + 1) % 2 + 1);
    return {"GoldenGladesPlayfieldBackground_" + number + "[bg_glade_" + number + "]"};
  }
  int map = level.PlayerMap;
  if (level.HasLadder) {
    bool hasNoneOfItsOwn = map >= 3 && map <= 8;
    // Only the key falls back to the first map. The answer still carries the player's own map,
    // which the layout receives.
    return {KeyOfMap(hasNoneOfItsOwn ? 0 : map, "ladder1"), map, 0};
  }
  // The first two maps have several and change them as the player goes on.
  int image = map == 0 ? level.PlayerCrop / 3 % 4 : map == 1 ? (level.PlayerCrop + 1) % 3 : 0;
  // Image counts from 0 but the key from 1. On map 1 the picture changes with each crop, on map 0
  // with every third; from map 2 on it is number 1.
  return {KeyOfMap(map, std::to_string(image + 1)), map, image};
}

Task<> LoadPlayfieldBackgroundController::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  auto player = _use.Player->Get();
  auto features = Data::Extensions::GetLevelFeatures(*_use.Level);
  auto chosen = ChooseBackground({.HasBones = Data::Extensions::HasBones(*_use.Level),
                                  .HasFrog = features.HasFrog,
                                  .HasLadder = features.HasLadder,
                                  .LevelType = _use.Start->LevelType,
                                  .Crop = _use.Index->CropIndex,
                                  .PlayerMap = player->MapIndex,
                                  .PlayerCrop = player->LevelIndex.CropIndex});
  // If the load throws, the canvas hasn't been touched yet and keeps what it shows.
  auto sprite = co_await _use.Assets->LoadAsync<Engine::Sprite>(chosen.Key, token);
  Logger().Debug("Loaded playfield background key: " + chosen.Key);
  _use.Canvas->Background().UpdateBackground(sprite);
  // HasLadder comes from the level and not from the answer, so the layout learns of a ladder even
  // where bones or a frog decided the picture.
  _use.Canvas->Background().SetupBackgroundLayout(chosen.Map, chosen.Image, features.HasLadder, chosen.IsMasterLeague);
}

}  // namespace Features::Playfield::Controllers
