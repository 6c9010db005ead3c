#pragma once

#include "common/finance/FinanceProcessor.h"
#include "events/pass/popup/MissionsPopupStateImplementation.h"
#include "events/pass/views/MissionsDialogViews.h"
#include "tests/ShopPlayer.h"

using namespace Features::Missions;

/// The whole game on its map, with a farmer pass that has just begun.
struct PassPlayer : ShopPlayer {
  enum class Sides { Free, Both };
  using Source = MissionsPopupRequestSource;
  using Flags = decltype(LocalServices::Options::Flags);

  explicit PassPlayer(Sides sides, const std::filesystem::path& folder = {}, Flags flags = {})
      : ShopPlayer(folder, Options(std::move(flags))) {
    PlayUntil("the pass", [this] { return Resolve<IFarmerPassFacade>()->IsReadyToUse() && Sees("MissionsBadge"); });
    if (sides == Sides::Free) return;
    // Only a pass that begins after the first lesson has a premium side.
    Player().TutorialFlags->TutorialFarmerPassPopupShown = true;
    Resolve<IRepository<FarmerPassData>>()->Update(std::make_shared<FarmerPassData>());
    Resolve<IFarmerPassConfigHandler>()->SetConfigurationUpdateRestrictionTo(false);
    REQUIRE(Trail().IsPremiumValid());
  }
  static LocalServices::Options Options(Flags flags = {}) {
    flags.emplace("FarmerPass", true);
    return {.Level = 12, .Flags = std::move(flags)};
  }

  IMilestonesDataProvider& Trail() const { return *Resolve<IMilestonesDataProvider>(); }
  FarmerPassData& Pass() const { return *Resolve<IRepository<FarmerPassData>>()->Get(); }
  MissionList Missions() const { return Resolve<IMissionsDataProvider>()->GetActiveMissions(); }
  MissionsPopupView& Popup() const { return Resolve<MissionsPopupViewModel>()->View(); }
  Engine::Node& Milestone(int index) const { return Popup().RewardsTab().GetMilestoneViewByIndex(index)->Owner(); }
  void SkipMilestoneLesson() const { Player().TutorialFlags->TutorialFarmerPassFirstPremiumUnlocked = true; }

  void Give(RewardSkuId kind, int amount) const {
    Resolve<IFinanceProcessor>()->Process(std::make_shared<RewardWithAmount>(kind, amount), SkuChangeSource::InLevel);
  }
  void Advance(const Mission& mission, std::int64_t amount) const {
    Resolve<IMissionsDataUpdater>()->TryToApplyMissionsProgress(mission->MissionType, kEmptyGuid, int(amount));
  }
  void CompleteMissions() const {
    for (auto& mission : Missions()) Advance(mission, mission->MissionAmount);
  }

  /// If pictures are wanted: drawing takes longer than playing.
  void DrawPictures(const std::string& name) {
    if (PictureTest::WantedPictures()) WritePictures(name);
  }

  template <class TState>
  static bool IsIn() {
    auto state = FindRunning<TState>(*RootController::Instance());
    return state && state->CurrentState() == ControllerState::Running;
  }
  static bool Rests() { return IsIn<MissionsPopupListState>() || IsIn<MissionsPopupMilestonesListState>(); }

  void ArriveFromLevel() {
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(0));
    payload->GoToMapType = GoToMapFlowType::GoToMap;
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    PlayUntil("the map's end", [&] { return !IsOnMap(); });
  }

  void Open(Source source = Source::LobbyBadgeClick) {
    Resolve<MissionsShowPopupObserver>()->RequestMissionsPopup(source);
    WaitFor("MissionsPopup");
  }
  /// Taps it with a finger.
  void TouchPart(std::string_view name) { Touch(*FindActive(Popup().Owner(), name)); }
  void ShowTrail() {
    TouchPart("RewardsTabButton");
    PlayUntil("the trail", &IsIn<MissionsPopupMilestonesListState>);
  }
  void Close() {
    TouchPart("_closeButton");
    WaitForMap();
  }

  /// Answers prompts and presses the button of each dialog twice, until the popup rests. Returns the dialogs' names.
  std::string CollectAll(const std::string& pictures = "") {
    std::string seen;
    int count = 0;
    auto draw = [&] {
      if (!pictures.empty()) DrawPictures(pictures + "_" + std::to_string(++count));
    };
    PlayUntil(
        "the popup's rest",
        [&] {
          auto* button = FindActive(Screen.Scene.Root(), "_takeRewardButton");
          if (button && button->Get<Engine::Button>()->CanBeUsed()) {
            seen += button->GetAbove<MissionsDialogView>()->Owner().Name() + " ";
            draw();
            Touch(*button);
            Touch(*button);
          } else if (Sees("TutorialCloneButton") || Sees("TutorialScreenButton")) {
            Play(2);
            draw();
            seen += "prompt ";
            auto* area = FindActive(Screen.Scene.Root(), "TutorialCloneButton");
            Input.Tap(area ? Engine::vec2(area->WorldPosition()) : Engine::vec2(5));
            Play(0.7);
          }
          return Rests() && (Play(0.1), Rests());
        },
        120);
    return seen;
  }

  /// Up to the store's question.
  void ChooseTicket() {
    TouchPart(Popup().RewardsTab().IsTabActive() ? "_getGoldenTicketButtons_1" : "_getGoldenTicketButtons_0");
    WaitFor("DynamicPurchasePopup");
    Play(1.5);
    TouchPart("_purchaseButton");
    WaitFor("Alert");
  }
};
