#pragma once
#include "common/finance/FinanceProcessor.h"
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/season/api/IFarmService.h"
#include "tests/SurePlayer.h"

/// The whole game with a running season, standing on the map. It plays the farm by real touches.
struct FarmPlayer : SurePlayer {
  using FarmLesson = Features::Farm::FarmLesson;
  using FarmStatus = Features::Farm::FarmStatus;

  explicit FarmPlayer(const std::filesystem::path& folder = {}, LocalServices::Options options = {.Level = 12})
      : SurePlayer(folder, WithFarm(std::move(options))) {}

  void WaitForBadge() {
    WaitForMap();
    PlayUntil("the farm's badge", [this] { return Status() == FarmStatus::Active && Shows("FarmLobbyBadge"); });
    Play(1);
  }
  void EnterFarm() {
    WaitForBadge();
    Touch("FarmLobbyBadge/_badgeButton");
    PlayUntil("the farm", [this] { return Shows("FarmCanvas") && !Shows("CloudsPreloader"); });
  }
  bool IsOnIdleFarm() const {
    auto idle = FindRunning<Features::Farm::FarmIdleState>(*RootController::Instance());
    return idle && idle->CurrentState() == ControllerState::Running;
  }
  bool IsInLesson() const {
    using namespace Common::Tutorial;
    return ShownByLesson<TutorialTextView>(*this) || ShownByLesson<TutorialHandView>(*this);
  }
  void WaitForIdleFarm() {
    PlayUntil("the idle farm", [this] { return IsOnIdleFarm(); });
    Play(1.4);
  }
  void SkipFarmLessons() const {
    for (auto& [lesson, name] : NamesOf<FarmLesson>())
      Resolve<Features::Farm::FarmLessonFlags>()->Finish(FarmLesson(lesson));
  }
  /// Gives gems as won levels do.
  void WinGems(int amount) {
    Ref<IReward> gems = std::make_shared<RewardWithAmount>(RewardSkuId::Gems, amount);
    Resolve<IFinanceProcessor>()->Process(gems, SkuChangeSource::InLevel, true);
    Play(1);
  }

  FarmStatus Status() const { return Resolve<Features::Farm::IFarmService>()->FarmStatus(); }
  Features::Farm::SeasonProgress& Season() const { return *Resolve<Features::Farm::SeasonProgressRepository>()->Get(); }

  void WaitForButton(std::string_view label) {
    PlayUntil(std::string(label).c_str(), [&] { return FindButton(label); });
    Play(0.8);
  }
  /// Twice, as an impatient player does.
  void TouchButton(std::string_view label) {
    WaitForButton(label);
    Engine::Link button = FindButton(label);
    REQUIRE_MESSAGE(button, "The button has gone: ", std::string(label));
    Touch(button->Owner());
    if (button && button->Owner().IsActiveInTree()) Touch(button->Owner());
  }
  void TouchIndicator() {
    WaitForIdleFarm();
    Touch("_top/Pop/_button");
  }
  /// Builds until the chapter's reward comes, and keeps the first skins.
  void BuildChapter() {
    PlayUntil("the chapter's end", [this] {
      if (IsOnIdleFarm()) TouchIndicator();
      if (FindButton("Keep")) {
        TouchButton("Keep");
        Play(1);
      }
      return Shows("ChapterRewardPopup");
    });
  }

 private:
  static LocalServices::Options WithFarm(LocalServices::Options options) {
    options.Flags["MyFarm"] = true;
    return options;
  }
};
