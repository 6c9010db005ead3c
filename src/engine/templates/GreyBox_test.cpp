/*
 * Checks that grey boxes look right, answer touches and survive being written to a file. The views
 * at the top are sample tables with different mixes of hints, lists, controls and names for the
 * dressing to sort out. StockScreen loads atlases and fonts once, puts a copy of a grey box on its
 * canvas and can tap on its nodes.
 */
#include "engine/templates/GreyBox.h"

#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/EngineComponents.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/PictureTest.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/templates/TemplateSources.h"
#include "engine/templates/TreeCopy.h"
#include "engine/templates/TreeFile.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

using namespace Engine;

namespace {
enum class ButtonColors { Green, Blue, Red };
struct ButtonColorDescription {
  Sprite Picture;
  ButtonColors Color = ButtonColors::Green;
  static void Describe(Fields<ButtonColorDescription>& f) {
    f("Sprite", &ButtonColorDescription::Picture);
    f("ButtonColor", &ButtonColorDescription::Color);
  }
};
class ChoiceView : public Component {
 public:
  std::vector<ButtonColorDescription> Colors;
  Link<Button> Press;
  Link<Image> Face;
  Link<Text> Label;
  static void Describe(Fields<ChoiceView>& f) {
    f("_buttonColorDescriptions", &ChoiceView::Colors);
    f("_button", &ChoiceView::Press);
    // The image stands on the button's own node, where Paint can reuse it, and the text below
    // under the button, where DressButton letters it.
    f("_image", &ChoiceView::Face).On("_button");
    f("_textField", &ChoiceView::Label).In("_button");
  }
};
// The most deeply nested sample. Only the backdrop and "_windowCanvasGroup" stand directly under
// the top, so WindowOf takes the latter as the window instead of adding a node, and Innermost goes
// down to "_windowRectTransform" to frame it.
class GenericPopupView : public Component {
 public:
  Link<Button> Background, Close;
  Link<CanvasGroup> Group;
  Link<Node> Window, CloseContainer, TextContainer, ButtonsGroup;
  Link<Text> Title, Message;
  std::vector<Link<ChoiceView>> Buttons;
  static void Describe(Fields<GenericPopupView>& f) {
    f("_backgroundButton", &GenericPopupView::Background);
    f("_windowCanvasGroup", &GenericPopupView::Group);
    f("_windowRectTransform", &GenericPopupView::Window).In("_windowCanvasGroup");
    f("_titleField", &GenericPopupView::Title).In("_windowRectTransform");
    f("_closeButtonContainer", &GenericPopupView::CloseContainer).In("_windowRectTransform");
    f("_closeButton", &GenericPopupView::Close).In("_closeButtonContainer");
    f("_textContainerRectTransform", &GenericPopupView::TextContainer).In("_windowRectTransform");
    // Comes out of TitleOf as plain "Text" and is therefore laid out as a long, wrapped one.
    f("_textField", &GenericPopupView::Message).In("_textContainerRectTransform");
    f("_buttonsGroup", &GenericPopupView::ButtonsGroup).In("_windowRectTransform");
    f("_genericPopupButtonViews", &GenericPopupView::Buttons).In("_buttonsGroup");
  }
};

// The order counts: Gems is second, and the test looks for it in entry 1 of the rewards.
enum class RewardType { Credits, Gems, FreeWild, FreeUndo, MissionPoints };
struct RewardRow {
  RewardType Type = RewardType::Credits;
  Link<Image> Icon;
  Link<Text> Amount;
  static void Describe(Fields<RewardRow>& f) {
    f("Type", &RewardRow::Type);
    f("Icon", &RewardRow::Icon);
    f("Amount", &RewardRow::Amount);
  }
};
class RewardsPopupView : public Component {
 public:
  Link<Text> Title, Timer;
  Link<Animator> Moves;
  std::vector<RewardRow> Rewards;
  Link<Button> Collect, Close;
  int Opened = 0;
  void OnOpened() { ++Opened; }
  static void Describe(Fields<RewardsPopupView>& f) {
    f("_title", &RewardsPopupView::Title);
    f("_timerText", &RewardsPopupView::Timer);
    f("_animator", &RewardsPopupView::Moves);
    f("_rewards", &RewardsPopupView::Rewards);
    f("_collectButton", &RewardsPopupView::Collect);
    f("_closeButton", &RewardsPopupView::Close);
    // Ties OnOpened to "open", the trigger that the test sets; Opened then counts the calls.
    f.Raises<&RewardsPopupView::OnOpened>("OnOpened", "open");
  }
};

// Brings toggles, a slider and an input together. At a row width of 1250, the two toggles of 400
// make the first row, the slider of 480 and the input of 640 the second, and the version text the
// third.
class SettingsView : public Component {
 public:
  Link<Image> Background;
  Link<Text> Title, Version;
  Link<Toggle> Sound, Music;
  Link<Slider> Volume;
  Link<InputField> Name;
  Link<Button> Info, Mail, Home, LogOut, Delete, Close;
  static void Describe(Fields<SettingsView>& f) {
    f("_background", &SettingsView::Background);
    f("_titleText", &SettingsView::Title);
    f("_soundToggle", &SettingsView::Sound);
    f("_musicToggle", &SettingsView::Music);
    f("_volumeSlider", &SettingsView::Volume);
    f("_nameInput", &SettingsView::Name);
    f("_infoButton", &SettingsView::Info);
    f("_mailButton", &SettingsView::Mail);
    f("_homeButton", &SettingsView::Home);
    f("_logOutButton", &SettingsView::LogOut);
    f("_deleteAccountButton", &SettingsView::Delete);
    f("_closeButton", &SettingsView::Close);
    f("_versionText", &SettingsView::Version);
  }
};

class ProductView : public Component {
 public:
  Link<Image> Icon;
  Link<Text> Name, Price;
  Link<Button> Buy;
  static void Describe(Fields<ProductView>& f) {
    f("_gemsIcon", &ProductView::Icon);
    f("_nameText", &ProductView::Name);
    f("_buyButton", &ProductView::Buy);
    // Stands in the button, so while it is empty it is lettered "Buy" like the button itself.
    f("_priceText", &ProductView::Price).In("_buyButton");
  }
};
class StoreView : public Component {
 public:
  Link<Text> Header, Balance;
  Link<ScrollView> Scroll;
  std::vector<Link<ProductView>> Products;
  Link<Button> Close;
  static void Describe(Fields<StoreView>& f) {
    f("_headerText", &StoreView::Header);
    f("_balanceText", &StoreView::Balance);
    f("_scroll", &StoreView::Scroll);
    // DressScroll moves the products into its content node and lines them up in a single row,
    // however many there are.
    f("_products", &StoreView::Products).In("_scroll");
    f("_closeButton", &StoreView::Close);
  }
};

/// Many fields of all kinds, without any hint.
class ResultView : public Component {
 public:
  Link<CanvasGroup> Group;
  Link<Text> Score, Best, Level, Streak, Timer, Description, Farm;
  Link<Image> Star, Crop, Frame, Glow, Avatar;
  Link<Node> RewardsContainer, Anchor;
  Link<Slider> Progress;
  std::vector<Link<Text>> Bonuses;
  std::vector<Link<Image>> Stars;
  std::map<RewardType, Link<Image>> Icons;
  Link<Button> Next, Share, Replay, Shop, Details;
  static void Describe(Fields<ResultView>& f) {
    f("_canvasGroup", &ResultView::Group);
    f("_titleText", &ResultView::Farm);
    f("_scoreText", &ResultView::Score);
    f("_bestScoreText", &ResultView::Best);
    f("_levelNumber", &ResultView::Level);
    f("_streakCounter", &ResultView::Streak);
    f("_timer", &ResultView::Timer);
    f("_descriptionText", &ResultView::Description);
    f("_starImage", &ResultView::Star);
    f("_cropImage", &ResultView::Crop);
    f("_frameImage", &ResultView::Frame);
    f("_glowImage", &ResultView::Glow);
    f("_avatarImage", &ResultView::Avatar);
    // The word "container" marks it as a holder, so it gets a layout group while still empty;
    // "_flyAnchor" matches none of those words and is left out of the layout.
    f("_rewardsContainer", &ResultView::RewardsContainer);
    f("_flyAnchor", &ResultView::Anchor);
    f("_progressSlider", &ResultView::Progress);
    f("_bonuses", &ResultView::Bonuses);
    f("_stars", &ResultView::Stars);
    f("_rewardIcons", &ResultView::Icons);
    f("_nextButton", &ResultView::Next);
    f("_shareButton", &ResultView::Share);
    f("_replayButton", &ResultView::Replay);
    f("_shopButton", &ResultView::Shop);
    f("_detailsButton", &ResultView::Details);
  }
};

// Has no title, close button or backdrop, so it is no popup: it gets no window, and its text is
// light and outlined.
class BadgeView : public Component {
 public:
  Link<Image> Icon;
  Link<Text> Timer;
  Link<Button> Press;
  static void Describe(Fields<BadgeView>& f) {
    f("_piggyBankIcon", &BadgeView::Icon);
    f("_timerText", &BadgeView::Timer);
  }
};

/// A screen with the stock art and fonts.
struct StockScreen : PictureTest {
  Ref<ContentTemplates> Source;
  std::vector<Ref<void>> Atlases;
  Engine::Input Touch;
  Node* Page;

  StockScreen() : PictureTest({1280, 720}) {
    // A constructor cannot await, so the loading is run to its end here. Pictures and fonts have
    // to be there before the first grey box is dressed.
    RunToEnd(Load());
    auto& canvas = Scene.Root().Add("Canvas");
    canvas.Add<Canvas>();
    canvas.Add<CanvasScaler>().SetMatchWidthOrHeight(1);
    Page = &canvas;
  }
  Task<> Load() {
    auto content = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
    co_await content->Initialize();
    Source = std::make_shared<ContentTemplates>(content);
    for (auto& key : GreyBoxAtlases()) Atlases.push_back(co_await Source->LoadAtlasAsync(key));
    // These names have to match the ones that DressText, Letter and Write set. The files are
    // expected at these places on the machine.
    Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    Fonts::Load("Cabin-Bold", "/usr/share/fonts/opentype/cabin/Cabin-Bold.otf");
  }
  template <class T>
  T& Show(const std::string& name) {
    auto copy = TreeCopy::Of(*MakeGreyBox(name, ComponentType::Of<T>()));
    // MakeGreyBox adds the component to the top node, so Get finds it there. The page then holds
    // the copy, and the reference outlives this call.
    auto& view = *copy->template Get<T>();
    Page->Adopt(copy);
    Take();
    return view;
  }
  template <class T>
  void CheckLook(const std::string& name) {
    auto& view = Show<T>(name);
    Check("grey_" + name, 0.5);
    // The stage is shared by several looks, so each screen has to go before the next one is shown.
    view.Owner().Destroy();
    Take();
  }
  void Tap(const Node& node) {
    vec2 at(node.ToWorld(vec3(node.Bounds().Center(), 0)));
    Touch.PointerDown(at);
    // A step between press and release keeps them from falling into the same moment.
    Take(0.05);
    Touch.PointerUp(at);
    Take(0.05);
  }
};
}  // namespace

// Each name is used twice: for the picture, as "grey_weekly_rewards", and for the title if there
// is one, which TitleOf turns into "Weekly rewards".
TEST_CASE("grey boxes look like the game's screens") {
  StockScreen stage;
  stage.CheckLook<GenericPopupView>("popup");
  stage.CheckLook<RewardsPopupView>("weekly_rewards");
  stage.CheckLook<SettingsView>("settings");
  stage.CheckLook<StoreView>("store");
  stage.CheckLook<ResultView>("level_result");
  stage.CheckLook<BadgeView>("piggy_badge");
}

TEST_CASE("a grey box can be used: its parts are there, its buttons answer, its animations end and tell") {
  StockScreen stage;
  auto& view = stage.Show<RewardsPopupView>("rewards");
  CHECK(view.Rewards[1].Type == RewardType::Gems);
  CHECK(view.Rewards[1].Icon->Picture().Name() == "Gems");
  int collected = 0, closed = 0;
  auto collects = view.Collect->Clicked.Subscribe([&] { ++collected; });
  auto closes = view.Close->Clicked.Subscribe([&] { ++closed; });
  stage.Tap(view.Collect->Owner());
  stage.Tap(view.Close->Owner());
  // Each tap has to reach its own button and count once, the close button in its corner included.
  CHECK(collected == 1);
  CHECK(closed == 1);
  view.Moves->SetTrigger("open");
  auto opens = view.Moves->WaitForChain({});
  // The animation has to last longer than 0.2 and be over after 0.6 in all.
  stage.Take(0.2);
  CHECK(!opens.IsDone());
  stage.Take(0.2);
  stage.Take(0.2);
  CHECK(opens.IsDone());
  CHECK(view.Opened == 1);
}

TEST_CASE("a grey box as a file makes the same screen") {
  StockScreen stage;
  // Both have to come before writing, because WriteGreyBoxAsync finds the type by its name:
  // "RewardsPopup" plus "View".
  RegisterEngineComponents();
  RegisterComponents<RewardsPopupView>();
  TestFolder folder;
  auto file = RunToEnd(WriteGreyBoxAsync("RewardsPopup", folder.Path.string(), stage.Source));
  auto text = Files::Read(file).value();
  // Reading the text and writing it again must lose nothing and change nothing, down to the
  // characters.
  CHECK(text == WriteTree(*ReadTree(text)));
  CHECK(text.find("Medium[Gems]") != text.npos);
  CHECK(text.find("_collectButton\":") == text.npos);  // found by its name
}
