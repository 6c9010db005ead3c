/*
 * Declares the one call that adds the wheel to a container.
 */
#pragma once
class Container;

namespace Features::LuckyWheel {
void InstallLuckyWheel(Container& container);
}
