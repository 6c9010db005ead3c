#pragma once
#include "playfield/helping-hand/HelpingHandSettings.h"

namespace Common {
struct PlayerData;
}

// Which help a level begins with; none: the default.

namespace Features::Playfield {

namespace Data {
struct StartLevelConfig;
}

namespace HelpingHand {

using Help = std::optional<Data::HelpingHand::HelpingHandSettings>;

/// The help for the power-ups that the player brings.
Help GetHelpForPowerUps(const Data::StartLevelConfig& start);
/// The help for players who keep losing, who were promised help, or who have paid. It counts the plays of the level at
/// which the player stands on the map, whatever level is played.
Help GetHelpForPlayer(const Data::StartLevelConfig& start, const Common::PlayerData& player, bool hasPaid);

}  // namespace HelpingHand
}  // namespace Features::Playfield
