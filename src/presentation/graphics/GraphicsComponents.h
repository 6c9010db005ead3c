#pragma once

namespace Common {

/// Makes the game's graphics components known by their names.
void RegisterGraphicsComponents();

}  // namespace Common
