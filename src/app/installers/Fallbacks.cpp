/*
 * Puts the fallbacks for time, analytics, flags, login state and HTTP into one container, so that
 * a caller needs a single call.
 */
#include "app/installers/Fallbacks.h"

#include "common/analytics/AnalyticsFallback.h"
#include "common/flags/FlagsFallbacks.h"
#include "common/session/LoginStateFallback.h"
#include "common/time/TimeFallback.h"
#include "net/http/HttpFallback.h"

void Common::InstallFallbacks(Container& container) {
  InstallTimeFallback(container);
  InstallAnalyticsFallback(container);
  InstallFlagsFallbacks(container);
  InstallLoginStateFallback(container);
  Http::InstallHttpFallback(container);
}
