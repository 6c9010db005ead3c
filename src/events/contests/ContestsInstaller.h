#pragma once

class Container;

namespace Common::Contests {
void InstallContests(Container& container);
}
