#pragma once
#include "common/settings/DevSettings.h"
#include "engine/text/Text.h"

namespace Common {

/// Lines of text above the game, for developers. A build that wants them makes a BuildInfoOutputProvider.
class DebugOutputView : public Engine::Component {
 public:
  static void Describe(Fields<DebugOutputView>& f);
  /// A line below the others; CreateDebugView returns it in time.
  Engine::Link<Engine::Text> Take();
  void Return(Engine::Link<Engine::Text> label);

 protected:
  void OnCreated() override { _prefab->Owner().SetActive(false); }

 private:
  Engine::Link<Engine::Text> _prefab;
  Engine::Link<Engine::Node> _content;
  std::vector<Engine::Link<Engine::Text>> _pool;
};

/// One of the lines, as long as it is held.
class DebugView {
 public:
  explicit DebugView(Engine::Link<DebugOutputView> view) : _debugOutputView(view), _label(view->Take()) {}
  DebugView(const DebugView&) = delete;
  ~DebugView() {
    if (_debugOutputView) _debugOutputView->Return(_label);
  }
  void Update(std::string value) { _label->Set(std::move(value)); }

 private:
  Engine::Link<DebugOutputView> _debugOutputView;
  Engine::Link<Engine::Text> _label;
};

/// Shows which build this is.
class BuildInfoOutputProvider {
 public:
  BuildInfoOutputProvider(Engine::Link<DebugOutputView> view, Ref<DevSettingsProvider> settings);

 private:
  void Update(const BuildInfo& info);
  DebugView _branchNameView, _buildJobNameView, _buildNumberView;
  Subscription _changed;
};

}  // namespace Common
