#pragma once
#include "common/finance/FinanceProcessor.h"
#include "events/dice/board/DiceQuestBoardViews.h"
#include "events/dice/service/DiceQuestPrizes.h"
#include "events/dice/states/DiceQuestEvents.h"
#include "tests/SurePlayer.h"

/// The whole game with a running dice quest, standing on the map. It plays the board by real touches.
struct DicePlayer : SurePlayer {
  explicit DicePlayer(const std::filesystem::path& folder = {}, LocalServices::Options options = {.Level = 20})
      : SurePlayer(folder, WithDice(std::move(options))) {
    // Lessons don't follow a later change of the size.
    if (auto* device = PictureTest::WantedPictures())
      Screen.Resize(device == std::string("tablet") ? Engine::vec2(2048, 1536) : Engine::vec2(2340, 1080));
  }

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

  /// Twice, as an impatient player does.
  void TouchTwice(std::string_view path) {
    PlayUntil(std::string(path).c_str(), [&] { return Find(path) && Find(path)->IsActiveInTree(); });
    Play(0.8);
    Engine::Link node = Find(path);
    Touch(*node);
    if (node && node->IsActiveInTree()) Touch(*node);
  }

  /// Only when they are asked for.
  void DrawPictures(const std::string& name) {
    if (PictureTest::WantedPictures()) WritePictures("dice_" + name);
  }

  /// Whether something asked.
  bool AnswerPopup() {
    static constexpr const char* kAnswers[] = {
        "DiceQuestInfoPopup/Window/_growBtn",
        "DiceQuestStarterKitPopup/Stage/_takeButton",
        "DiceQuestTaskCompletionPopup/Stage/_collectBtn",
        "BonusTaskPopup/Window/_closeButton",
        "DiceQuestGrandPrizePopup/Stage/_takeButton",
        "_jackpotPanel/_tooltipDisappearButton",
    };
    if (auto* notice = FindButton("OK")) {
      Engine::Click(notice->Owner());
      Play(0.5);
      return true;
    }
    for (auto* path : kAnswers) {
      auto* node = Find(path);
      if (!node || !node->IsActiveInTree()) continue;
      Touch(*node);
      Play(0.5);
      return true;
    }
    return false;
  }
  /// Answers whatever asks, rolls when the board waits, and lets time pass otherwise.
  void Advance() {
    if (AnswerPopup()) return;
    if (Shows("DiceQuestCanvas")) Touch("_rollDiceButton");
    Play(0.4);
  }

  /// Throws once and lets everything that comes of it happen.
  void Throw() {
    WaitForIdleBoard();
    Touch("_rollDiceButton");
    PlayUntil("the throw's end", [this] { return !AnswerPopup() && IsIdle() && CanRoll(); });
  }
  void Give(RewardSkuId kind, int amount) const {
    Ref<IReward> reward = std::make_shared<RewardWithAmount>(kind, amount);
    REQUIRE(Resolve<IFinanceProcessor>()->Process(reward, SkuChangeSource::DiceQuest, false));
  }
  /// Where the marker is seen to stand.
  int MarkedTile() const {
    auto& board = *Find("DiceQuestBoardView")->Get<Features::DiceQuest::DiceQuestBoardView>();
    auto marker = Engine::vec2(board.PlayerMarkerView->Owner().WorldPosition());
    auto distance = [&](auto& tile) { return length(Engine::vec2(tile->Owner().WorldPosition()) - marker); };
    return int(std::ranges::min_element(board.BoardTiles, {}, distance) - board.BoardTiles.begin());
  }

  Features::DiceQuest::DiceQuestData& Quest() const {
    return *Resolve<IRepository<Features::DiceQuest::DiceQuestData>>()->Get();
  }
  UserDiceState& Progress() const { return Quest().UserDiceState; }
  DiceQuestPlayerData& Dice() const { return *Player().DiceQuestPlayerData; }
  /// Makes the player one who has been there before.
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
