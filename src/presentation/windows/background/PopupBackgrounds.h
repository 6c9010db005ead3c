#pragma once
#include "base/Container.h"
#include "base/Task.h"
#include "common/data/GameModes.h"
#include "engine/scene/Node.h"

namespace Common {

/// What lies behind a popup in a level.
class PopupBackgroundView : public Engine::Component {
 public:
  bool CloseButtonBackgroundVisible() const { return _closeButtonBackground && _closeButtonBackground->IsActive(); }
  void SetCloseButtonBackgroundVisible(bool isVisible);
  static void Describe(Fields<PopupBackgroundView>& f);

 private:
  Engine::Link<Engine::Node> _closeButtonBackground;  // may be missing
};

// One for each kind of level, with a template of its own.
struct MainMapPopupBackgroundView : PopupBackgroundView {
  static constexpr auto BackgroundAssetKey = "MainMapPopupBackground";
  static void Describe(Fields<MainMapPopupBackgroundView>& f) { f.Base<PopupBackgroundView>(); }
};
struct MastersLeaguePopupBackgroundView : PopupBackgroundView {
  static constexpr auto BackgroundAssetKey = "MastersLeaguePopupBackground";
  static void Describe(Fields<MastersLeaguePopupBackgroundView>& f) { f.Base<PopupBackgroundView>(); }
};
struct GoldenGladesPopupBackgroundView : PopupBackgroundView {
  static constexpr auto BackgroundAssetKey = "GoldenGladesPopupBackground";
  static void Describe(Fields<GoldenGladesPopupBackgroundView>& f) { f.Base<PopupBackgroundView>(); }
};

struct PopupBackground {
  Ref<PopupBackgroundView> View;
  Ref<IDisposable> Use;  ///< it is there until this is disposed
};
struct IPopupBackgroundViewProvider {
  virtual ~IPopupBackgroundViewProvider() = default;
  virtual Task<PopupBackground> GetBackground(Engine::Link<Engine::Node> parent, CancellationToken token) = 0;
};

/// Binds the provider that fits the level, which is asked for each time. Kinds without a background of their own have
/// that of the main map.
void InstallPopupBackgrounds(Container& container, std::function<GameLevelType(const InjectContext&)> levelType);

}  // namespace Common
