#pragma once
class Container;

namespace Common {

/// Makes the components of meters and rewards known by their names.
void RegisterFinanceComponents();
/// Belongs after InstallFinance and InstallPools.
void InstallFinanceViews(Container& container);
void InstallMeterNotifiers(Container& container);

}  // namespace Common
