#include "app/monitoring/DebugOutput.h"

#include "engine/templates/TreeCopy.h"

namespace Common {

void DebugOutputView::Describe(Fields<DebugOutputView>& f) {
  f("_prefab", &DebugOutputView::_prefab);
  f("_content", &DebugOutputView::_content);
}

Engine::Link<Engine::Text> DebugOutputView::Take() {
  if (_pool.empty()) {
    auto made = Engine::TreeCopy::Of(_prefab->Owner());
    _pool.push_back(*made->Get<Engine::Text>());
    _content->Adopt(std::move(made));
  }
  auto label = _pool.back();
  _pool.pop_back();
  label->Owner().SetActive(true);
  label->Owner().SetSiblingIndex(int(_content->Children().size()));
  return label;
}

void DebugOutputView::Return(Engine::Link<Engine::Text> label) {
  label->Owner().SetActive(false);
  _pool.push_back(label);
}

BuildInfoOutputProvider::BuildInfoOutputProvider(Engine::Link<DebugOutputView> view, Ref<DevSettingsProvider> settings)
    : _branchNameView(view), _buildJobNameView(view), _buildNumberView(view) {
  auto monitor = settings->BuildInfoMonitor();
  _changed = monitor->OnChange([this](const BuildInfo& info) { Update(info); });
  Update(*monitor->CurrentValue());
}

void BuildInfoOutputProvider::Update(const BuildInfo& info) {
  _branchNameView.Update(info.BranchName.empty() ? "No branch name" : info.BranchName);
  _buildJobNameView.Update(info.BuildJobName.empty() ? "No BuildJob name" : info.BuildJobName);
  _buildNumberView.Update("Teamcity: " + std::to_string(info.BuildNumber));
}

}  // namespace Common
