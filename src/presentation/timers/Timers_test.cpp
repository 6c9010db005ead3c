/*
 * Checks the texts of the time converters and of the contest timer at their limits, and the life
 * of an animated timer from start to end. The string table is opened with a small JSON text, since
 * the converters and the timer load their words from it. Time moves only where a test steps the
 * frame loop, and ticks come only where it raises them, so the seconds in the checks can be worked
 * out by hand.
 */
#include <doctest/doctest.h>

#include "engine/localization/StringTables.h"
#include "engine/scene/Scene.h"
#include "engine/templates/GreyTree.h"
#include "engine/text/Text.h"
#include "framework/controllers/TestTree.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/timers/TimerView.h"

using namespace Common;

// Has to run before any words are loaded. The keys stand for the four terms that the converters
// and ContestTimer ask for.
static void OpenTexts() {
  Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> {
    co_return R"({"CommonTerms": {"Common/Badge/Ended": "Ended", "Common/Time/DaysShortcut": "D",
                  "Common/Time/HoursShortcut": "H", "Common/Time/MinutesShortcut": "M"}})";
  });
}

TEST_CASE("what is left is written shorter while there is much of it") {
  OpenTexts();
  auto usual = std::make_shared<DefaultTimeFormatConverter>();
  auto zeros = std::make_shared<TimeFormatConverterWithZeros>(),
       late = std::make_shared<TimeFormatConverterWithZeros>(17999);
  auto odd = std::make_shared<TimeFormatConverterWithZeros>(5400);
  auto plain = std::make_shared<TimeFormatConverterSimple>();
  for (auto& converter : std::initializer_list<Ref<ITimeFormatConverter>>{usual, zeros, late, odd, plain}) {
    RunToEnd(converter->UpdateLocales());
  }
  struct Row {
    double Seconds;
    const char *Plain, *Usual, *Zeros, *Late;
  };
  // 93784 s are 26 h 3 min 4 s, or one day and two hours. The limits are 3600 s for Usual and
  // Zeros and 17999 s for Late, so at 17999 only Late has changed to the clock. 59.9996 is written
  // as a full minute, and 0.4 is not yet the end.
  for (auto& row : std::initializer_list<Row>{
           {93784, "26:03:04", "1D 2H", "1D 02H", "1D 02H"},
           {18000, "05:00:00", "5H 0M", "05H 00M", "05H 00M"},
           {17999, "04:59:59", "4H 59M", "04H 59M", "04:59:59"},
           {3600, "01:00:00", "01:00:00", "01:00:00", "01:00:00"},
           {59.9996, "00:01:00", "00:01:00", "00:01:00", "00:01:00"},
           {0.4, "00:00:00", "00:00:00", "00:00:00", "00:00:00"},
           {0, "Ended", "Ended", "Ended", "Ended"},
       }) {
    CAPTURE(row.Seconds);
    CHECK(plain->FormatTime(row.Seconds) == row.Plain);
    CHECK(usual->FormatTime(row.Seconds) == row.Usual);
    CHECK(zeros->FormatTime(row.Seconds) == row.Zeros);
    CHECK(late->FormatTime(row.Seconds) == row.Late);
  }
  // 5460 s are above the limit of 5400, but that limit is passed on as 2 hours, so the clock form
  // still appears.
  CHECK(odd->FormatTime(5460) == "01:31:00");
  // 3599.2 rounds up to 3600, which is not less than an hour; 3598.9 rounds up to 3599, which is.
  CHECK(!TimerExtensions::IsCloseToEndHour(3599.2, 1));
  CHECK(TimerExtensions::IsCloseToEndHour(3598.9, 1));
}

TEST_CASE("a countdown counts, ends, and is seen for another second") {
  struct Left : ITimeKeeper {
    double End = FrameLoop::Main().Now() + 3;
    double GetTimeToEnd() override { return End - FrameLoop::Main().Now(); }
  };
  OpenTexts();
  Engine::Scene scene;
  auto& view = scene.Root().Add("timer").Add<AnimatedTimerView>();
  // There is no template here, so the view's linked fields are made for it, on nodes that are
  // found by the fields' names.
  Engine::GrowFields(view);
  TestTree tree;
  auto ticker = std::make_shared<ITickerProvider>();
  auto timer = tree.Children().Create([ticker] { return std::make_shared<AnimatedTimerController>(ticker); });
  RunToEnd(
      timer->Initialize({Self(&view), std::make_shared<Left>(), std::make_shared<TimeFormatConverterSimple>(), 2}));
  auto& text = *scene.Root().FindBelow("_statusTextField")->Get<Engine::Text>();
  CHECK(text.Get() == "00:00:03");
  auto running = timer->Execute();
  auto tick = [&] {
    // Ten steps make 1.001 s, so the time left after the four ticks is 1.999, 0.998, -0.003 and
    // -1.004.
    for (int i = 0; i < 10; ++i) FrameLoop::Main().Step(0.1001);
    ticker->TickElapsed();
  };
  tick();
  CHECK(text.Get() == "00:00:01");
  tick();
  tick();
  // The third tick was the first to see the end and started the wait of 0.9 s; the fourth comes
  // 1.001 s later and finds it over.
  CHECK(!running.IsDone());
  tick();
  CHECK(text.Get() == "Ended");
  CHECK(running.IsDone());
}

namespace {
struct ContestTimer : TimerView {
  Task<> LoadTimerTextsTranslation() override {
    EndedTranslation = "Over";
    return LoadUnitTranslations();
  }
  static void Describe(Fields<ContestTimer>& f) { f.Base<TimerView>(); }
};
}  // namespace

TEST_CASE("a contest's timer turns into a clock for its last five hours, and then says that it has ended") {
  OpenTexts();
  Engine::Scene scene;
  auto& timer = scene.Root().Add("timer").Add<ContestTimer>();
  RunToEnd(timer.LoadTimerTextsTranslation());
  // The border is 5 hours, or 18000 s: one second more still gives the short form. 59.9 is cut to
  // 59 s, not rounded.
  const std::pair<double, std::string> cases[] = {
      {90'061, "1D 1H"}, {18'001, "5H 0M"}, {18'000, "05:00:00"}, {59.9, "00:00:59"}, {0, "Over"}};
  for (auto& [seconds, text] : cases) CHECK(timer.FormatTime(seconds) == text);
}
