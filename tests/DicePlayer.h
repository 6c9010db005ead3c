#pragma once
#include "common/finance/FinanceProcessor.h"
#include "events/dice/service/DiceQuestPrizes.h"
#include "events/dice/states/DiceQuestEvents.h"
#include "tests/SurePlayer.h"

/// The whole game with a running dice quest, standing on the map. It plays the board by real touches.
struct DicePlayer : SurePlayer {
  explicit DicePlayer(const std::filesystem::path& folder = {}, LocalServices::Options options = {.Level = 20})
      : SurePlayer(folder, WithDice(std::move(options))) {}

  void WaitForBadge() {
    WaitForMap();
    PlayUntil("the dice quest's badge", [this] { return Shows("DiceQuestBadge"); });
    Play(1);
  }
  void OpenBoard() {
    WaitForBadge();
    Touch("DiceQuestBadge/_badgeButton");
    PlayUntil("the board", [this] { return Shows("DiceQuestCanvas") && !Find("SplashScreen"); });
    Play(0.5);
  }
  bool IsIdle() const {
    auto idle = FindRunning<Features::DiceQuest::DiceQuestIdleState>(*RootController::Instance());
    return idle && idle->CurrentState() == ControllerState::Running;
  }
  void WaitForIdleBoard() {
    PlayUntil("the idle board", [this] { return IsIdle() && CanRoll(); });
  }
  bool CanRoll() const {
    auto* button = Find("_rollDiceButton");
    return button && button->Get<Engine::Button>()->CanBeUsed();
  }

  using GameTest::Touch;
  void Touch(std::string_view path) {
    auto* node = Find(path);
    REQUIRE_MESSAGE(node, "There is no ", std::string(path));
    Touch(*node);
  }
  /// Twice, as an impatient player does.
  void TouchTwice(std::string_view path) {
    PlayUntil(std::string(path).c_str(), [&] { return Shows(path); });
    Play(0.8);
    Engine::Link node = Find(path);
    Touch(*node);
    if (node && node->IsActiveInTree()) Touch(*node);
  }

  Features::DiceQuest::DiceQuestData& Quest() const {
    return *Resolve<IRepository<Features::DiceQuest::DiceQuestData>>()->Get();
  }
  UserDiceState& Progress() const { return Quest().UserDiceState; }
  DiceQuestPlayerData& Dice() const { return *Player().DiceQuestPlayerData; }
  /// As if the player had been there before.
  void SkipDiceLessons() const {
    if (!Player().DiceQuestPlayerData) Player().DiceQuestPlayerData = std::make_shared<DiceQuestPlayerData>();
    auto& dice = Dice();
    dice.BoardTutorialFinished = dice.StarterKitCollected = true;
    dice.JackpotKeyTutorialFinished = dice.JackpotRewardTutorialFinished = true;
  }

 private:
  static LocalServices::Options WithDice(LocalServices::Options options) {
    options.Flags["DiceQuest"] = true;
    return options;
  }
};
