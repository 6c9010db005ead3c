#pragma once

class Container;

namespace Features::WinStreak {

/// The streak's rules, and its badge, popup and lessons on the map.
void InstallWinStreak(Container& container);

}  // namespace Features::WinStreak
