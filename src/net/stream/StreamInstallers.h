#pragma once

class Container;

namespace Common {

/// The client's and the game's stream, with their files in the persistent folder.
void InstallEventStreams(Container& container);
void InstallAnalytics(Container& container);
void InstallGameEventStream(Container& container);

}  // namespace Common
