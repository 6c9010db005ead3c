#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/JoinTable.h"
#include "framework/controllers/Controller.h"
#include "playfield/requests/LevelEndEvents.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/background/PopupBackgrounds.h"

namespace Features::Playfield {
namespace Views {
class PlayfieldQuestionView;
}

enum class QuitResult {
  Quit,         ///< leave the level at once
  TriggerQuit,  ///< end the level as lost
  ContinuePlaying,
};

/// Asks whether the player is sure to leave the level. A derived class names the popup and shows what is at stake.
class QuitControllerBase : public ControllerWithResult<QuestionToExitPlayfieldEvent, QuitResult> {
 public:
  struct QuitNeeds {
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::IBackgroundCanvasViewModel> Canvas;
    Ref<Common::IPopupBackgroundViewProvider> Background;
  };
  explicit QuitControllerBase(QuitNeeds needs) : _base(std::move(needs)) {}

 protected:
  virtual std::string AreYouSurePopupName() const = 0;
  virtual Engine::Link<Engine::Node> PrefabParentTransform() const { return _base.Canvas->BackgroundCanvasTransform(); }
  /// Fills the popup; the question doesn't wait for it.
  virtual Task<> OnSetupQuitPopupView(CancellationToken) { return {}; }
  /// Once, for the first button that is pressed.
  virtual void OnAnswered(bool /*isAccepted*/) {}
  virtual void OnStartHideQuitPopupView() {}
  virtual void OnFinishHideQuitPopupView() {}

  const QuestionToExitPlayfieldEvent& Question() const { return _question; }
  Views::PlayfieldQuestionView& View() const { return *_view; }

  Task<> OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) override;
  Task<QuitResult> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void OnDispose() override;

 private:
  void TakeAnswer(bool isAccepted);
  Task<> HideAndDispose(bool isForced);

  QuitNeeds _base;
  QuestionToExitPlayfieldEvent _question;
  Ref<Views::PlayfieldQuestionView> _view;
  Ref<IDisposable> _backgroundUse;
  CompletionSource<QuitResult> _answer;
  bool _isHiding = false;
};

/// The question without anything at stake; it also stands in for those that aren't bound.
class GeneralQuitController : public QuitControllerBase {
 public:
  using QuitControllerBase::QuitControllerBase;

 protected:
  std::string AreYouSurePopupName() const override { return "AreYouSurePopup"; }
};

struct QuitQuestionRow {
  std::string_view Name;
  bool (*IsAtStake)(const QuestionToExitPlayfieldEvent& question);
};

/// The questions about what would be lost with the level. The first one whose stake the event names is asked.
struct QuitQuestions {
  using Entry = QuitControllerBase;
  static constexpr QuitQuestionRow Rows[] = {
      {"RewardsQuitController",
       [](const QuestionToExitPlayfieldEvent& question) { return !question.ResultBoneRewards().empty(); }},
      {"MissionsQuitController",
       [](const QuestionToExitPlayfieldEvent& question) { return question.InterruptedMission() != nullptr; }},
      {"WinStreakQuitController",
       [](const QuestionToExitPlayfieldEvent& question) { return question.HasWinStreakReward(); }},
  };
};

}  // namespace Features::Playfield
