#pragma once
#include <string>

namespace Engine {

/// Tells why the program ends, without any content or window of its own: on standard error, and with `inBox` also in a
/// message box of the system, where there is a display. Returns when the player has closed the box.
void ShowLastMessage(const std::string& title, const std::string& text, bool inBox);

}  // namespace Engine
