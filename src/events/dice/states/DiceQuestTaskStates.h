#pragma once
#include "events/dice/board/DiceQuestBoardViewModel.h"
#include "events/dice/canvas/DiceQuestAssets.h"
#include "events/dice/popups/DiceQuestPopupViews.h"
#include "events/dice/service/DiceQuestMemories.h"
#include "events/dice/states/DiceQuestEvents.h"
#include "map/level-start/api/IModesFacade.h"
#include "presentation/windows/WindowState.h"

// What follows a finished task, and the quest's popups that only tell something.

namespace Features::DiceQuest {

/// A popup of the board. Closed or failed, it leads back there.
template <class TView, class TPayload = Unit>
class DiceQuestWindowState : public Common::WindowState<TView, TPayload>, public Common::UseBackgroundAttribute {
 protected:
  Task<> OnClose() override {
    this->Complete(BackToBoard());
    return {};
  }
  StackInstruction AfterFailure() override { return BackToBoard(); }
};

/// Fetches the prize of a task. One that fails stays for the next visit to the board.
class DiceQuestTaskPrizes : public Object {
 public:
  struct Needs {
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestNetworkEventAggregator> Errors;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit DiceQuestTaskPrizes(Needs needs) : _use(std::move(needs)) {}
  Common::RewardList Convert(const CollectableReward& prize) const { return _use.Prizes->Convert(prize.Rewards); }
  /// None when nothing could be collected.
  Task<std::optional<Common::RewardList>> Collect(CollectableReward prize, CancellationToken token);
  /// For a popup that can't be shown: else the board would try again and again.
  void CollectUnseen(const CollectableReward& prize);

 private:
  Needs _use;
};

class DiceQuestStartBonusTaskState : public DiceQuestWindowState<Common::ClosableWindow> {
 public:
  explicit DiceQuestStartBonusTaskState(Ref<DiceQuestCanvasViewModel> canvas) : _canvas(std::move(canvas)) {}

 private:
  Task<> OnOpen(CancellationToken token) override {
    return OpenWindow("BonusTaskPopup", _canvas->CanvasTransform(), std::move(token));
  }
  Ref<DiceQuestCanvasViewModel> _canvas;
};

/// Shows the finished task with its prize, and then the next one.
class DiceQuestTaskCompletionState : public DiceQuestWindowState<DiceQuestTaskCompletionPopupView, CollectableReward> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestTaskPrizes> Prizes;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
    Ref<DiceQuestAssetService> Skins;
    Ref<DiceQuestInAppService> InApps;
    Ref<IDiceQuestAnalytics> Analytics;
    Factory<DiceQuestStartBonusTaskState> Bonus;
  };
  explicit DiceQuestTaskCompletionState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return OnCollect(); }
  StackInstruction AfterFailure() override {
    _use.Prizes->CollectUnseen(Payload());
    return BackToBoard();
  }
  Task<> OnCollect();

  Needs _use;
};

/// The jackpot is open: its credits rain into the meter.
class DiceQuestGrandPrizeState : public DiceQuestWindowState<DiceQuestGiftPopupView, CollectableReward> {
 public:
  struct Needs {
    Ref<DiceQuestTaskPrizes> Prizes;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::ITransactionAnimationController> Meters;
  };
  explicit DiceQuestGrandPrizeState(Needs needs) : _use(std::move(needs)) {}
  /// In how many parts so many credits fall: the first is the largest.
  static std::vector<int> Batches(int credits);

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return OnCollect(); }
  StackInstruction AfterFailure() override {
    _use.Prizes->CollectUnseen(Payload());
    return BackToBoard();
  }
  Task<> OnCollect();
  Task<> RainCredits(int credits, CancellationToken token);

  Needs _use;
};

/// The board celebrates a finished task.
class DiceQuestTaskRewardState : public State<> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestBoardViewModel> Board;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
    Factory<DiceQuestTaskCompletionState> Completion;
    Factory<DiceQuestGrandPrizeState> GrandPrize;
  };
  explicit DiceQuestTaskRewardState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// Hands over the dice that a run begins with. They are in the balance already.
class DiceQuestStarterKitState : public DiceQuestWindowState<DiceQuestGiftPopupView> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<IDiceQuestAnalytics> Analytics;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit DiceQuestStarterKitState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override;
  StackInstruction AfterFailure() override {
    TakeOver();
    return BackToBoard();
  }
  void TakeOver();

  Needs _use;
};

class DiceQuestInfoPopupState : public DiceQuestWindowState<DiceQuestInfoPopupView> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestAssetService> Skins;
    Ref<IDiceQuestFeature> Feature;
    Ref<Modes::IModesFacade> Modes;
  };
  explicit DiceQuestInfoPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Needs _use;
};

/// The time is up. Dice that are left can still be thrown, but won't be kept.
class DiceQuestLastChancePopupState : public DiceQuestWindowState<DiceQuestLastChancePopupView> {
 public:
  DiceQuestLastChancePopupState(Ref<DiceQuestDataProviderService> data, Ref<DiceQuestCanvasViewModel> canvas)
      : _data(std::move(data)), _canvas(std::move(canvas)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  StackInstruction AfterFailure() override {
    Leave();
    return BackToBoard();
  }
  void Leave() { BubbleEvent(ExitFromDiceQuestRequestedEvent()); }
  Ref<DiceQuestDataProviderService> _data;
  Ref<DiceQuestCanvasViewModel> _canvas;
};

}  // namespace Features::DiceQuest
