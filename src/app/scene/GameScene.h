#pragma once
class Container;

namespace Common {

/// Sets up what all screens share: the cameras, and the canvas above everything else.
void InstallGameScene(Container& container);

}  // namespace Common
