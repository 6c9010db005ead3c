#include "tutorials/tournaments/TournamentPopupLessons.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "common/texts/UpperCaseGuid.h"
#include "events/tournaments/api/TournamentTerms.h"
#include "framework/states/StateMirrorEvent.h"

namespace Common::Tutorial {

using namespace Features::Tournaments;
using Beside = TournamentPointer::Beside;
namespace Texts = Localization::Tournament;

// ---- on the board

Task<> TournamentTutorialsControllerImplementation::OnInitialize(Engine::Link<TournamentView> popup,
                                                                 CancellationToken token) {
  _popup = popup;
  _appearanceId = NewUpperCaseGuid();
  _lessons = CancellationSource::Linked({GetCancellationToken(token)});
  Listen(popup->OkClicked, [this] { _lessons.Cancel(); });
  Listen(popup->InfoClicked, [this] { _lessons.Cancel(); });
  Listen(_use.Lesson.Service->TournamentDataUpdated,
         &TournamentTutorialsControllerImplementation::OnTournamentDataUpdated);
  return {};
}

void TournamentTutorialsControllerImplementation::OnTournamentDataUpdated() {
  if (_isRunning && !IsOnBoard()) _lessons.Cancel();
}

bool TournamentTutorialsControllerImplementation::IsOnBoard() const {
  auto data = _use.Lesson.Service->CurrentTournamentData();
  return data && data->State == TournamentDataState::Leaderboard;
}

bool TournamentTutorialsControllerImplementation::HandleEvent(const ControllerEvent& event) {
  if (auto* request = event.As<TournamentRequestDecoTutorialEvent>()) {
    ShowLessons(request->Payload).Forget();
    return true;
  }
  if (event.As<TournamentDecoTooltipClosedEvent>()) {
    _isTooltipOpen = false;
    return true;
  }
  return TournamentTutorialsController::HandleEvent(event);
}

Task<> TournamentTutorialsControllerImplementation::ShowLessons(BoardPayload board) {
  if (_isRunning || !IsOnBoard() || IsSelfCompetitorNameEmpty(*_use.Lesson.Service)) co_return;
  RaisedFlag running(_isRunning);
  auto token = _lessons.Token();
  _editing = board.View->EditNameClicked.Subscribe(this, [this] { _lessons.Cancel(); });
  bool isAfterDeco = co_await ShowDecoItem(board, token);
  token.ThrowIfCancelled();
  if (_use.Lesson.IsToCome(&TournamentProperties::IsInfoButtonLeaderboardPopupTutorial) && IsOnBoard() &&
      _use.Lesson.HasLuckyCard()) {
    co_await ShowInfoButton(isAfterDeco, token);
  }
}

/// False when there is nothing to show.
Task<bool> TournamentTutorialsControllerImplementation::ShowDecoItem(BoardPayload board, CancellationToken token) {
  static const PromptLayout kLayout{.Hole = {{.Alpha = 0.85f}}, .Hand = {{{90, -90}, 45}}};
  constexpr double kDelayOnAppearance = 1, kDelayForScrolling = 0.4;
  if (!_use.Lesson.IsToCome(&TournamentProperties::IsDecoItemTutorialRequired)) co_return false;
  auto row = board.View->GetFirstRowWithDecoItem();
  if (!row) co_return false;

  struct Scrolling {  // the board stands still for the lesson
    BoardView View;
    explicit Scrolling(BoardView view) : View(view) { View->SetScrollingActive(false); }
    ~Scrolling() {
      if (View) View->SetScrollingActive(true);
    }
  } still(board.View);
  auto text = co_await GetTranslation(Texts::Tutorial_DecoItemTutorial);
  co_await Delay(kDelayOnAppearance, token);
  if (!board.View->IsRowInScreen(*row)) {
    board.View->SnapToRow(*row);
    co_await Delay(kDelayForScrolling, token);
  }
  auto item = board.View->DecoItemAt(*row);
  if (!item) co_return false;
  _use.Lesson.Finish(&TournamentProperties::IsDecoItemTutorialRequired);
  {
    TournamentPointer prompt(*this, _use.Lesson, item->Owner(), kLayout, Beside::DoesNothing, text);
    prompt.LetTapTarget();
    co_await prompt.Run([&] { _use.BoardAnalytics->SendDecoImpressionTutorialEvent(_appearanceId); }, token);
  }
  if (!item) co_return true;
  _isTooltipOpen = true;
  BubbleEvent(StateMirrorEvent(*this, TournamentShouldShowDecoEvent({item->DecoId(), item->OwnerLink()})));
  co_await WaitUntil([this] { return !_isTooltipOpen; }, token);
  co_return true;
}

Task<> TournamentTutorialsControllerImplementation::ShowInfoButton(bool isAfterDeco, CancellationToken token) {
  static const PromptLayout kLayout{.Hole = {{.Alpha = 0.8f}}, .Hand = {{{140, -80}, 45}}};
  constexpr double kDelay = 3, kDelayAfterDeco = 0.5;
  auto text = co_await GetTranslation(Texts::Tutorial_InfoButton);
  co_await Delay(isAfterDeco ? kDelayAfterDeco : kDelay, token);
  auto& button = _popup->InfoButton();
  TournamentPointer prompt(*this, _use.Lesson, button->Owner(), kLayout, Beside::DoesNothing, text);
  prompt.LetTap(button);
  co_await prompt.Run(
      [&] {
        _use.Analytics->SendInfoButtonImpressionTutorialEvent(_appearanceId);
        _use.Lesson.Finish(&TournamentProperties::IsInfoButtonLeaderboardPopupTutorial);
      },
      token);
}

// ---- on the rules

Task<> TutorialTournamentSwitchLuckyCardRulesPopupControllerImplementation::OnRunningTutorial(CancellationToken token) {
  static const HandLayout kHand{{105, -90}, 45, 0.9f};
  static const PromptLayout kFirstLayout{.Hole = {{.Alpha = 0.8f}}, .Hand = kHand};
  static const PromptLayout kLayout{.Hand = kHand};
  constexpr auto kFlag = &TournamentProperties::IsFirstLuckyCardRulePopupTutorial;
  auto text = co_await GetTranslation(Texts::Tutorial_SwitchCardButton);
  token.ThrowIfCancelled();
  auto& button = Payload().View->LuckyCardTrigger()->ChangeLuckyCardButton();
  bool isFirst = _use.IsToCome(kFlag);
  TournamentPointer prompt(*this, _use, button->Owner(), isFirst ? kFirstLayout : kLayout,
                           isFirst ? Beside::DoesNothing : Beside::Ends, text);
  if (!isFirst) prompt.LetTap(Payload().View->OkButton());
  prompt.LetTap(button);
  co_await prompt.Run(
      [&] {
        if (isFirst) _analytics->SendLuckyCardsFtueImpressionTutorialEvent(Payload().AppearanceId);
      },
      token);
  if (!isFirst) co_return;
  _analytics->SendLuckyCardsFtueImpressionClickEvent(Payload().AppearanceId);
  _use.Finish(kFlag);
}

// ---- in the information

bool TutorialTournamentSwitchLuckyCardInfoPopupTutorialImplementation::IsEnabledTutorial() {
  return _use.HasLuckyCard() && _use.IsToCome(&TournamentProperties::IsSelectLuckyCardButtonInfoPopupTutorial) &&
         !_use.IsToCome(&TournamentProperties::IsInfoButtonLeaderboardPopupTutorial);
}

Task<bool> TutorialTournamentSwitchLuckyCardInfoPopupTutorialImplementation::OnRunningTutorial(
    CancellationToken token) {
  static const PromptLayout kLayout{.Hand = {{{105, -90}, 45, 0.9f}}};
  auto& trigger = Payload().View->LuckyCardTrigger();
  if (!trigger) co_return false;
  auto& button = trigger->ChangeLuckyCardButton();
  TournamentPointer prompt(*this, _use, button->Owner(), kLayout, Beside::Ends);
  prompt.LetTap(button);
  co_await prompt.Run([&] { _analytics->SendLuckyCardSwitchInfoPopupImpressionTutorialEvent(Payload().AppearanceId); },
                      token);
  _use.Finish(&TournamentProperties::IsSelectLuckyCardButtonInfoPopupTutorial);
  co_return true;
}

bool TutorialTournamentInfoTriggerControllerImplementation::IsEnabledTutorial() {
  auto& tournament = _use.Player->Get()->TournamentProperties;
  return _use.IsToCome(&TournamentProperties::IsTooltipInfoPopupTutorial) &&
         tournament->OpenTooltipCounter < MaxTutorialOpenCount;
}

Task<> TutorialTournamentInfoTriggerControllerImplementation::OnRunningTutorial(CancellationToken token) {
  static const PromptLayout kLayout{.Hand = {{{105, -90}, 45, 0.9f}}};
  auto& triggers = Payload().View->Triggers();
  if (triggers.empty()) co_return;
  auto& button = triggers[triggers.size() > 2 ? 1 : triggers.size() - 1]->TriggerButton();
  if (!button) co_return;
  TournamentPointer prompt(*this, _use, button->Owner(), kLayout, Beside::Ends);
  prompt.LetTap(button);
  co_await prompt.Run(
      [&] {
        _analytics->SendInfoPopupTooltipImpressionTutorialEvent(Payload().AppearanceId);
        Update(*_use.Player, [](IUnmappedPlayerDataPart& player) {
          auto& tournament = *player.TournamentProperties;
          tournament.IsTooltipInfoPopupTutorial = ++tournament.OpenTooltipCounter < MaxTutorialOpenCount;
        });
      },
      token);
}

}  // namespace Common::Tutorial
