#pragma once
#include "net/http/HttpServiceBuilder.h"
#include "net/realtime/sockets/Stream.h"

namespace Corvane::Sockets {

/// Sockets that never block: one that waits is looked at once a frame. Of the configuration
/// it heeds the trusted certificate and PacesFrames.
Ref<INetwork> MakeAsioNetwork(const ::Http::BuildConfiguration& configuration);

}  // namespace Corvane::Sockets
