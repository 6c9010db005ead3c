#pragma once

namespace Common::Tutorial {

/// Off in tests of other things: no lesson then comes on the map or in its popups.
struct MapLessonsSwitch {
  bool IsOn = true;
};

}  // namespace Common::Tutorial
