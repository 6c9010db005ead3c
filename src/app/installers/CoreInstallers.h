/*
 * Declares start-up's own installers, all of one signature, so that the project's table can hold
 * them as plain function pointers.
 */
#pragma once
class Container;

// What start-up itself binds.

namespace Common {

void InstallLogger(Container& container);
void InstallAudioManager(Container& container);
void InstallPrewarm(Container& container);
void InstallPlayerRecords(Container& container);
void InstallControllerSystem(Container& container);
void InstallActivityMonitor(Container& container);
void InstallLevelEndedData(Container& container);

}  // namespace Common
