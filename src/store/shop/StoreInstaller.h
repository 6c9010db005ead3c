/*
 * Entry points that bind the shop and Mpp into a container.
 */
#pragma once

class Container;

namespace Features::Store {

void InstallStore(Container& container);
void InstallMpp(Container& container);

}  // namespace Features::Store
