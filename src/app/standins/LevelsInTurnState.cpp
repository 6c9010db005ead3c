/*
 * Chooses the player's current level and sends the flow into the playfield with it. OnInitialize
 * puts up the screen and either completes _playPressed at once or leaves that to the button.
 * RunningForResult waits for it and then calls StartLevel, which loads the map's config, counts
 * the start in the crop data and builds the payload. The level index in the player data links the
 * two halves: OnInitialize may write it, and StartLevel reads it.
 */
#include "app/standins/LevelsInTurnState.h"

#include "common/localization/Localization.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/world/MapIndex.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "playfield/data/LevelQueries.h"

namespace Common {
namespace {
using Features::Map::Data::LevelCost::LevelCostByMode;
using Features::Playfield::Data::LevelProperty;
using Features::Playfield::Data::LevelPropertyBase;

// This type and the two after it follow the nesting of the map config: "mapLevelData" holds
// "CropFields", and each of those holds "Levels". The strings are the names in the data and may
// differ from the fields here.
struct CropOfMap {
  std::vector<LevelProperty> Levels;
  static void Describe(Fields<CropOfMap>& f) { f("Levels", &CropOfMap::Levels); }
};
struct MapLevels {
  std::vector<CropOfMap> Crops;
  static void Describe(Fields<MapLevels>& f) { f("CropFields", &MapLevels::Crops); }
};
struct MapConfig {
  MapLevels Levels;
  static void Describe(Fields<MapConfig>& f) { f("mapLevelData", &MapConfig::Levels); }
};

// What the server's tables will say.
constexpr LevelCostByMode kCosts{.IsModeActive = false,
                                 .LevelStartCost = LevelsInTurnState::kLevelCost,
                                 .LevelWonReward = 6000,
                                 .WildCost = 3000,
                                 .UndoCost = 500,
                                 .Plus5Cost = 2500};

/// The deals of special cards need systems that don't exist yet: the last plain one before them stands in.
const LevelPropertyBase& PlainDeal(const MapConfig& map, int crop, int level) {
  const LevelPropertyBase* found = nullptr;
  // Crops before the wanted one are read whole, the wanted one only up to the level. For crop 1
  // and level 2, with five levels in crop 0, that is levels 0 to 4 of crop 0 and then 0 to 2 of
  // crop 1.
  for (int c = 0; c <= crop; ++c) {
    auto& levels = map.Levels.Crops.at(size_t(c)).Levels;
    for (int i = 0; i < int(levels.size()) && (c < crop || i <= level); ++i) {
      auto& deal = levels[size_t(i)].Original;
      // The first deal is taken whatever it contains, so that there is something to return; after
      // it only deals without features replace it. From plain, special, plain, special the third
      // is returned. The range must hold at least one level.
      if (!found || !Features::Playfield::Data::Extensions::GetLevelFeatures(deal).HasAnyFeature()) found = &deal;
    }
  }
  return *found;
}
}  // namespace

Task<> LevelsInTurnState::OnInitialize(Ref<RootMapStatePayload> payload, CancellationToken token) {
  Resources().Attach(_assets);
  if (payload->ShouldBeSavedCurrentLevelIndexInPlayerData) {
    // StartLevel reads the index back from the repository, so it has to be stored by then.
    Update(*_player, [&](IUnmappedPlayerDataPart& player) { player.LevelIndex = payload->CropLevelIndex; });
  }
  auto screen = co_await _assets->LoadAsync<Engine::Node>("FirstRootState", token);
  auto& node = screen.MakeUnder(Engine::Scene::Current().Root());
  Subscriptions().AttachGameObject(node);  // the Resources of a map outlive it
  auto& button = *node.GetBelow<Engine::Button>();
  // Only a return from the playfield shows the button. On other ways in, the source is completed
  // here and RunningForResult goes straight on to the level.
  if (payload->GoToMapType != GoToMapFlowType::ExitFromPlayfield) {
    button.Owner().SetActive(false);
    _playPressed.TrySetResult();
    co_return;
  }
  // Subscribed before the translation is awaited, so a press counts even while the text is still
  // loading. TrySetResult lets further presses pass without effect.
  Subscriptions().Attach(button.Clicked.Subscribe(this, [this] { _playPressed.TrySetResult(); }));
  auto text = Engine::Link(*button.Owner().GetBelow<Engine::Text>());
  auto play = co_await GetTranslation("WelcomePopup/PlayBtn", "Map");
  text->Set(play);
}

Task<StackInstruction> LevelsInTurnState::RunningForResult(CancellationToken token) {
  // Without this a cancel would leave the state waiting for a press that may not come.
  auto cancelled = token.Register([pressed = _playPressed] { pressed.TrySetCanceled(); });
  co_await _playPressed;
  co_return co_await StartLevel(token);
}

Task<StackInstruction> LevelsInTurnState::StartLevel(CancellationToken token) {
  auto player = _player->Get();
  auto crops = _crops->Get();
  auto index = player->LevelIndex;
  int map = GetMapIndexByCropIndex(index.CropIndex);
  // Maps count from 0 and their assets from 1: map 0 loads "MapConfig_1". The load comes before
  // the crop data is changed, so a failed load isn't counted as a start.
  auto config = co_await _assets->LoadAsync<MapConfig>("MapConfig_" + std::to_string(map + 1), token);

  ExpandCropsPlayed(*crops, index);
  auto level = GetPlayerLevelProperty(*crops, index);
  level->IsEnabled = true;
  level->NumStarted = level->NumStarted + 1;
  _crops->Update(crops);

  // The player's crop index runs across the maps, while a config counts its own crops from 0: if a
  // map starts at crop 10, crop 12 is number 2 in it. The deal is copied because the config's own
  // is const here and the next call sets up features on it.
  auto deal = std::make_shared<LevelPropertyBase>(
      PlainDeal(*config, index.CropIndex - GetStartCropIndex(MapIndex(map)), index.Index));
  Features::Playfield::Data::Extensions::SetupUnusedLevelFeatures(*deal, *player, *crops);
  auto costs = kCosts;
  costs.Level = GetLevelNumber(*player, index).Number();
  co_return StateMachineTools::GoTo(_playfield)
      .WithPayload({.LevelProperty = deal,
                    .LevelCostByMode = costs,
                    .PlayfieldExitStates = _exitStates,
                    .LevelIndex = std::make_shared<CropArrayIndex>(index)});
}

}  // namespace Common
