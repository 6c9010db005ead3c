#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/AssetProviderInstaller.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/records/PlayerData.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/localization/StringTables.h"
#include "engine/text/Font.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/obstacles/ObstacleSystems.h"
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

namespace Features::Playfield {

/// For tests: a player at the very beginning.
struct NewPlayer : Object, Common::IRepository<Common::UnmappedPlayerDataPart> {
  Ref<Common::UnmappedPlayerDataPart> Data = std::make_shared<Common::UnmappedPlayerDataPart>();
  Ref<Common::UnmappedPlayerDataPart> Get() override { return Data; }
  void Update(Ref<Common::UnmappedPlayerDataPart> data, Common::RepositoryUpdateReason) override { Data = data; }
};

/// For tests: what the meters of the level were told.
struct CountedCredits : Object, Common::ITransactionAnimationController {
  std::int64_t Shown = 0;
  void AddAmount(Common::RewardSkuId, std::int64_t amount, const Common::TransactionAnimationSettings&) override {
    Shown += amount;
  }
  void Update(Common::RewardSkuId, const Common::TransactionAnimationSettings&) override {}
};

/// For tests: a level as the player sees it, with the real systems in their order, the real templates, and touches.
class LevelScene : public PictureTest {
 public:
  /// Further features: `install` binds their systems and what these need.
  explicit LevelScene(Data::LevelPropertyBase deal, Engine::vec2 screen = {1280, 720},
                      const EcsBusinessFeatures& more = {}, const std::function<void(Container&)>& install = {})
      : PictureTest(screen) {
    Engine::Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    Common::RegisterGraphicsComponents();
    Common::RegisterFinanceComponents();
    Views::RegisterPlayfieldComponents();
    View->SetOrthographic(false);

    auto& services = *Services;
    auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
    services.Bind(content);
    Common::InstallAssetProvider(services);
    Common::InstallPools(services);
    Common::InstallWindows(services);
    _assets = services.Resolve<Common::IAssetProvider>();
    RunToEnd(_assets->Initialize());
    Engine::StringTables::Current().Open({"en"}, [content](std::string locale) -> Task<std::string> {
      auto handle = content->Load<Engine::FileData>("Texts_" + locale);
      auto file = co_await handle;
      co_return std::string(file->Text);
    });
    _audio = std::make_shared<Common::AudioManager>(services.Resolve<Common::IAssetProvider>());
    RunToEnd(_audio->Initialize());
    services.Bind(_audio);

    Data::Extensions::PrepareLevel(deal);
    services.Bind(std::make_shared<Data::LevelPropertyBase>(std::move(deal)));
    services.Bind(std::make_shared<Data::StartLevelConfig>());
    services.Bind(std::make_shared<Common::CropArrayIndex>());
    services.Bind(std::make_shared<NewPlayer>()).As<Common::IRepository<Common::UnmappedPlayerDataPart>>();
    services.Bind(std::make_shared<Random>(1)).As<IRandom>();
    services.Bind(Credits).As<Common::ITransactionAnimationController>();
    services.Bind(std::make_shared<OpenPurse>()).As<Common::IFinanceProcessor>();
    auto options = std::make_shared<Common::OptionsRoot>();
    _rules->RegisterInRoot(*options);
    _costs->RegisterInRoot(*options);
    services.Bind(options);

    Common::Ecs::Installer::InstallEcs(services);
    Installers::InstallCoreSystems(services);
    Installers::InstallBoosterSystems(services);
    Installers::InstallObstacleSystems(services);
    Installers::InstallLevelEndSystems(services);
    Installers::InstallPlayfieldPresentation(services);
    if (install) install(services);

    Canvas = &Make<Views::PlayfieldCanvas>("PlayfieldCanvas");
    auto& background = Make<Views::PlayfieldCameraBackgroundCanvas>("PlayfieldCameraBackgroundCanvas");
    Canvas->SetCameraToPlayfieldCanvas(*View);
    background.SetCameraToPlayfieldCanvas(*View);
    services.Bind(Self(&*Canvas));
    services.Bind(Self(&background));
    services.Bind<Controllers::LoadPlayfieldBackgroundController>();

    auto picture = _tree.Children().Create(Factory<Controllers::LoadPlayfieldBackgroundController>(Services));
    RunToEnd(picture->Initialize());
    _runner = _tree.Children().Create(Factory<Common::Ecs::RunEcsSystemsController>(Services));
    using enum EcsFeatures::PlayfieldFeature;
    auto features =
        EcsFeatures::GetFeatures({CoreFeature, UnfoldVisualFeature, SetCardVisualFeature, MissStepVisualEcsFeature,
                                  PlayfieldMusicFeature, WildCardFeature, StarsFeature, RewardFeature});
    features.insert(features.end(), more.begin(), more.end());
    auto systems = OnlyFeatures(PlayfieldSystemsOrder::Root(), features);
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

  PlayFieldContext& World() { return *_runner->Contexts().PlayField; }
  PlayFieldEntity& Card(int index) { return *GetEntityWithId(World(), index); }
  static Engine::Node& NodeOf(PlayFieldEntity& card) { return card.cardView().View->Owner(); }

  const Ref<Container> Services = std::make_shared<Container>();
  const Ref<CountedCredits> Credits = std::make_shared<CountedCredits>();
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
  Ref<Common::OptionsProvider<LevelCosts>> _costs = std::make_shared<Common::OptionsProvider<LevelCosts>>(
      LevelCosts{.LevelStartCost = 4000, .WildCost = 900, .UndoCost = 300});
  TestTree _tree;
  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  Ref<Common::Ecs::RunEcsSystemsController> _runner;
};

using Data::Cards::CardFaceType;
using Data::Cards::CardSuitType;

inline Data::Cards::CardProperty Card(CardFaceType face, CardSuitType suit, Engine::vec2 position = {0, 0},
                                      float angle = 0) {
  auto card = MakeCard(face, position);
  card.CardSuit = suit;
  card.Angle = angle;
  return card;
}

/// Three rows, each lying on the one above it, and a fan on both sides.
inline Data::LevelPropertyBase Board() {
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

}  // namespace Features::Playfield
