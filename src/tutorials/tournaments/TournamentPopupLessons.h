#pragma once
#include "events/tournaments/api/TournamentAnalytics.h"
#include "events/tournaments/api/TournamentLessons.h"
#include "tutorials/tournaments/TournamentPointer.h"

namespace Common::Tutorial {

/// Lives beside the tournament's open popup. On the board it explains the first decoration that can be won, then the
/// button with the rules. Whatever the player does in the popup meanwhile ends that until it is opened again.
class TournamentTutorialsControllerImplementation : public Features::Tournaments::TournamentTutorialsController {
 public:
  struct Needs {
    TournamentMapLessonNeeds Lesson;
    Ref<Features::Tournaments::ITournamentAnalytics> Analytics;
    Ref<Features::Tournaments::ITournamentLeaderboardPopupAnalytics> BoardAnalytics;
  };
  explicit TournamentTutorialsControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  using BoardPayload =
      Features::Tournaments::TournamentTutorialPayload<Features::Tournaments::TournamentLeaderboardView>;
  using BoardView = Engine::Link<Features::Tournaments::TournamentLeaderboardView>;

  Task<> OnInitialize(Engine::Link<Features::Tournaments::TournamentView> popup, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  bool HandleEvent(const ControllerEvent& event) override;
  void OnTournamentDataUpdated();

  bool IsOnBoard() const;
  Task<> ShowLessons(BoardPayload board);
  Task<bool> ShowDecoItem(BoardPayload board, CancellationToken token);
  Task<> ShowInfoButton(bool isAfterDeco, CancellationToken token);

  Needs _use;
  Engine::Link<Features::Tournaments::TournamentView> _popup;
  std::string _appearanceId;
  CancellationSource _lessons;
  Subscription _editing;
  bool _isRunning = false, _isTooltipOpen = false;
};

/// Teaches at the button that changes the lucky card, on the rules of a new tournament. The first time it has to be
/// tapped.
class TutorialTournamentSwitchLuckyCardRulesPopupControllerImplementation
    : public Features::Tournaments::TutorialTournamentSwitchLuckyCardRulesPopupController {
 public:
  TutorialTournamentSwitchLuckyCardRulesPopupControllerImplementation(
      TournamentMapLessonNeeds needs, Ref<Features::Tournaments::ITournamentRulePopupAnalytics> analytics)
      : _use(std::move(needs)), _analytics(std::move(analytics)) {}

 private:
  bool IsEnabledTutorial() override { return _use.Switch->IsOn; }
  Task<> OnRunningTutorial(CancellationToken token) override;

  TournamentMapLessonNeeds _use;
  Ref<Features::Tournaments::ITournamentRulePopupAnalytics> _analytics;
};

/// Teaches at the same button in the information, once.
class TutorialTournamentSwitchLuckyCardInfoPopupTutorialImplementation
    : public Features::Tournaments::TutorialTournamentSwitchLuckyCardInfoPopupTutorial {
 public:
  TutorialTournamentSwitchLuckyCardInfoPopupTutorialImplementation(
      TournamentMapLessonNeeds needs, Ref<Features::Tournaments::ITournamentInfoPopupAnalytics> analytics)
      : _use(std::move(needs)), _analytics(std::move(analytics)) {}

 private:
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  TournamentMapLessonNeeds _use;
  Ref<Features::Tournaments::ITournamentInfoPopupAnalytics> _analytics;
};

/// Points at one of the ways to earn points, which tells more when it is tapped. The lesson comes twice.
class TutorialTournamentInfoTriggerControllerImplementation
    : public Features::Tournaments::TutorialTournamentInfoTriggerController {
 public:
  TutorialTournamentInfoTriggerControllerImplementation(
      TournamentMapLessonNeeds needs, Ref<Features::Tournaments::ITournamentInfoPopupAnalytics> analytics)
      : _use(std::move(needs)), _analytics(std::move(analytics)) {}

 private:
  static constexpr std::uint32_t MaxTutorialOpenCount = 2;
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

  TournamentMapLessonNeeds _use;
  Ref<Features::Tournaments::ITournamentInfoPopupAnalytics> _analytics;
};

}  // namespace Common::Tutorial
