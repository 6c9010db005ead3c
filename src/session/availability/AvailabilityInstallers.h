#pragma once

class Container;

// Each binds a state that the HTTP chain switches, and its popup.

namespace Common {

void InstallBlackoutMaintenance(Container& container);
void InstallMultipleTabs(Container& container);

}  // namespace Common
