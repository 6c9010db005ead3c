#pragma once
#include "base/Object.h"
#include "net/http/HttpServiceBuilder.h"

class Container;

namespace Http {

/// How the game reaches its services. Bound at the start, before the installers run.
struct Connection {
  BuildConfiguration Configuration;
  Ref<IHttpPlugin> Plugin;  ///< none: through our own client
};

void InstallNetwork(Container& container);
void InstallHttpTimingMetrics(Container& container);
void InstallSessionValidation(Container& container);
/// The game's chain as IHttpService, and with the session token as AuthorizedHttpService.
void InstallHttpChain(Container& container);

}  // namespace Http
