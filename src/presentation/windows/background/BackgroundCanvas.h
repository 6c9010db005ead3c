#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Common {

/// Stands on the canvas behind a screen's popups and level-end boards.
class BackgroundCanvas : public Engine::Component {
 public:
  Engine::Node& BackgroundContainer() const { return _backgroundContainer ? *_backgroundContainer : Owner(); }
  static void Describe(Fields<BackgroundCanvas>& f);

 private:
  Engine::Link<Engine::Node> _backgroundContainer;
};

/// The background canvas of whatever screen is up. Its nodes are only asked for while there is one.
struct IBackgroundCanvasViewModel {
  virtual ~IBackgroundCanvasViewModel() = default;
  virtual Engine::Node& BackgroundCanvasTransform() const = 0;
  virtual Engine::Node& BackgroundContainer() const = 0;
  /// Takes the place of the former one until the result is disposed.
  virtual Ref<IDisposable> SetBackgroundCanvasView(BackgroundCanvas& canvas) = 0;
};

class BackgroundCanvasViewModel : public Object, public IBackgroundCanvasViewModel {
 public:
  Engine::Node& BackgroundCanvasTransform() const override { return _backgroundCanvas->Owner(); }
  Engine::Node& BackgroundContainer() const override { return _backgroundCanvas->BackgroundContainer(); }
  Ref<IDisposable> SetBackgroundCanvasView(BackgroundCanvas& canvas) override;

 private:
  Engine::Link<BackgroundCanvas> _backgroundCanvas;
};

}  // namespace Common
