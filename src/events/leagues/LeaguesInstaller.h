/*
 * Declares the one function that adds the leagues to a container.
 */
#pragma once

class Container;

namespace Features::MasterLeagues {

void InstallMasterLeagues(Container& container);

}  // namespace Features::MasterLeagues
