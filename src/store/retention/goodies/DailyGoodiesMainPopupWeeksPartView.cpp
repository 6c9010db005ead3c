/*
 * Builds the strip of weekly crates and animates it, from the scroll to a week up to the opening
 * of today's crate. InitCrates must run first, because it fills the crate list and the day and
 * week numbers that the crate animations index with. Today's crate exists twice, on the board and
 * in front; SwitchToCrateWithAnimation copies its look to the front one and swaps which is
 * visible. Opening repeats that swap, so it works without a finished flight.
 */
#include "store/retention/goodies/DailyGoodiesMainPopupWeeksPartView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/localization/Localization.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "store/retention/RetentionTerms.h"
#include "store/retention/goodies/DailyGoodiesConfigs.h"

namespace Features::DailyGoodies {

using Engine::Along;
using Engine::Ease;
using WeeksPart = DailyGoodiesMainPopupWeeksPartView;

void WeeksPart::Describe(Fields<WeeksPart>& f) {
  f("_contentParentTransform", &WeeksPart::_contentParentTransform);
  f("_zavParent", &WeeksPart::_zavParent);
  f("_animator", &WeeksPart::_animator);
  f("_crateWithAnimation", &WeeksPart::_crateWithAnimation);
  f("_frontBox", &WeeksPart::_frontBox);
  f("_frontLid", &WeeksPart::_frontLid);
  f("_frontText", &WeeksPart::_frontText);
  f("_missedDaysAudio", &WeeksPart::_missedDaysAudio);
  f("_crateInFrontAudio", &WeeksPart::_crateInFrontAudio);
  f("_weekDistance", &WeeksPart::_weekDistance);
  f("_cratesColorWhenInBack", &WeeksPart::_cratesColorWhenInBack);
}

Task<> WeeksPart::InitCrates(DailyGoodiesDescriptionData board, Common::ViewTemplate<Engine::Node> week) {
  constexpr int kWeeks = DailyGoodiesController::WeeksOfRewards;
  _currentDay = board.CurrentRewardDay;
  _currentWeek = board.CurrentRewardWeek;
  // Keeps the roll-back within the board: if DaysTotal were 28, day 27 with 5 missed days would
  // give min(5, 2) = 2.
  _missedDays = std::min(board.MissedDays, DailyGoodiesConfigData::DaysTotal - _currentDay + 1);
  for (int number = 1; number <= kWeeks; ++number) {
    auto& made = week.MakeUnder(*_contentParentTransform);
    made.SetAnchoredPosition({PositionOfWeek(number), 0});
    _weekTransforms.emplace_back(made);
    // Crates are gathered week by week, and index day - 1 must find the crate of a day, here and
    // in CurrentCrate.
    for (auto* crate : made.AllBelow<DailyGoodiesCrateView>()) _crateViews.emplace_back(*crate);
  }
  _contentParentTransform->SetAnchoredPosition({-PositionOfWeek(kWeeks), 0});

  for (int index = 0; index < int(_crateViews.size()); ++index) {
    auto text = co_await Common::GetTranslation(Common::Localization::DailyGoodies::Day, {std::int64_t(index + 1)});
    auto collected = board.CollectedRewards.find(index);
    _crateViews[size_t(index)]->Init(text, collected == board.CollectedRewards.end() ? nullptr : &collected->second);
  }
}

Task<> WeeksPart::GetMoveContentToWeekAnimation(float time, int weekNumber, CancellationToken token) {
  return Engine::MoveAnchoredTo(*_contentParentTransform, Along::X, -PositionOfWeek(weekNumber), time)
      .By(Ease::InOutQuart)
      .Await(token);
}

Task<> WeeksPart::PlayMissedDaysAnimation(CancellationToken token) {
  constexpr float kMissedDaysDelayTime = 0.03f;
  std::vector<Task<>> rollBacks;
  for (int count = 0; count < _missedDays; ++count) {
    float delay = float(count) * kMissedDaysDelayTime;
    // Goes from the highest day down to the current one: day 5 with 3 missed days takes indices 6,
    // 5 and 4, after 0, 0.03 and 0.06 seconds.
    rollBacks.push_back(_crateViews[size_t(_currentDay + _missedDays - 2 - count)]->PlayRollBack(delay, token));
    PlayAudioAfter(_missedDaysAudio, delay, token).Forget();
  }
  return WhenAll(std::move(rollBacks));
}

Task<> WeeksPart::PlayNewGiftAnimation(CancellationToken token) {
  constexpr float kTimeOnTheBoard = 0.8f, kRise = 320, kStep1Time = 0.24f, kStep2Time = 0.2f;
  CurrentCrate().MarkAsToday();
  co_await Delay(kTimeOnTheBoard, token);

  MoveWeeksToTheBack();
  Engine::Link<Engine::Node> crate = _crateWithAnimation->Owner();
  // Read before the crate is moved, since its place and scale in the template are the goal of the
  // flight.
  auto front = crate->Position(), frontScale = crate->Scale();
  crate->SetWorldPosition(CurrentCrate().CratePart->WorldPosition());
  // Turns a world scale into a local one: local 1, world 2 and a wanted 0.5 give 1 * 0.5 / 2 =
  // 0.25.
  crate->SetScale(frontScale * CurrentCrate().CratePart->WorldScale() / crate->WorldScale());
  auto start = crate->Position();
  SwitchToCrateWithAnimation();
  _crateInFrontAudio->Play();
  // A tap in the middle of the flight must find the crate at its place.
  constexpr auto kLandAtOnce = Engine::OnCancel::CompleteAndEnd;
  Engine::ScaleTo(*crate, frontScale, kStep1Time + kStep2Time).Await(token, kLandAtOnce).Forget();
  // From x 400, y -100 the first leg leads to 200, 220 and the second to the final place; the
  // scaling spans both, 0.44 seconds.
  co_await Engine::Sequence()
      .Append(Engine::MoveTo(*crate, {start.x / 2, start.y + kRise, 0}, kStep1Time).By(Ease::InSine))
      .Append(Engine::MoveTo(*crate, front, kStep2Time))
      .Await(token, kLandAtOnce);
  // A cancelled flight ends here, with the crate in front but without the landing.
  token.ThrowIfCancelled();
  _crateWithAnimation->SetTrigger("gift_landing");
  _zavParent->SetActive(true);
}

void WeeksPart::MoveWeeksToTheBack() const {
  constexpr float kScale = 0.8f, kSeconds = 0.8f;
  for (int number = 1; auto& week : _weekTransforms) {
    // Each week loses a fifth of its width, so the others close in on the current one and the gaps
    // stay: with width 1000 and week 2 current, week 1 shifts by 200 and week 4 by -400.
    float drawnIn = float(_currentWeek - number) * week->Size().x * (1 - kScale);
    Engine::ScaleTo(*week, kScale, kSeconds).By(Ease::InOutSine);
    Engine::MoveAnchoredTo(*week, Along::X, PositionOfWeek(number++) + drawnIn, kSeconds).By(Ease::InOutSine);
  }
  for (auto& crate : _crateViews) {
    if (crate.Get() != &CurrentCrate()) crate->Dim(_cratesColorWhenInBack, kSeconds);
  }
}

void WeeksPart::SwitchToCrateWithAnimation() {
  auto& today = CurrentCrate();
  _frontBox->SetPicture(today.Box->Picture());
  _frontLid->SetPicture(today.Lid->Picture());
  _frontText->Set(CurrentDayText());
  today.CratePart->SetActive(false);
  _crateWithAnimation->Owner().SetActive(true);
}

Task<> WeeksPart::PlayOpenCrateAnimation(CancellationToken token) {
  SwitchToCrateWithAnimation();
  // Set here too, since a cancelled PlayNewGiftAnimation does not get that far.
  _zavParent->SetActive(true);
  // Not awaited: the returned task follows the opening of the crate alone.
  Common::TriggerAsync(_animator, "weeks_hide", token).Forget();
  return Common::PlayAsync(_crateWithAnimation, "gift_opening", token);
}

Task<> WeeksPart::PlayAudioAfter(Engine::Link<Common::Audio> audio, float delay, CancellationToken token) {
  co_await Delay(delay, token);
  audio->Play();
}

}  // namespace Features::DailyGoodies
