#pragma once
#include "framework/controllers/ControllerEvent.h"

namespace Features::Playfield::Simulator {

/// How a simulated game ended. Its systems tell it their world, on the thread that plays the game.
class SimulatorResultEvent : public AnonymousControllerEvent {
 public:
  bool IsSucceed = false;  ///< the board was cleared
  int NumberOfPlayfieldCardsOnEnd = 0, NumberOfStackCardsOnEnd = 0;
  bool IsBombFinished = false;
  int NumberOfTicks = 0;
  // The prizes count credits; they are 0 where the reward systems don't run.
  int PrizePlayfieldCardsPlayed = 0, PrizeStackCardsLeft = 0, PrizeStreaks = 0;
  int Stars = 0;  ///< where they are counted
};

}  // namespace Features::Playfield::Simulator
