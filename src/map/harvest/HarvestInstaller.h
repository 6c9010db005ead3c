/*
 * Declares the functions that bind the harvest and the daily harvest into a container.
 */
#pragma once
class Container;

namespace Features::Harvest {

void InstallHarvest(Container& container);
void InstallDailyHarvest(Container& container);

}  // namespace Features::Harvest
