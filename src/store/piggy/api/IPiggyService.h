#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "playfield/data/LevelEndRecords.h"

namespace Features::Piggy {

/// What a level asks of the piggy bank's server, which alone adds to the balance.
class IPiggyService {
 public:
  virtual ~IPiggyService() = default;
  /// Refreshes PiggyProgressData in the background.
  virtual void RequestUpdatePiggyStatus() = 0;
  /// The balance after this level; the stored one where the server doesn't say.
  virtual Task<std::int32_t> GetCalculatedBalance(std::string levelEndedId, Playfield::Data::LevelEndedData level,
                                                  CancellationToken token) = 0;
};

}  // namespace Features::Piggy
