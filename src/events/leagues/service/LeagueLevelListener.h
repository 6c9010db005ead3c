#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "events/leagues/service/MasterLeagueLevelProvider.h"
#include "playfield/requests/ILevelListener.h"

namespace Features::MasterLeagues {

/// Counts a won league level for the round and for the wheel at once, as the services count its stars.
class LeagueLevelListener : public Object, public Playfield::ILevelListener {
 public:
  struct Needs {
    Ref<MasterLeagueLevelProvider> Levels;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::ISegmentationProvider> Flags;
  };
  explicit LeagueLevelListener(Needs needs) : _use(std::move(needs)) {}

  void OnLevelStarting(const Playfield::RequestPlayfieldStatePayload& request) override;
  void OnLevelWon(const Playfield::FinishPlayfieldEvent& finish) override;

 private:
  Needs _use;
  bool _isLeagueLevel = false;
};

}  // namespace Features::MasterLeagues
