// A level as the player sees it: the real systems in their order, the real templates, touches through the input.
#include <doctest/doctest.h>

#include "assets/pools/PrefabsPool.h"
#include "assets/provider/AssetProviderInstaller.h"
#include "common/player/records/PlayerData.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/text/Font.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/presentation/PlayfieldPresentation.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/windows/WindowsInstaller.h"

using namespace Features::Playfield;
using Data::Cards::CardFaceType;
using Data::Cards::CardSuitType;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
struct Player : Object, Common::IRepository<Common::UnmappedPlayerDataPart> {
  Ref<Common::UnmappedPlayerDataPart> Data = std::make_shared<Common::UnmappedPlayerDataPart>();
  Ref<Common::UnmappedPlayerDataPart> Get() override { return Data; }
  void Update(Ref<Common::UnmappedPlayerDataPart> data, Common::RepositoryUpdateReason) override { Data = data; }
};

class LevelScene : public PictureTest {
 public:
  explicit LevelScene(Data::LevelPropertyBase deal, Engine::vec2 screen = {1280, 720}) : PictureTest(screen) {
    Engine::Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    Common::RegisterGraphicsComponents();
    Common::RegisterFinanceComponents();
    Views::RegisterPlayfieldComponents();
    View->SetOrthographic(false);

    auto& services = *Services;
    services.Bind(std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()}));
    Common::InstallAssetProvider(services);
    Common::InstallPools(services);
    Common::InstallWindows(services);
    _assets = services.Resolve<Common::IAssetProvider>();
    RunToEnd(_assets->Initialize());
    _audio = std::make_shared<Common::AudioManager>(services.Resolve<Common::IAssetProvider>());
    RunToEnd(_audio->Initialize());
    services.Bind(_audio);

    Data::Extensions::PrepareLevel(deal);
    services.Bind(std::make_shared<Data::LevelPropertyBase>(std::move(deal)));
    services.Bind(std::make_shared<Data::StartLevelConfig>());
    services.Bind(std::make_shared<Common::CropArrayIndex>());
    services.Bind(std::make_shared<Player>()).As<Common::IRepository<Common::UnmappedPlayerDataPart>>();
    services.Bind(std::make_shared<Random>(1)).As<IRandom>();
    services.Bind(std::make_shared<OpenPurse>()).As<Common::IFinanceProcessor>();
    auto options = std::make_shared<Common::OptionsRoot>();
    _rules->RegisterInRoot(*options);
    _costs->RegisterInRoot(*options);
    services.Bind(options);

    Common::Ecs::Installer::InstallEcs(services);
    Installers::InstallCoreSystems(services);
    Installers::InstallBoosterSystems(services);
    Installers::InstallLevelEndSystems(services);
    Installers::InstallPlayfieldPresentation(services);

    Canvas = &Make<Views::PlayfieldCanvas>("PlayfieldCanvas");
    auto& background = Make<Views::PlayfieldCameraBackgroundCanvas>("PlayfieldCameraBackgroundCanvas");
    Canvas->SetCameraToPlayfieldCanvas(*View);
    background.SetCameraToPlayfieldCanvas(*View);
    Installers::InstallPlayfieldViews(services, *Canvas, background);
    services.Bind<Controllers::LoadPlayfieldBackgroundController>();

    auto picture = _tree.Children().Create(Factory<Controllers::LoadPlayfieldBackgroundController>(Services));
    RunToEnd(picture->Initialize());
    _runner = _tree.Children().Create(Factory<Common::Ecs::RunEcsSystemsController>(Services));
    auto systems = OnlyFeatures(
        PlayfieldSystemsOrder::Root(),
        EcsFeatures::GetFeatures({CoreFeature, UnfoldVisualFeature, SetCardVisualFeature, MissStepVisualEcsFeature,
                                  PlayfieldMusicFeature, WildCardFeature, StarsFeature, RewardFeature}));
    RunToEnd(_runner->Initialize({std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(std::move(systems))}));
    _runner->Execute().Forget();
  }
  ~LevelScene() {
    RunToEnd(_runner->Stop());
    _runner->Dispose();
    Canvas->Owner().Destroy();
    _audio->Dispose();
    Step(3);
    _assets->Dispose();
  }

  /// 60 frames a second.
  void Step(int frames = 1) {
    while (frames--) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(1 / 60.);
    }
  }
  void Wait(double seconds) { Step(int(std::ceil(seconds * 60))); }
  void WaitForIntro() {
    for (int frames = 0; World().hasUnfoldStatesQueue(); Step()) REQUIRE(++frames < 1200);
    Wait(0.6);
  }
  void Tap(const Engine::Node& node) { TheInput.Tap(Engine::vec2(View->WorldToScreen(node.WorldPosition()))); }
  void TapStack() { Tap(Canvas->StackTransform()); }
  void Save(const std::string& name) {
    std::filesystem::create_directories("build/pictures");
    Take().SavePng("build/pictures/" + name + ".png");
  }

  PlayFieldContext& World() { return *_runner->Contexts().PlayField; }
  PlayFieldEntity& Card(int index) { return *GetEntityWithId(World(), index); }
  static Engine::Node& NodeOf(PlayFieldEntity& card) { return card.cardView().View->Owner(); }

  const Ref<Container> Services = std::make_shared<Container>();
  Engine::Input TheInput;
  Views::PlayfieldCanvas* Canvas;

 private:
  template <class T>
  T& Make(const char* key) {
    return RunToEnd(_assets->LoadAsync<T>(key)).MakeUnder(Scene.Root());
  }

  using StarRules = LevelFixture::StarRules;
  using LevelCosts = LevelFixture::LevelCosts;
  Ref<Common::OptionsProvider<StarRules>> _rules =
      std::make_shared<Common::OptionsProvider<StarRules>>(StarRules::Default());
  Ref<Common::OptionsProvider<LevelCosts>> _costs =
      std::make_shared<Common::OptionsProvider<LevelCosts>>(LevelCosts{.LevelStartCost = 4000});
  TestTree _tree;
  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  Ref<Common::Ecs::RunEcsSystemsController> _runner;
};

Data::Cards::CardProperty Card(CardFaceType face, CardSuitType suit, Engine::vec2 position = {0, 0}, float angle = 0) {
  auto card = MakeCard(face, position);
  card.CardSuit = suit;
  card.Angle = angle;
  return card;
}

/// Three rows, each lying on the one above it, and a fan on both sides.
Data::LevelPropertyBase Board() {
  using enum CardFaceType;
  using Suit = CardSuitType;
  Data::LevelPropertyBase deal;
  for (float x : {-460, -230, 0, 230, 460}) deal.Playfield.push_back(Card(FIVE, Suit::CLUBS, {x, 348}));
  for (float x : {-575, -345, -115, 115, 345, 575}) deal.Playfield.push_back(Card(SIX, Suit::HEARTS, {x, 218}));
  deal.Playfield.push_back(Card(THREE, Suit::SPADES, {-766, 158}, 0.24f));
  deal.Playfield.push_back(Card(SEVEN, Suit::SPADES, {766, 158}, -0.24f));
  deal.Playfield.push_back(Card(NINE, Suit::HEARTS, {-460, 78}));
  deal.Playfield.push_back(Card(QUEEN, Suit::CLUBS, {-230, 78}));
  deal.Playfield.push_back(Card(FOUR, Suit::DIAMONDS, {0, 78}));
  deal.Playfield.push_back(Card(JACK, Suit::SPADES, {230, 78}));
  deal.Playfield.push_back(Card(TWO, Suit::HEARTS, {460, 78}));
  deal.Playfield.push_back(Card(TEN, Suit::CLUBS, {-720, 72}, 0.1f));
  deal.Playfield.push_back(Card(KING, Suit::DIAMONDS, {720, 72}, -0.1f));
  for (auto face : {ACE, QUEEN, SEVEN, KING, TWO, SIX, THREE, NINE, FIVE, JACK, FOUR, ACE, SEVEN, THREE, TEN}) {
    deal.Stack.push_back(Card(face, Suit::SPADES));
  }
  deal.Stack.push_back(Card(EIGHT, Suit::SPADES));  // the first
  return deal;
}
}  // namespace

TEST_CASE("a level is dealt step by step, then the player may play") {
  LevelScene level(Board());
  std::vector<std::pair<Data::PlayFieldUnfoldState, double>> steps;
  for (int frame = 0; level.World().hasUnfoldStatesQueue() && frame < 1200; level.Step(), ++frame) {
    if (!level.World().hasPlayFieldUnfold()) continue;
    auto step = level.World().playFieldUnfold().CurrentUnfoldState;
    if (steps.empty() || steps.back().first != step) steps.emplace_back(step, 0);
    steps.back().second += 1 / 60.;
  }
  using enum Data::PlayFieldUnfoldState;
  std::vector<Data::PlayFieldUnfoldState> order;
  for (auto& [step, seconds] : steps) order.push_back(step);
  CHECK(order ==
        std::vector{FadeIn, DealPlayfield, DealStack, TurnOverPlayField, FinalizeStackUnfold, FirstStackCardToTray});
  CHECK(steps[1].second == doctest::Approx(1.5 + 20 * 0.5 / 60).epsilon(0.02));  // each waits for whole frames
  CHECK(steps[2].second == doctest::Approx(20 * 2 / 60. + 1).epsilon(0.05));

  level.Wait(0.6);
  CHECK(!level.World().isDisallowPlayerInput());
  for (int i = 0; i < 13; ++i) CHECK(!level.Card(i).isCardFrontShowed());
  for (int i = 13; i < 20; ++i) CHECK(level.Card(i).isCardFrontShowed());
  auto& tray = *level.World().trayCardEntity();
  CHECK(tray.isPlacedOnCurrentTrayPos());
  CHECK(LevelScene::NodeOf(tray).Parent() == &level.Canvas->TrayTransform());
}

TEST_CASE("a tap plays a card in the same frame; what lay below it turns over once it has left") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& nine = level.Card(13);
  level.Tap(LevelScene::NodeOf(nine));
  level.Step(2);  // a step ends in the middle of a frame: the first one brings the touch
  CHECK(nine.hasPlayedCard());
  CHECK(nine.cardAnimationType().Value == Data::Cards::CardAnimationType::PlayfieldToTray);
  level.Wait(0.8);
  CHECK(nine.isPlacedOnCurrentTrayPos());
  CHECK(!nine.hasCardAnimationType());
  auto& tray = level.Canvas->TrayTransform();
  CHECK(glm::distance(LevelScene::NodeOf(nine).WorldPosition(), tray.WorldPosition()) < 0.1f);

  // The eight below it is no longer drawn.
  int seen = 0;
  for (auto& card : tray.Children()) seen += card->IsActive();
  CHECK(seen == 1);
}

TEST_CASE("a wrong tap shakes the card, a draw shakes what could have been played, and all come to rest") {
  LevelScene level(Board());
  level.WaitForIntro();
  auto& four = level.Card(15);
  auto& nine = level.Card(13);
  auto place = [](PlayFieldEntity& card) { return LevelScene::NodeOf(card).World(); };
  auto fourLay = place(four), nineLay = place(nine);
  level.Tap(LevelScene::NodeOf(four));
  level.Step(3);
  CHECK(!four.hasPlayedCard());
  CHECK(place(four) != fourLay);

  level.TapStack();
  level.Step(3);
  CHECK(place(nine) != nineLay);
  level.Wait(0.5);
  level.TapStack();  // breaks the first shake off
  level.Wait(1.5);
  for (auto [card, lay] : {std::pair(&four, fourLay), {&nine, nineLay}}) {
    CHECK(!card->hasCardAnimationType());
    for (int i = 0; i < 4; ++i) CHECK(glm::distance(place(*card)[i], lay[i]) < 0.01f);
  }
}

TEST_CASE("pictures to look at: a level on all kinds of screens, from its intro to a draw") {
  for (auto [name, size] : std::initializer_list<std::pair<std::string, Engine::vec2>>{
           {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}}) {
    LevelScene level(Board(), size);
    auto save = [&](const std::string& moment) { level.Save("level_" + name + "_" + moment); };
    level.Wait(1.9);
    save("deal");
    for (int frames = 0;
         level.World().playFieldUnfold().CurrentUnfoldState != Data::PlayFieldUnfoldState::TurnOverPlayField &&
         frames < 600;
         ++frames)
      level.Step();
    level.Wait(0.4);
    save("turn");
    level.WaitForIntro();
    save("ready");
    level.Tap(LevelScene::NodeOf(level.Card(13)));
    level.Wait(0.45);
    save("play");
    level.Wait(0.5);
    level.TapStack();
    level.Wait(0.2);
    save("draw");
    level.Wait(2);
    save("after");
  }
}

TEST_CASE("pictures to look at: cards of all kinds") {
  using namespace Data::Cards;
  Data::LevelPropertyBase deal = Board();
  deal.Playfield.clear();
  float x = -700;
  auto add = [&](auto change, float y = 250) {
    auto card = Card(CardFaceType::SEVEN, CardSuitType::HEARTS, {x, y});
    card.ShowFront = true;
    change(card);
    deal.Playfield.push_back(card);
    x += 250;
  };
  add([](auto& card) { card.CardSuit2 = CardSuitType::SPADES, card.CardFace2 = CardFaceType::TEN; });
  add([](auto& card) { card.ExtraType = CardExtraType::COLOR_CARD, card.ColorCardType = ColorCardType::RED; });
  add([](auto& card) { card.ExtraType = CardExtraType::COLOR_CARD, card.ColorCardType = ColorCardType::BLACK; });
  add([](auto& card) { card.ExtraType = CardExtraType::ADD_CARDS, card.NumberOfCardsToAdd = 3; });
  add([](auto& card) { card.AddonType = CardAddonType::LILY; });
  add([](auto& card) { card.AddonType = CardAddonType::REFLECTION; });
  x = -700;
  for (auto back : {CardBackType::WILD, CardBackType::REMOVE_PLAYABLES, CardBackType::LILY, CardBackType::SURPRISE,
                    CardBackType::ADD_CARDS, CardBackType::CARROT}) {
    add([&](auto& card) { card.CardBack = back, card.ShowFront = false; }, -120);
    auto cover = deal.Playfield.back();
    cover.Position.y -= 200;
    deal.Playfield.push_back(cover);
  }
  LevelScene level(deal);
  level.Wait(3.2);
  level.Save("level_kinds");
}
