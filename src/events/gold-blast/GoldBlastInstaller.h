/*
 * Declares the one call that binds the mine into a container.
 */
#pragma once
class Container;

namespace Features::GoldBlast {

void InstallMine(Container& container);

}  // namespace Features::GoldBlast
