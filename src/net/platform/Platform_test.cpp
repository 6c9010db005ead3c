/*
 * Checks the time service, the texts for the services, the library container and the tagged log.
 * Time stands still unless a test moves it: the wall clock is set by hand and the uptime is a
 * plain number. Moving both by the same amount plays real time passing, while moving the clock
 * alone plays a user who sets it.
 */
#include <doctest/doctest.h>

#include "base/WallClock.h"
#include "common/player/repositories/HeldRecord.h"
#include "common/time/RealTime.h"
#include "engine/device/Device.h"
#include "net/platform/ClientTexts.h"
#include "net/platform/SdkContainer.h"
#include "net/platform/TaggedLog.h"
#include "net/platform/TimeServiceEventsSender.h"

using namespace Common;
using namespace std::chrono_literals;

namespace {
constexpr auto kNoon = IWallClock::Moment(1'772'452'800s);  // 2 March 2026

struct BootedDevice : DeviceInfo {
  std::int64_t Uptime = 1'000'000;
  std::int64_t GetSystemUptime() const override { return Uptime; }
};

// Record and Device outlive the services made by Start, so a second Start plays the next launch of
// the game on the same device with the same stored data.
struct Times {
  HandSetClock Clock{kNoon};
  Ref<HeldRecord<UnsyncedData>> Record = std::make_shared<HeldRecord<UnsyncedData>>();
  Ref<BootedDevice> Device = std::make_shared<BootedDevice>();
  Ref<TimeService> Start() {
    auto time = std::make_shared<TimeService>(Record, Device);
    time->ValidateBootTime();
    return time;
  }
  // The clock doesn't move between the two readings, so the difference can be compared exactly.
  static double OffsetOf(const TimeService& time) { return time.GetCurrentTime() - RealTime::GetCurrentUtcTime(); }
};
}  // namespace

TEST_CASE("the server's offset counts from three minutes, and changes by more than one") {
  Times times;
  auto time = times.Start();
  // The order matters, as each answer meets the offset left by the one before. 179 seconds are too
  // few to count, 300 are taken, 340 are only 40 away from 300 and change nothing, 361 are 61 away
  // and replace it.
  for (auto [date, offset] :
       {std::pair{"12:02:59", 0}, {"12:05:00", 300}, {"12:05:40", 300}, {"12:06:01", 361}, {"11:56:40", -200}}) {
    time->SynchronizeWithZebResponseTime("path", "Mon, 02 Mar 2026 " + std::string(date) + " GMT");
    CHECK(Times::OffsetOf(*time) == offset);
  }
  // The fraction is dropped, and days appear only where there are some: 90061 is 86400 + 3600 + 60
  // + 1.
  CHECK(TimeServiceEventsSender::OffsetToHumanString(90061.7) == "01d 01h 01m 01s");
  CHECK(TimeServiceEventsSender::OffsetToHumanString(-185) == "-00h 03m 05s");
  CHECK(TimeServiceEventsSender::OffsetToHumanString(-0.9) == "0ms");
}

TEST_CASE("the stored offset holds at the next start, unless the device's clock was set in between") {
  Times times;
  times.Start()->SynchronizeWithZebResponseTime("path", "Mon, 02 Mar 2026 13:00:00 GMT");
  times.Clock.Advance(10min);
  // 600,000 milliseconds are the same ten minutes as the clock's, so the boot time worked out from
  // both stays put and the offset of an hour is kept.
  times.Device->Uptime += 600'000;
  CHECK(Times::OffsetOf(*times.Start()) == 3600);
  // Now the uptime stays behind, the boot time seems to move by two hours, and the stored offset
  // no longer counts.
  times.Clock.Advance(2h);
  CHECK(!times.Start()->IsTimeSynchronizedWithServer());
}

TEST_CASE("the game's time doesn't follow a device's clock that is set, not even for a frame") {
  Times times;
  auto time = times.Start();
  double before = time->GetCurrentTime();
  // The uptime doesn't change, so for the game no time has passed, however far the clock jumps.
  for (auto step : {72h, -100h}) {
    times.Clock.Advance(step);
    CHECK(time->GetCurrentTime() == before);
  }
}

TEST_CASE("a clock that was set just before an answer isn't corrected twice") {
  Times times;
  auto time = times.Start();
  double before = time->GetCurrentTime();
  times.Clock.Advance(5h);
  // The device says 17:00 and the server 12:00. Both the answer and the boot time check could take
  // the five hours off, but together they must do it once.
  time->SynchronizeWithZebResponseTime("path", "Mon, 02 Mar 2026 12:00:00 GMT");
  time->UpdateActualBootTime(times.Device->Uptime);
  CHECK(time->GetCurrentTime() == before);
}

TEST_CASE("hashes, times and model names have the form that the services know") {
  // The empty text leaves both start values as they are, "a" changes the first only, and "abc"
  // changes both.
  CHECK(GetPersistentHash("") == 757602046);
  CHECK(GetPersistentHash("a") == -842352707);
  CHECK(GetPersistentHash("abc") == -320589142);
  HandSetClock clock(kNoon, -210min);
  CHECK(GetTimeZone() == "UTC-03:30");
  CHECK(GetLocalTimeWithOffset() == "2026-03-02T08:30:00-03:30");
  // The device's facts are shared by the whole program, so they are put back at the end.
  auto former = std::exchange(Engine::Device().Facts, {.Model = "Maker P7", .Manufacturer = "maker"});
  CHECK(DeviceInfo().GetDeviceModelName() == "P7");
  Engine::Device().Facts = former;
}

TEST_CASE("a library's container decorates the last registration, once for a singleton") {
  using ROvizar::Lifetime;
  for (auto [lifetime, made] : {std::pair{Lifetime::Singleton, 1}, {Lifetime::Transient, 2}}) {
    int count = 0;
    ROvizar::ContainerBuilder builder;
    // Replaced by the registration of the same type below. The decorators come before that one and
    // still apply to it, as they are put on only in Build.
    builder.Register(std::make_shared<std::string>("replaced"));
    for (auto* name : {"A", "B"}) {
      builder.RegisterDecorator<std::string>(
          [name](auto&, auto inner) { return std::make_shared<std::string>(name + *inner); });
    }
    auto make = [&](auto&) {
      ++count;
      return std::make_shared<std::string>("T");
    };
    builder.Register<std::string>(make, lifetime);
    // A wraps "T" first and B wraps the result, hence "BAT". This is the first Resolve and the one
    // after Build the second, so a transient is made twice and a singleton once.
    builder.RegisterBuildCallback([](auto& container) { CHECK(*container.template Resolve<std::string>() == "BAT"); });
    auto container = builder.Build();
    container->Resolve<std::string>();
    CHECK(count == made);
    CHECK_THROWS_AS(container->Resolve<int>(), InvalidOperation);
  }
}

TEST_CASE("a tagged entry passes its filters and reaches every target that takes its level") {
  std::vector<std::string> lines;
  auto config = std::make_shared<ZIzo::LogConfig>();
  config->Levels.set(size_t(LogLevel::Information)).set(size_t(LogLevel::Error));
  config->TagFilters["quiet"] = {.Min = LogLevel::Error};
  config->Format = [](auto& entry) { return std::string(ZIzo::LabelOf(entry.Level)).append(entry.Tag); };
  // The first target fails at every entry, and the second must still get them all.
  config->Targets = {{{}, [](auto&) { throw Error("full"); }}, {{}, [&](auto& line) { lines.push_back(line); }}};
  // The third logger's category has all bits set, some of them outside the mask, so none of its
  // entries arrive.
  for (auto logger : {ZIzo::Logger("net", config), ZIzo::Logger("quiet", config), ZIzo::Logger("net", config, -1)}) {
    for (auto level : {LogLevel::Information, LogLevel::Warning, LogLevel::Error}) logger.Log(level, "text");
  }
  CHECK(lines == std::vector<std::string>{"INFO net", "ERRORnet", "ERRORquiet"});
}
