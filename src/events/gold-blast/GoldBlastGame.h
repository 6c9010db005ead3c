#pragma once
#include "common/player/records/GoldBlastRecords.h"

namespace Features::GoldBlast {

/// The game that is built in: 30 seconds, seven moles, nine holes. Each one has an identifier of its own.
Ref<Common::GoldBlastGameConfig> MakeGameConfig();

/// Makes the record fit to be played: a game that was left goes on, else a new one begins.
void PrepareGame(Common::GoldBlastData& record);

/// The clock of a game, and the moles that are out. It is made anew after each pause, from the record.
class GoldBlastGame {
 public:
  explicit GoldBlastGame(Ref<Common::GoldBlastData> record);

  /// What changes as the time goes on, in the order of the moles.
  struct Changes {
    std::vector<Common::GoldBlastMoleData> Gone, Come;
  };
  Changes Advance(double seconds);
  int SecondsLeft() const;
  /// The mole that is out there goes back at once, and doesn't come again. False: there is none.
  bool Hit(int hole);
  /// Writes into the record where the game stands. A game whose time is over is not kept.
  void Store() const;

 private:
  Ref<Common::GoldBlastData> _record;
  double _time = 0;  // milliseconds
  size_t _next = 0;  // in the configuration's moles, which are ordered by their time
  std::vector<size_t> _out;
};

}  // namespace Features::GoldBlast
