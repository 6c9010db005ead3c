#pragma once
#include "common/player/records/PlayerData.h"

namespace Features::MasterLeagues {

/// A part of the player's record that is made when it is first written.
template <class T>
T& Ensure(Ref<T>& part) {
  if (!part) part = std::make_shared<T>();
  return *part;
}

inline constexpr std::int32_t MaxMasterLeagueWheelProgress = 25;  ///< so many won league levels open the lucky wheel

inline std::int32_t GetLeagueRound(const Common::IUnmappedPlayerDataPart& player) {
  return player.LeagueInfo ? player.LeagueInfo->Round : 0;
}

}  // namespace Features::MasterLeagues
