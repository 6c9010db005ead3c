/*
 * Polls a game event stream until it has nothing unsynced or the time runs out, and answers with a
 * bool.
 */
#include "common/analytics/IGameEventStream.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "base/Timeout.h"

namespace Common {

Task<bool> WaitUntilSync(Ref<IGameEventStream> stream, std::vector<std::string> eventTypes, CancellationToken token,
                         std::int32_t timeoutMs) {
  constexpr double kDelayBetweenChecks = 1, kDelayAfterSending = 2;
  if (!stream->HasUnsyncedEvent()) co_return true;
  // Cancelled by the caller's token or by the time limit, whichever comes first.
  auto waiting = CancellationSource::Linked({token});
  // Dividing by a double keeps fractions: 1500 ms becomes 1.5 s.
  CancelAfter(waiting, timeoutMs / 1000., Clock::Scaled);
  try {
    do {
      co_await Delay(kDelayBetweenChecks, waiting.Token());
    } while (stream->HasUnsyncedEvent());
    // Waits on the caller's token, so the time limit can't cut this pause short.
    co_await Delay(kDelayAfterSending, token);
    co_return true;
  } catch (const OperationCanceled&) {  // answered below
  }
  if (!stream->HasUnsyncedEvent()) co_return true;
  GetLogger("GameEventStream")
      ->Warning(
          fmt::format("GameEventStream.WaitUntilSync({}) stopped due to timeout {} ms. GameEventStream was not synced.",
                      fmt::join(eventTypes, ","), timeoutMs));
  co_return false;
}

}  // namespace Common
