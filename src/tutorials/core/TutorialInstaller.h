#pragma once
class Container;

namespace Common::Tutorial {

/// The actions, their views, the reports and the hook. Each feature binds its own lessons.
void InstallTutorials(Container& container);

}  // namespace Common::Tutorial
