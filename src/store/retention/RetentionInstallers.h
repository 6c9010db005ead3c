/*
 * Declares one installer for each retention feature; it adds bindings to the container it is
 * given.
 */
#pragma once
class Container;

namespace Features {
void InstallDailyGoodies(Container& container);
void InstallDailyStreak(Container& container);
void InstallRateUs(Container& container);
void InstallRecognition(Container& container);
void InstallWhatsNew(Container& container);
}  // namespace Features
