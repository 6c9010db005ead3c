#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Map::Views {

/// Shows how far a download has come: a bar for the present package, and which of how many that is.
class DownloadView : public Common::UIWindow {
 public:
  static constexpr auto DownloadPopupName = "DownloadPopup";
  static void Describe(Fields<DownloadView>& f);
  Event<> OnClose;

  /// Begins with none of them.
  void SetMaxPackages(int maxPackages);
  /// The next package begins.
  void UpdatePackageCounterText();
  void UpdateProgress(float progress);  ///< from 0 to 1

 protected:
  void OnCreated() override;

 private:
  Task<> ShowCounter();

  Engine::Link<Engine::Button> _closeButton;
  Engine::Link<Engine::Node> _progressBar;
  Engine::Link<Engine::Text> _progressBarText;
  int _packageCounter = 0, _maxPackages = 0;
};

}  // namespace Features::Map::Views
