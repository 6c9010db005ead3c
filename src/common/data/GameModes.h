#pragma once

namespace Common {

/// Where the player is, as purchases and events tell it.
enum class GameMapType {
  UNDEFINED,
  MAP_VIP,
  MAP_GLADE,
  MAP_PROGRESSION,
  MASTERS_LEAGUE,
  LEVEL_PROGRESSION,
  LEVEL_VIP,
  LEVEL_GLADE,
  LEVEL_MASTERS_LEAGUE,
  CROP_MASTER,
  MAP_BENEFITS_ARENA,
  LEVEL_BENEFITS_ARENA,
  MY_FARM,
  MEMORY_GAME,
};

/// What kind of level is played, also in tournaments' scopes and paybacks.
enum class GameLevelType { Undefined = -1, MainMap, Glade, Vip, MastersLeague };

/// At what price, and for how much, a level is played.
enum class GamePriceMode { Mode1, Mode2, Mode3 };

}  // namespace Common
