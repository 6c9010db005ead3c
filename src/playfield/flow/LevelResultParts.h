#pragma once
#include "base/JoinTable.h"
#include "framework/controllers/Controller.h"
#include "playfield/finish/presentation/LevelStatsController.h"

namespace Features::Playfield {

/// Controllers that add to the window of a won or lost level and end with its state. The window waits for OnInitialize
/// before it comes; Running goes on beside it. A part that fails is left out.
struct LevelResultParts {
  using Entry = Controller<Finish::FinishLevelStatsArgs>;
  static constexpr std::string_view Rows[] = {"ShowGemsMeter", "ShowDecoCurrencyMeter"};
};

}  // namespace Features::Playfield
