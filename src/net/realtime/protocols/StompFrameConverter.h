#pragma once
#include "net/realtime/protocols/StompFrames.h"

/// A frame is one message of the transport; a heartbeat is a single line feed.
namespace Stomp::StompFrameConverter {

std::string GetFrameBytes(const StompFrameBase& frame);
/// The first frame of the message. Of a repeated header the first counts. Fails with StompValidationException.
StompFrameBase GetFrame(std::string_view bytes);

}  // namespace Stomp::StompFrameConverter
