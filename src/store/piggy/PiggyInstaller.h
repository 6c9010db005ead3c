#pragma once

class Container;

namespace Features::Piggy {

void InstallPiggy(Container& container);

}  // namespace Features::Piggy
