#pragma once
#include "base/JoinTable.h"
#include "framework/controllers/Controller.h"
#include "playfield/core/PlayfieldSystemsOrder.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

// Where features join a level as it starts.

namespace Features::Playfield {

using LevelRequest = Ref<const RequestPlayfieldStatePayload>;

/// Controllers that live as long as the level, such as a feature's meter. They are made when the level's canvases and
/// its deal can be asked for. The level waits for OnInitialize before it makes its world; Running goes on beside the
/// level. A part that fails is left out.
struct LevelParts {
  using Entry = Controller<LevelRequest>;
  static constexpr std::string_view Rows[] = {"GemsMeter", "DecoCurrencyMeter", "InAppsRefresh"};
};

struct ILevelMetaFeature {
  virtual ~ILevelMetaFeature() = default;
  virtual bool TakesPart(const RequestPlayfieldStatePayload& request) const = 0;
};
struct LevelMetaFeatureRow {
  std::string_view Name;
  EcsFeatures::PlayfieldFeature Systems;
  bool Data::AdditionalLevelFeatures::* Flag;
};
/// The features whose systems run in a level only while they say so.
struct LevelMetaFeatures {
  using Entry = ILevelMetaFeature;
  using Flags = Data::AdditionalLevelFeatures;
  static constexpr LevelMetaFeatureRow Rows[] = {
      {"Missions", EcsFeatures::PlayfieldFeature::MissionsFeature, &Flags::HasMissions},
      {"Piggy", EcsFeatures::PlayfieldFeature::PiggyFeature, &Flags::HasPiggy},
      {"Tournament", EcsFeatures::PlayfieldFeature::TournamentFeature, &Flags::HasTournament},
      {"DiceQuest", EcsFeatures::PlayfieldFeature::DiceQuestFeature, &Flags::HasDiceQuest},
      {"DecoCurrency", EcsFeatures::PlayfieldFeature::DecoCurrencyFeature, &Flags::HasDecoCollection},
  };
};

/// Goes down to everything in a level when the player leaves it, before the loader covers the screen.
class PlayfieldLeavingEvent : public AnonymousControllerEvent {};

}  // namespace Features::Playfield
