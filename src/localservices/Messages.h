#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// Sends the call's user a message of this "data", in the form of an entry of messages.json. It is pushed when the
/// client next asks for messages or ends a level, and waits for a week.
void SendLetter(Call& call, const Json& data);

}  // namespace LocalServices
