#pragma once
#include "base/Container.h"
#include "framework/controllers/ControllerBase.h"

namespace Common::Tutorial {

/// What a lesson shows at one time: actions that are initialized, shown and killed together, as children of its step.
///
///   TutorialPrompt prompt(*this);
///   prompt.Add(_use.Text, {...});
///   prompt.AddButton(_use.ScreenButton, {...});
///   co_await prompt.Initialize(token);
///   co_await prompt.Show(token);
///   co_await prompt.WaitForTap(token);
///   co_await prompt.Kill();
///
/// Every wait throws when its token is cancelled. A prompt that ends without Kill takes its actions away all the same.
class TutorialPrompt {
 public:
  explicit TutorialPrompt(ControllerBase& step) : _step(step) {}
  TutorialPrompt(const TutorialPrompt&) = delete;
  ~TutorialPrompt() { Kill().Forget(); }

  /// The action comes so many seconds of game time after the others.
  template <class TAction>
  void Add(const Factory<TAction>& factory, typename TAction::ArgsType config, float delay = 0) {
    _shown.push_back({Make(factory, std::move(config)), delay});
  }
  /// An action whose running ends with a tap. Of buttons that overlap, the one added last lies on top.
  template <class TAction>
  void AddButton(const Factory<TAction>& factory, typename TAction::ArgsType config) {
    _buttons.push_back({Make(factory, std::move(config))});
  }

  Task<> Initialize(CancellationToken token);
  /// Runs everything but the buttons.
  Task<> Show(CancellationToken token);
  /// Runs the buttons, and tells which of them was tapped first, counted in the order in which they were added.
  Task<size_t> WaitForTap(CancellationToken token);
  Task<> Kill();

 private:
  struct Action {
    Ref<ControllerBase> Controller;
    float Delay = 0;
  };
  static std::vector<Task<>> ExecuteEach(const std::vector<Action>& actions, const CancellationToken& token);

  template <class TAction>
  Ref<ControllerBase> Make(const Factory<TAction>& factory, typename TAction::ArgsType config) {
    auto action = _step.Children().Create(factory);
    _initializers.push_back([action, config](CancellationToken token) { return action->Initialize(config, token); });
    return action;
  }

  ControllerBase& _step;
  std::vector<Action> _shown, _buttons;
  std::vector<std::function<Task<>(CancellationToken)>> _initializers;
};

}  // namespace Common::Tutorial
