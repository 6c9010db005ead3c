#pragma once

class Container;

namespace Features::HallOfFarms {

void InstallHallOfFarms(Container& container);

}  // namespace Features::HallOfFarms
