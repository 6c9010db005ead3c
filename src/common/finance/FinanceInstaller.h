#pragma once

class Container;

namespace Common {

/// The finance processor with all kinds of goods, the meters and the analytics. Needs what InstallPlayerData needs, and
/// an ILevelCostProvider.
void InstallFinance(Container& container);

}  // namespace Common
