#pragma once
#include "engine/motion/Animator.h"
#include "presentation/windows/UIWindow.h"

namespace Engine {
class Text;
}

namespace Common {

/// A loader that is placed on a screen or a part of it.
struct IElasticLoaderView {
  virtual ~IElasticLoaderView() = default;
  virtual void InitView(std::string loadingText) = 0;
  virtual Task<> Show(CancellationToken token) = 0;
  virtual Task<> Hide(CancellationToken token) = 0;
};

/// A loader as a window of its own.
class LoaderView : public UIWindow {
 public:
  static void Describe(Fields<LoaderView>& f) { f.Base<UIWindow>(); }
};

class ElasticLoaderView : public Engine::Component, public IElasticLoaderView {
 public:
  void InitView(std::string loadingText) override;
  Task<> Show(CancellationToken token) override;
  Task<> Hide(CancellationToken token) override;
  static void Describe(Fields<ElasticLoaderView>& f);

 private:
  std::string _loaderShowTriggerName = "show", _loaderHideTriggerName = "hide";
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _loaderText;
};

/// Clouds that close over the screen, and open again when it hides.
class LoaderCloudsView : public Engine::Component, public IElasticLoaderView {
 public:
  void InitView(std::string) override {}
  Task<> Show(CancellationToken token) override;
  Task<> Hide(CancellationToken token) override;
  static void Describe(Fields<LoaderCloudsView>& f);

 private:
  std::string _cloudsOpen = "CloudsOpen", _cloudsClose = "CloudsClose";
  Engine::Link<Engine::Node> _preloader;  // seen while they are closed
  Engine::Link<Engine::Animator> _cloudAnimator;
};

}  // namespace Common
