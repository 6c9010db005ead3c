#pragma once
#include "net/http/HttpServiceBuilder.h"

namespace Http {

/// Sends over the network, on a thread of its own that starts with the first call. Connections are kept and used again.
Ref<IHttpService> MakeCurlHttpService(BuildConfiguration configuration);

}  // namespace Http
