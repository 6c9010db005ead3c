/*
 * Declares the single function that sets up the second farm on a given Container, which a forward
 * declaration is enough for here.
 */
#pragma once

class Container;

namespace Features::FarmV2 {

void InstallFarmV2(Container& container);

}  // namespace Features::FarmV2
