/*
 * Runs a feature and the provider in a real container, with flags that the test switches by hand.
 * Refresh replaces the active flags and raises the event that a started feature listens to.
 * Counting StateChanged shows from when to when the feature follows its flag.
 */
#include "common/flags/FeatureProvider.h"

#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"

using namespace Common;

namespace {
struct Flags : Object, ISegmentationProvider {
  std::vector<std::string> Active;
  bool IsActiveFeature(std::string_view feature) const override { return std::ranges::count(Active, feature) > 0; }
  void Refresh(std::vector<std::string> active) {
    Active = std::move(active);
    OnUpdateFeatures();
  }
};
// Available when its flag is on and IsReady is set; Fails makes its start throw.
struct Contest : FeatureBase {
  using FeatureBase::FeatureBase;
  bool IsReady = true, Fails = false;
  std::string GetName() const override { return "contest"; }
  bool IsFeatureAvailable() const override { return IsFeatureFlagEnabled() && IsReady; }
  Task<> OnInitialize(CancellationToken) override {
    if (Fails) throw InvalidOperation("no server");
    co_return;
  }
};
// Members with initializers are set up before the constructor's body runs, so Segments and
// Services exist there although they are declared below. Contest is bound as a single instance, so
// TheContest is the same object that the provider knows.
struct Program {
  Program() {
    Services->Bind(Segments).As<ISegmentationProvider>();
    Services->Bind<Contest>().As<IFeature, IFeatureInitialize>().Single();
    InstallFeatureProvider(*Services);
    RunToEnd(Services->Resolve<FeatureProvider>()->Initialize());
    Features = Services->Resolve<IFeatureProvider>();
    TheContest = Services->Resolve<Contest>();
  }
  Ref<Flags> Segments = std::make_shared<Flags>();
  Ref<Container> Services = std::make_shared<Container>();
  Ref<IFeatureProvider> Features;
  Ref<Contest> TheContest;
};
}  // namespace

TEST_CASE("a feature follows its flag from its start to its disposal") {
  Program program;
  int changes = 0;
  auto listening = program.Features->SubscribeStatusChanged("contest", [&](IFeature& feature) {
    CHECK(feature.GetName() == "contest");
    ++changes;
  });
  program.Segments->Refresh({"contest"});
  // The feature hasn't started and doesn't listen yet, though its flag can be asked for already.
  CHECK(changes == 0);
  CHECK(program.Features->IsFeatureFlagEnabled("contest"));

  RunToEnd(program.TheContest->Initialize({}));
  program.Segments->Refresh({"contest", "other"});
  // The flag was on at the start, and another flag beside it changes nothing.
  CHECK(changes == 0);
  program.Segments->Refresh({});
  CHECK(changes == 1);
  CHECK(!program.Features->IsFeatureAvailable("contest"));
  program.Segments->Refresh({"contest"});
  CHECK(changes == 2);
  program.TheContest->IsReady = false;
  CHECK(program.Features->IsFeatureFlagEnabled("contest"));
  CHECK(!program.Features->IsFeatureAvailable("contest"));

  program.TheContest->Dispose();
  program.Segments->Refresh({});
  // The flag went from on to off, but disposal ended the subscription.
  CHECK(changes == 2);
}

TEST_CASE("a feature that fails to start is logged and no longer follows") {
  Program program;
  program.TheContest->Fails = true;
  int changes = 0;
  auto listening = program.TheContest->StateChanged.Subscribe([&] { ++changes; });
  LogCapture log;
  RunToEnd(program.TheContest->Initialize({}));
  CHECK(log.Lines() == std::vector<std::string>{"[LogManager] Failed to initialize feature contest"});
  program.Segments->Refresh({"contest"});
  CHECK(changes == 0);
  // The flag is read from the segments on each question, so the answer is right even without a
  // successful start.
  CHECK(program.TheContest->IsFeatureAvailable());
}

TEST_CASE("an unknown feature is off, and the log tells") {
  Program program;
  LogCapture log;
  CHECK(!program.Features->IsFeatureAvailable("circus"));
  // The empty subscription can be disposed like any other.
  program.Features->SubscribeStatusChanged("circus", [](IFeature&) {}).Dispose();
  // One line for the question, one for the subscription.
  CHECK(log.Lines(LogLevel::Error).size() == 2);
}
