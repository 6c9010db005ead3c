#pragma once

class Container;

namespace Features::Playfield::WinStreak {

/// The win streak in a level: its carrots, its scenes, its question and its lessons.
void InstallWinStreakHook(Container& container);

}  // namespace Features::Playfield::WinStreak
