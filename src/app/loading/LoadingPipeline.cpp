#include "app/loading/LoadingPipeline.h"

namespace Common {

LoadingPipeline::LoadingPipeline(Many<LoadingStepData> steps) : _steps(std::move(steps)) {
  for (auto& line : FindMisplaced(_steps)) GetLogger<LoadingPipeline>()->Warning(line);
}

std::vector<std::string> LoadingPipeline::FindMisplaced(const std::vector<Ref<LoadingStepData>>& steps) {
  std::vector<std::string> lines, seen;
  for (auto& step : steps) {
    for (auto& needed : step->DependsOn) {
      if (std::ranges::find(seen, needed) == seen.end()) {
        lines.push_back(needed + " should be placed before " + step->Name);
      }
    }
    seen.push_back(step->Name);
  }
  return lines;
}

}  // namespace Common
