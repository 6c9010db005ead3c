#pragma once
#include "base/SharedTask.h"
#include "common/finance/meters/TransactionMeter.h"
#include "framework/controllers/Controller.h"
#include "framework/controllers/ControllerEvent.h"
#include "presentation/finance/MeterViewNotifier.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Engine {
class Animator;
class CanvasGroup;
class Text;
}  // namespace Engine

namespace Common {

class Audio;

/// The player's gems in the corner of a screen.
class GemsMeterView : public TransactionMeter {
 public:
  Engine::Node& RootTransform() const { return *_rootTransform; }
  Engine::Node& ParticleTarget() const override { return *_particleTarget; }
  /// Plays the animation that brings it in.
  void Show();
  void SetGemsMeterVisible(bool isVisible) { Owner().SetActive(isVisible); }
  static void Describe(Fields<GemsMeterView>& f);

 protected:
  void SetAmount(std::int64_t amount) override;
  void Pulse() override {}
  void PlayAudio() override;

 private:
  Engine::Link<Engine::Node> _rootTransform, _particleTarget;
  Engine::Link<Engine::Text> _gemsCountText;
  Engine::Link<Audio> _gemsIncrementAudio;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::CanvasGroup> _rootCanvasGroup;
};

/// The meter of the screen that is shown, for those who don't know the screen. All do nothing without one.
class GemsMeterViewModel : public Object {
 public:
  /// The view is the one until what this returns is disposed, or another is set.
  Ref<IDisposable> SetView(GemsMeterView& view);
  void Show() const;
  void SetGemsMeterVisible(bool isVisible) const;

 private:
  Engine::Link<GemsMeterView> _view;
};

// A screen sends these down to its GemsMeterController.
class ShowGemsMeterEvent : public AnonymousControllerEvent {};
class HideGemsMeterEvent : public AnonymousControllerEvent {};

struct GemsMeterArgs {
  bool IsVisible = false;   ///< after the loading
  bool NeedToLoad = false;  ///< else it is loaded when it is first shown
  Engine::Link<Engine::Node> Parent;
};

/// Puts the gems meter on a screen and lets gems fly to it, as long as the controller lives.
class GemsMeterController : public Controller<GemsMeterArgs> {
 public:
  using Args = GemsMeterArgs;
  struct Needs {
    Ref<IAssetProvider> Assets;
    Ref<TransactionAnimationController> Transactions;
    Ref<ITransactionParticleProvider> Particles;
    Ref<Meters::MeterViewNotifiers> Notifiers;
    Ref<GemsMeterViewModel> Model;
  };
  explicit GemsMeterController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Args args, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Task<> Load();
  Task<> LoadOnce();
  Task<> ShowGemsMeter();
  void SetVisibility(bool isVisible);

  Needs _use;
  Args _arguments;
  std::optional<SharedTask<>> _loading;
  Engine::Link<GemsMeterView> _gemsMeterView;
  bool _isWanted = false;  // as the latest event said
};

}  // namespace Common
