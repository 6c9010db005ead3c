/*
 * Declares the call that makes the animated timer available in a container.
 */
#pragma once

class Container;

namespace Common {
void InstallTimers(Container& container);
}
