#pragma once
#include "base/FrameLoop.h"
#include "farm/glade/api/GladeFeature.h"
#include "farm/glade/rules/GladePrizes.h"
#include "farm/glade/scene/GladePyramidController.h"

// Tools for developers. The game includes and binds neither, so they are not in its program.

namespace Features::GoldenGlade {

/// Three quick taps on a slot win its level and all before it, without their prizes. Run it while the glade is shown.
class SkipChallengeLevelCheatController : public Controller<Ref<GladePyramidController>> {
 public:
  static constexpr int MaxClicksToSkipChallengeLevel = 3, MaxDelayBetweenClicksInSec = 1,
                       DefaultStartCountForComplete = 3;

  SkipChallengeLevelCheatController(GladeProgressNeeds progress, Ref<GladePyramidsGroupView> group)
      : _progress(std::move(progress)), _group(std::move(group)) {}

 private:
  Task<> OnInitialize(Ref<GladePyramidController> pyramids, CancellationToken) override {
    _pyramids = std::move(pyramids);
    Listen(_group->OnChallengeClicked, &SkipChallengeLevelCheatController::OnChallengeClicked);
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  void OnChallengeClicked(const Common::CropGladeIndex& level) {
    auto second = std::int64_t(FrameLoop::Main().Now(Clock::Unscaled));
    if (!(level == _lastClicked) || second - _lastSecond > MaxDelayBetweenClicksInSec) _clicks = 0;
    _lastClicked = level;
    _lastSecond = second;
    if (++_clicks == MaxClicksToSkipChallengeLevel) Win(level);
    if (_clicks > MaxClicksToSkipChallengeLevel) _clicks = 0;
  }

  void Win(const Common::CropGladeIndex& last) {
    Update(*_progress.Crops, [&](Common::ICropDataPart& crops) {
      auto crop = TryGetPlayerCropProperty(crops, last);
      if (!crop) return;
      int topRow = GetRowIndexForGladeIndex(last);
      for (int row = 0; row <= topRow; ++row) SetGladeRowEnabled(*crop, last.CropIndex, row);
      for (auto& level : crop->GladesPlayed | std::views::take(last.Index + 1)) {
        level->NumWon = 1;
        level->NumStars = DefaultStartCountForComplete;
      }
      SetGladeRowAwarded(crops, last.CropIndex, topRow);
    });
    _pyramids->UpdatePyramidView(0).Forget();
  }

  GladeProgressNeeds _progress;
  Ref<GladePyramidsGroupView> _group;
  Ref<GladePyramidController> _pyramids;
  Common::CropGladeIndex _lastClicked{-1, -1};
  std::int64_t _lastSecond = 0;
  int _clicks = 0;
};

/// Joined to GladeHub, it lets the observer's request open the glade anew from within.
class ReloadGladeByCheatProvider : public Hub::HubPart {
 public:
  ReloadGladeByCheatProvider(Ref<GladeEventStateObserver> observer, Factory<Common::RootGladeState> glade)
      : _observer(std::move(observer)), _glade(std::move(glade)) {}

  void OnInitialize() override {
    Listen(_observer->LoadGladeStateOperationCalled, [this](const Common::RootGladeStatePayload& payload) {
      Complete(StateMachineTools::Exit(_glade).WithPayload(payload));
    });
  }

 private:
  Ref<GladeEventStateObserver> _observer;
  Factory<Common::RootGladeState> _glade;
};

}  // namespace Features::GoldenGlade
