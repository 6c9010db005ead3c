#pragma once

namespace Engine {

/// The connection to the displays of this computer. A window brings its own; made before it, this one also tells how
/// finely pictures have to be loaded.
class Display {
 public:
  explicit Display(bool isOffscreen);
  ~Display();
  Display(const Display&) = delete;
};

}  // namespace Engine
