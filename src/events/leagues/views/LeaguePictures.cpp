#include "events/leagues/views/LeaguePictures.h"

namespace Features::MasterLeagues {

using enum MasterLeaguesRewardType;

void LeaguePictures::Describe(Fields<LeaguePictures>& f) {
  f("Places", &LeaguePictures::Places);
  f("Chests", &LeaguePictures::Chests);
  f("Safes", &LeaguePictures::Safes);
}

const Engine::Sprite* LeaguePictures::RewardOf(MasterLeaguesRewardType type, ContestTag league) const {
  if (type < First || type > Fifth) return nullptr;
  return &(league == ContestTag::MastersLeague ? Chests : Safes)[MetalOf(type)];
}

const Engine::Sprite* LeaguePictures::ChestOnBadge(MasterLeaguesRewardType type) const {
  return type > Fourth ? nullptr : RewardOf(type, ContestTag::MastersLeague);
}

}  // namespace Features::MasterLeagues
