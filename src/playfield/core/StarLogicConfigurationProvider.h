#pragma once
#include "common/configurations/SegmentedOptionProvider.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/StarLogicConfiguration.h"

namespace Features::Playfield::Providers {

class StarLogicConfigurationProvider : public Common::SegmentedOptionProvider<Data::Stars::StarLogicConfiguration> {
 public:
  using SegmentedOptionProvider::SegmentedOptionProvider;

 protected:
  Data::Stars::StarLogicConfiguration GetDefaultConfig() override {
    return Data::Stars::StarLogicConfiguration::Default();
  }
};

/// The costs of the level in play: the code that starts a level changes them first.
using LevelCostByModeProvider = Common::OptionsProvider<Map::Data::LevelCost::LevelCostByMode>;

}  // namespace Features::Playfield::Providers
