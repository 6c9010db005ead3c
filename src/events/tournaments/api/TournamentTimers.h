#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "events/tournaments/api/ITournamentService.h"
#include "framework/controllers/Controller.h"
#include "presentation/timers/TimerView.h"

namespace Features::Tournaments {

class TournamentTimerView : public Common::TimerView {
 public:
  Task<> LoadTimerTextsTranslation() override;
  static void Describe(Fields<TournamentTimerView>& f) { f.Base<TimerView>(); }
};

/// Turns red in the last hours.
class TournamentTimerViewWithBackground : public TournamentTimerView {
 public:
  void SetShortTimerFormat() {
    SetRedBackground(false);
    SetSimpleText();
  }
  void SetEndedSoonTimerFormat() {
    SetRedBackground(true);
    SetMonoSpaceText();
  }
  static void Describe(Fields<TournamentTimerViewWithBackground>& f);

 private:
  void SetRedBackground(bool isEndedSoon) const;
  Engine::Link<Engine::Node> _background, _backgroundEndedSoon;
};

/// Writes into a timer once a second, for as long as the controller isn't stopped.
template <class TView>
class TournamentTimerControllerBase : public Controller<Engine::Link<TView>> {
 public:
  TournamentTimerControllerBase(Ref<ITournamentService> service, Ref<Common::ITickerProvider> ticker)
      : TournamentService(std::move(service)), _ticker(std::move(ticker)) {}

 protected:
  static constexpr double kEndedSoonTimeBorder = 5 * 3600;
  virtual void UpdateTimer() = 0;

  Task<> OnInitialize(Engine::Link<TView> timerView, CancellationToken) override {
    TimerView = timerView;
    co_await TimerView->LoadTimerTextsTranslation();
    this->Listen(_ticker->TickElapsed, [this] {
      if (TimerView) UpdateTimer();
    });
    UpdateTimer();
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<ITournamentService> TournamentService;
  Engine::Link<TView> TimerView;

 private:
  Ref<Common::ITickerProvider> _ticker;
};

/// Counts down to the end of the run.
class TournamentTimerEndController : public TournamentTimerControllerBase<TournamentTimerViewWithBackground> {
 public:
  using TournamentTimerControllerBase::TournamentTimerControllerBase;

 protected:
  void UpdateTimer() override;
};

/// Counts down to the moment from which nobody new comes onto the board. Then the service is asked how it stands, and
/// the answer may be a run that has time left.
class TournamentTimerToJoinController : public TournamentTimerControllerBase<TournamentTimerView> {
 public:
  using TournamentTimerControllerBase::TournamentTimerControllerBase;

 protected:
  void UpdateTimer() override;

 private:
  bool _isOver = false;
};

}  // namespace Features::Tournaments
