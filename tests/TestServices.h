#pragma once
#include <random>

#include "ServicesPlugin.h"
#include "app/ServicesLaunch.h"
#include "base/FrameLoop.h"
#include "engine/content/Catalogue.h"
#include "engine/device/Device.h"
#include "localservices/Services.h"

/// The local services inside the test, with the world around them: the date and the device's uptime move with the frame
/// loop, and go on where the last test in the same folder has left them. An answer comes one to three frames after its
/// request. A complaint of the services fails the test.
///
///   game.Services.Faults.push_back({"brm-level-costs", LocalServices::Fault::Kind::NoAnswer, 2});
///   CHECK(game.Services.Noted().EventsOf("level_start").size() == 1);
class TestServices : public LocalServices::Services {
 public:
  TestServices(const std::filesystem::path& data, const LocalServices::Options& options)
      : Services({.Content = Engine::FindInstalledContent().parent_path() / "services",
                  .Store = options.Services.empty() ? data / "services" : std::filesystem::path(options.Services),
                  .Options = options,
                  .IsTest = true,
                  .StoreKeyFile = data / "files" / "store" / "public.key"}),
        IsReachable(!options.Faults.contains("offline")),
        Clock(kFirstStart + PassedIn(data)),
        _level(options.Level),
        _link(options.Link),
        _passed(PassedIn(data)) {
    if (!IsReachable) Faults.clear();  // so that the network can come back
    auto& device = Engine::Device();
    _formerReachability = std::exchange(device.FindReachability, [this] {
      return IsReachable ? Engine::Reachability::LocalNetwork : Engine::Reachability::None;
    });
    _formerUptime = std::exchange(device.Uptime, [this] { return duration_cast<std::chrono::milliseconds>(_passed); });
    _frames = FrameLoop::Main().Attach(FramePoint::Start, [this] { OnFrame(); });
  }
  ~TestServices() {
    Engine::Device().FindReachability = _formerReachability;
    Engine::Device().Uptime = _formerUptime;
    for (auto& complaint : Noted().Complaints) FAIL_CHECK("the services complain: ", complaint);
  }

  /// What the game's runner is started with.
  Common::ServicesLaunch Launch() {
    auto plugin = std::make_shared<ServicesPlugin>(*this, [this] { return Now(); }, IsReachable, Random);
    return {"https://127.0.0.1:1/", {.Plugin = plugin}, _level, false, _link};
  }
  /// The time passes without frames, for the device and the services alike.
  void Skip(double days) { FrameLoop::Main().Sleep(days * 86'400); }
  /// The true time, which the services are told.
  LocalServices::Time Now() const {
    return duration_cast<std::chrono::milliseconds>((kFirstStart + _passed).time_since_epoch()).count();
  }

  bool IsReachable;    ///< false: the device has no network
  HandSetClock Clock;  ///< the device's: setting it moves neither the uptime nor the services' time
  std::minstd_rand Random;

 private:
  using Duration = IWallClock::Moment::duration;
  static constexpr auto kFirstStart = IWallClock::Moment(std::chrono::seconds(1'772'445'600));  // 2 March 2026, 10:00

  static Duration& PassedIn(const std::filesystem::path& data) {
    static std::map<std::filesystem::path, Duration> passed;
    return passed[data];
  }
  void OnFrame() {
    double now = FrameLoop::Main().Now(::Clock::Real);
    auto step = duration_cast<Duration>(std::chrono::duration<double>(now - std::exchange(_lastFrame, now)));
    _passed += step;
    Clock.Advance(step);
    FullDisk::Elsewhere ofServices;
    Tick(Now());
  }

  int _level;
  std::string _link;
  Duration& _passed;
  double _lastFrame = FrameLoop::Main().Now(::Clock::Real);
  std::function<Engine::Reachability()> _formerReachability;
  std::function<std::chrono::milliseconds()> _formerUptime;
  Subscription _frames;
};
