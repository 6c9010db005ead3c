#pragma once
#include "playfield/hooks/tournaments/LuckyCardSystems.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"
#include "presentation/windows/OpensViews.h"

// The tournament's lessons in a level. Each comes once, and counts as seen after the player's tap.

namespace Common::Tutorial {

/// What both lessons ask and show.
struct TournamentLevelLessonNeeds {
  Ref<IRepository<IUnmappedPlayerDataPart>> Player;
  Ref<Features::Playfield::Data::TournamentLevelData> Level;
  Ref<Features::Playfield::Tournament::TournamentLevelFacade> Tournament;
  Ref<Features::Tournaments::ITournamentInLevelAnalytics> Analytics;
  Factory<TutorialTextWithImageAction> TextWithImage;

  bool IsDue(bool TournamentProperties::* flag, TournamentTriggerType trigger) const;
  void Finish(bool TournamentProperties::* flag) const;
};

/// Points at the first lucky card that can be played.
class TutorialTournamentInLevelLuckyCardController : public PlayfieldTutorialStep {
 public:
  TutorialTournamentInLevelLuckyCardController(TournamentLevelLessonNeeds needs, Ref<IAssetProvider> assets)
      : _use(std::move(needs)), _assets(std::move(assets)) {}

 private:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

  TournamentLevelLessonNeeds _use;
  Ref<IAssetProvider> _assets;
};

/// After a win, points at the cards that are left in the stack. A step of the level's end.
class TutorialTournamentInLevelRemainingStackCardController : public TutorialStepState<int>, public OpensViews {
 public:
  struct Needs {
    TournamentLevelLessonNeeds Lesson;
    Ref<Features::Tournaments::ITournamentService> Service;
    TutorialActionNeeds Actions;
    Ref<TutorialCanvas> Overlay;
    Ref<Features::Playfield::Views::PlayfieldCanvas> Canvas;
  };
  explicit TutorialTournamentInLevelRemainingStackCardController(Needs needs) : _use(std::move(needs)) {}
  static int PayloadFor(const Features::Playfield::FinishPlayfieldEvent& finish) { return finish.CountRemainingCard; }

 private:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
  Task<> Show(CancellationToken token);

  Needs _use;
};

}  // namespace Common::Tutorial
