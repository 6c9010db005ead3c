#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/repositories/SaveNotifier.h"
#include "farm/deco/service/DecoMessages.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/deco/views/DecoStoreDialogViews.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "presentation/finance/MeterParticles.h"
#include "presentation/windows/OpensViews.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialStep.h"

// What the player is taught at the first opening of the store.

namespace Features::Deco {

class DecoStoreLesson : public Common::Tutorial::TutorialStepControllerWithResult<Ref<DecoStorePopupView>, bool> {
 public:
  bool IsEnabledTutorial() override = 0;
};

struct DecoPromptNeeds {
  Ref<DecoStoreTutorialFacade> Tutorials;
  Ref<DecoCollectionAnalytics> Analytics;
  Common::Tutorial::PromptNeeds Prompts;
};

/// The row of cards, until a tap anywhere.
class DecoStoreTutorialFirstOpenController : public DecoStoreLesson {
 public:
  explicit DecoStoreTutorialFirstOpenController(DecoPromptNeeds needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override { return !_use.Tutorials->IsDecoStorePopup1Completed(); }

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  DecoPromptNeeds _use;
};

/// The first card, until it is tapped. The purchase itself is taught by the next lesson.
class DecoStoreTutorialBuyFirstItemController : public DecoStoreLesson {
 public:
  explicit DecoStoreTutorialBuyFirstItemController(DecoPromptNeeds needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override { return !_use.Tutorials->IsDecoStorePopup2Completed(); }

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  DecoPromptNeeds _use;
};

/// Points at the button of the first purchase as long as its popup is there.
class DecoStoreTutorialBuyFirstItemConfirmationController
    : public Common::Tutorial::TutorialStepControllerWithResult<Engine::Link<Engine::Node>, bool> {
 public:
  explicit DecoStoreTutorialBuyFirstItemConfirmationController(DecoPromptNeeds needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override { return !_use.Tutorials->IsDecoStorePopup2Completed(); }

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  DecoPromptNeeds _use;
  std::optional<Common::Tutorial::LaidOutPrompt> _prompt;
};

/// Hands over the first currency: enough for the cheapest item, and some more. It can't be left without.
class DecoStoreStarterPackPopupController : public Controller<Ref<DecoStorePopupView>>, public Common::OpensViews {
 public:
  static constexpr int MinStarterKitAmount = 20;
  struct Needs {
    Ref<StoreStateRepository> State;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::ITransactionAnimationController> Meters;
  };
  explicit DecoStoreStarterPackPopupController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<DecoStorePopupView> store, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> LoadParticles(Engine::Sprite icon, CancellationToken token);

  Needs _use;
  Ref<DecoStorePopupView> _store;
  Ref<DecoCurrencyPopupView> _popup;
  Ref<Common::DecoCurrencyMeterParticles> _particles;  // none when they can't be loaded
  int _kitAmount = 0;
};

/// What the first currency comes to in this store.
int StarterKitAmountOf(const StoreState& state);

class DecoStoreTutorialStarterPackController : public DecoStoreLesson {
 public:
  DecoStoreTutorialStarterPackController(Ref<DecoStoreTutorialFacade> tutorials, Ref<DecoCollectionAnalytics> analytics,
                                         Factory<DecoStoreStarterPackPopupController> popup)
      : _tutorials(std::move(tutorials)), _analytics(std::move(analytics)), _popup(std::move(popup)) {}
  bool IsEnabledTutorial() override { return !_tutorials->IsDecoStoreStarterKitCompleted(); }

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Ref<DecoStoreTutorialFacade> _tutorials;
  Ref<DecoCollectionAnalytics> _analytics;
  Factory<DecoStoreStarterPackPopupController> _popup;
};

}  // namespace Features::Deco
