#pragma once
class Container;

namespace Common {

/// A session without services: no policy is accepted, and neither maintenance nor another device blocks the game.
void InstallSessionFallbacks(Container& container);

}  // namespace Common
