#pragma once
class Container;

namespace Common::Bonuses {
void InstallBonuses(Container& container);
}
