/*
 * Carries the facts from the one who gathers them to the code that writes the fields, which
 * therefore needs no repository or service.
 */
#pragma once
#include "common/analytics/Event.h"
#include "common/player/records/PlayerData.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield::Events {

/// All that the full "level_ended" tells.
struct LevelEndFacts {
  // These references own nothing: the records must outlive the struct, so build it for one call
  // and do not store it.
  const Data::LevelEndedData& Level;
  const Data::LevelPropertyBase& Deal;
  const Data::StartLevelConfig& Start;
  const Common::IUnmappedPlayerDataPart& Player;
  const Common::IWalletDataPart& Wallet;
  std::string HelpName;  ///< of the helping hand's preset
  double Now = 0;        ///< Unix seconds
  int DiceBalance = 0;
  bool IsOnline = false, IsPiggyActive = false, IsReplayed = false, IsWinWithFirstTry = false;
};

void AddLevelEndedFields(EventStream::Event& event, const LevelEndFacts& facts);

}  // namespace Features::Playfield::Events
