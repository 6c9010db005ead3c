/*
 * Declares the functions that add the platform's bindings to a container.
 */
#pragma once

class Container;

namespace Common {

void InstallDeviceInfo(Container& container);
void InstallTimeService(Container& container);
void InstallOnlineStatus(Container& container);

}  // namespace Common
