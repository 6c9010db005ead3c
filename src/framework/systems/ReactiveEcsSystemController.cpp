/*
 * Passes on what was collected since the last turn and meets the filter now, and stays quiet when
 * nothing does.
 */
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Common::Ecs::Systems::Infrastructure {

void ReactiveSystemBase::Execute() {
  if (_collector.IsEmpty()) return;
  Collector::Taken taken(_collector);
  _passed.clear();
  for (auto* entity : taken.Entities()) {
    if (Passes(*entity)) _passed.push_back(entity);
  }
  if (!_passed.empty()) ExecuteOn(_passed);
}

}  // namespace Common::Ecs::Systems::Infrastructure
