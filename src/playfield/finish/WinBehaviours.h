#pragma once
#include "base/Task.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "playfield/requests/LevelEndEvents.h"

class Container;

namespace Features::Playfield::Finish {

/// What a won level leaves in the player's record. It depends on the kind of level; a class that takes one gets that of
/// the level in play.
struct IWinLevelSpecificBehaviour {
  virtual ~IWinLevelSpecificBehaviour() = default;
  /// The caller stores the records.
  virtual void UpdateLevelProperty(const Common::CropArrayIndex& index, const FinishPlayfieldEvent& finish) = 0;
  virtual int GetOldStarsCount(const Common::CropArrayIndex& index) = 0;
};

class MainMapWinLevelSpecificBehaviour : public Object, public IWinLevelSpecificBehaviour {
 public:
  MainMapWinLevelSpecificBehaviour(Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                                   Ref<Common::IRepository<Common::ICropDataPart>> crops)
      : _player(std::move(player)), _crops(std::move(crops)) {}
  void UpdateLevelProperty(const Common::CropArrayIndex& index, const FinishPlayfieldEvent& finish) override;
  int GetOldStarsCount(const Common::CropArrayIndex& index) override;

 private:
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
};

class GoldenGladeWinLevelSpecificBehaviour : public Object, public IWinLevelSpecificBehaviour {
 public:
  explicit GoldenGladeWinLevelSpecificBehaviour(Ref<Common::IRepository<Common::ICropDataPart>> crops)
      : _crops(std::move(crops)) {}
  void UpdateLevelProperty(const Common::CropArrayIndex& index, const FinishPlayfieldEvent& finish) override;
  int GetOldStarsCount(const Common::CropArrayIndex& index) override;

 private:
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
};

/// League levels leave nothing.
class EmptyWinLevelSpecificBehaviour : public Object, public IWinLevelSpecificBehaviour {
 public:
  void UpdateLevelProperty(const Common::CropArrayIndex&, const FinishPlayfieldEvent&) override {}
  int GetOldStarsCount(const Common::CropArrayIndex&) override { return 0; }
};

/// What has to be brought to its end when the player leaves the window of a won level, as sums that still count up.
class FinishLevelEndBehaviour : public Object {
 public:
  std::function<Task<>()> FinishBehaviourFunc;
  Task<> FinishBehaviour() { return FinishBehaviourFunc ? FinishBehaviourFunc() : Task<>(); }
};

/// Belongs after the binding of StartLevelConfig.
void InstallWinBehaviours(Container& container);

}  // namespace Features::Playfield::Finish
