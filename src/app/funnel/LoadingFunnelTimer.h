#pragma once
#include <cstdint>

/// How long the start takes, without the time in the background. There is one, from the first line of the program to
/// the end of the session's initialization. Ticks are 100 nanoseconds. Main thread only.
namespace Common::LoadingFunnelTimer {

void Initialize();               ///< fails while it runs
std::int64_t GetElapsedTicks();  ///< 0 when there is none
void OnPaused(bool isPaused);
void Dispose();

}  // namespace Common::LoadingFunnelTimer
