#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/CropRecords.h"
#include "map/level-start/api/PowerUps.h"
#include "playfield/requests/ILevelListener.h"

namespace Features::PowerUps {

/// A level of the main map and one of a glade may have the same two numbers.
struct PlayedLevel {
  PlayedLevel() = default;
  PlayedLevel(Common::GameLevelType type, const Common::CropArrayIndex& index)
      : IsGlade(type == Common::GameLevelType::Glade), Crop(index.CropIndex), Index(index.Index) {}
  bool IsGlade = false;
  int Crop = 0, Index = 0;
  auto operator<=>(const PlayedLevel&) const = default;
};

/// Recommends a power-up for a level that was lost twice since the game started or the level was won.
class PowerUpRecommendationController : public Object, public Playfield::ILevelListener {
 public:
  static constexpr int MaxCountOfLoseLevel = 2, CardAmountForWindmill = 55;

  explicit PowerUpRecommendationController(Ref<Common::ISegmentationProvider> flags) : _flags(std::move(flags)) {}

  void LevelLose(const PlayedLevel& level);
  void ResetLevelLoseProgress(const PlayedLevel& level);
  /// Undefined for none.
  PowerUpsType GetRecommendedPowerUp(const PowerUpsSet& offer, const Playfield::Data::LevelPropertyBase& deal,
                                     const PlayedLevel& level) const;

  void OnLevelStarting(const Playfield::RequestPlayfieldStatePayload& request) override;
  void OnLevelWon(const Playfield::FinishPlayfieldEvent&) override { ResetLevelLoseProgress(_inPlay); }
  void OnLevelLost(const Playfield::FinishPlayfieldEvent&) override { LevelLose(_inPlay); }

 private:
  bool IsEnabled() const;

  Ref<Common::ISegmentationProvider> _flags;
  std::map<PlayedLevel, int> _losses;
  PlayedLevel _inPlay;
};

}  // namespace Features::PowerUps
