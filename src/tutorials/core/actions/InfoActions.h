#pragma once
#include "framework/controllers/Controller.h"
#include "presentation/windows/OpensViews.h"
#include "tutorials/core/views/InfoViews.h"

// Ready-made panels that explain a feature. Each is made for its action, and destroyed with it.

namespace Common::Tutorial {

/// Its argument is the parent. Its running ends when the player has closed it.
class TutorialWelcomePopupAction : public Controller<Engine::Link<Engine::Node>>, public OpensViews {
 protected:
  Task<> OnInitialize(Engine::Link<Engine::Node> targetTransform, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<WelcomePopupView> _view;
};

struct TutorialWinStreakInfoActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
};

/// Its running ends with the panel's close button. Meanwhile the window below isn't seen.
class TutorialWinStreakInfoAction : public Controller<TutorialWinStreakInfoActionConfig>, public OpensViews {
 protected:
  Task<> OnInitialize(TutorialWinStreakInfoActionConfig config, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<TutorialWinStreakInfoView> _view;
};

struct TutorialPiggyInfoActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  bool IsLeftSided = false;
};

class TutorialPiggyInfoAction : public Controller<TutorialPiggyInfoActionConfig>, public OpensViews {
 protected:
  Task<> OnInitialize(TutorialPiggyInfoActionConfig config, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<TutorialPiggyInfoView> _view;
};

/// Its argument is the parent. Meanwhile the window below isn't seen.
class TutorialPiggyNotAGoodDealAction : public Controller<Engine::Link<Engine::Node>>, public OpensViews {
 protected:
  Task<> OnInitialize(Engine::Link<Engine::Node> targetTransform, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Ref<TutorialPiggyNotAGoodDealView> _view;
};

}  // namespace Common::Tutorial
