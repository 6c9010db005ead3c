#pragma once
#include "framework/states/RootStateSwitcherNotifier.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Common {

/// Tells the player what no screen tells by itself: that a touch has led nowhere, each time, and which file of the game
/// is damaged and couldn't be fetched anew, once in a run. Runs as long as the session does.
class FailureNoticesController : public Controller<> {
 public:
  struct Needs {
    Ref<Engine::Catalogue> Content;
    Ref<FailureNotices> Notices;
    Ref<RootStateSwitcherNotifier> Screens;
    Factory<FailurePopupController> Popup;
  };
  explicit FailureNoticesController(Needs needs) : _use(std::move(needs)) {}

  /// What opens by itself stays away without a word.
  void OnStateFailed();

 protected:
  Task<> OnInitialize(CancellationToken) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<> Tell(CancellationToken token);

  Needs _use;
  bool _isTouched = false;  // the screen, since it came or since the last notice
};

}  // namespace Common
