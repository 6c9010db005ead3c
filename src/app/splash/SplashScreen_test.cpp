#include "app/splash/DynamicHints.h"
#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "common/flags/FeaturesID.h"
#include "common/player/PlayerFixture.h"
#include "common/player/repositories/HeldRecord.h"
#include "engine/motion/Tween.h"
#include "framework/controllers/RunController.h"
#include "framework/controllers/TestTree.h"
#include "presentation/windows/WindowTest.h"

using namespace Common;

namespace {
struct SplashTest : WindowTest {
  explicit SplashTest(Engine::vec2 size = {1280, 720}) : WindowTest(size) {
    Engine::RegisterComponents<UIView, SplashScreenView>();
    auto screen = RunToEnd(Assets->LoadAsync<SplashScreenView>(SplashScreenView::kTemplate));
    Splash->View = screen.MakeUnder(Scene.Root());
  }
  SplashScreenView& View() { return *Splash->View; }
  bool IsSeen(const char* node) { return View().Owner().FindBelow(node)->IsActiveInTree(); }
  std::string Text(const char* node) { return View().Owner().FindBelow(node)->Get<Engine::Text>()->Get(); }

  Ref<SplashScreen> Splash = std::make_shared<SplashScreen>();
  Ref<HeldRecord<UnsyncedData>> Player = std::make_shared<HeldRecord<UnsyncedData>>();
};
}  // namespace

TEST_CASE("the splash screen fits every screen") {
  for (auto& [name, size] : std::map<std::string, Engine::vec2>{
           {"splash_phone", {2340, 1080}}, {"splash_tablet", {2048, 1536}}, {"splash_small", {1280, 720}}}) {
    SplashTest test(size);
    test.View().SetHintText("Face-down cards turn over once nothing lies on them. Look for the ones that free two.");
    test.View().ShowContactUsButton();
    test.View().SetUserId("ID: 5f2a90c1");
    test.View().SetProgressValue(0.51f);
    test.Step(10);
    test.Check(name);
  }
}

TEST_CASE("the screen closes when all is loaded and the bar is full") {
  SplashTest test;
  auto progress = std::make_shared<LoadingProgressService>();
  TestTree tree;
  auto indicator = tree.Children().Create(
      [&] { return std::make_shared<SplashScreenLoadingIndicatorController>(test.Splash, progress); });
  RunToEnd(indicator->Initialize(std::make_shared<LoadingProgressModel>()));
  auto running = indicator->Execute();
  for (int i = 0; i < kLoadingSegments; ++i) {
    test.Step(3);
    CHECK(!running.IsDone());
    progress->FinishSegment(LoadingSegment(i));
  }
  test.Step();
  REQUIRE(running.IsDone());
  CHECK(!test.View().IsFilled());
  auto stopping = Kill(indicator);
  test.Step();
  CHECK(test.View().IsVisible());
  test.Step(20);
  CHECK(stopping.IsDone());
  CHECK(!test.Splash->View);
}

TEST_CASE("each start shows the next hint, while the feature is on") {
  SplashTest test;
  auto features = std::make_shared<FeatureList>();
  DynamicHintsConfig config;
  config.Hints = {"one", "two", "three"};
  auto root = std::make_shared<OptionsRoot>();
  std::make_shared<OptionsProvider<DynamicHintsConfig>>(config)->RegisterInRoot(*root);
  auto start = [&] {
    RunToEnd(
        std::make_shared<DynamicHintsConfigurator>(
            DynamicHintsConfigurator::Needs{test.Splash, test.Player, root->GetMonitor<DynamicHintsConfig>(), features})
            ->Initialize());
  };
  test.Player->Data->DynamicHintsCounter = 7;
  start();
  CHECK(!test.IsSeen("_hintContainer"));
  CHECK(test.Player->Data->DynamicHintsCounter == 7);
  features->Active = {std::string(FeaturesID::DynamicHints)};
  start();
  CHECK(test.Text("_hintLabel") == "two");
  CHECK(test.Player->Data->DynamicHintsCounter == 2);
}

TEST_CASE("players whom the support knows can reach it") {
  struct {
    const char *Token, *UserId;
    bool IsBanned, ShowsButton, ShowsId;
  } cases[] = {
      {"", "", false, false, false}, {" ", "", false, false, false}, {"t", "", false, true, false},
      {"", "u1", false, true, true}, {"t", "u1", true, true, false},
  };
  for (auto& each : cases) {
    SplashTest test;
    test.Player->Data->SupportToken = each.Token;
    test.Player->Data->UserID = each.UserId;
    test.Player->Data->IsUserBanned = each.IsBanned;
    RunToEnd(std::make_shared<SplashScreenUserIdSetter>(test.Splash, test.Player)->Initialize());
    test.Step(2);
    CHECK(test.IsSeen("_supportContainer") == each.ShowsButton);
    CHECK(test.IsSeen("_supportUserIdContainer") == each.ShowsId);
  }
}
