#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"

namespace Common {

/// For testers: moves the player to a level as soon as the record is loaded, with credits to play on and the first
/// lessons behind.
class StartAtLevel : public IPostBaseInitialize {
 public:
  StartAtLevel(Ref<IRepository<PlayerData>> player, int level) : _player(std::move(player)), _level(level) {}
  Task<> Initialize() override;

 private:
  Ref<IRepository<PlayerData>> _player;
  int _level;
};

/// Counts the lessons of the special cards up to this level as seen, or the map would deal them in place of levels.
void SkipLessonsOfSpecialCards(PlayerData& player, int level);

}  // namespace Common
