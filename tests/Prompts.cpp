#include "tests/Prompts.h"

#include "ecs/components/CardViews.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/states/ControllerTools.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/windows/WindowStage.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/SeenWords.h"
#include "tutorials/core/TutorialCanvas.h"

using namespace Common::Tutorial;
using Engine::Rect, Engine::Search;

namespace {

struct Needed {
  std::string Name;
  Rect Area;
  bool MayBeCut = false;  ///< by the edge of the light
};

std::vector<Rect> HolesInTheDark(const TutorialCanvas& canvas) {
  std::vector<Rect> holes;
  for (auto* hole : canvas.Owner().AllBelow<TutorialHoleView>(Search::ActiveOnly)) {
    bool isSeen = Engine::CanvasGroup::Of(hole->Owner()).Alpha > 0.1f;
    auto area = AreaOnScreen(hole->HighlightedAreaRectTransform(), nullptr);
    if (isSeen && area.Size().x > 10) holes.push_back(area);
  }
  return holes;
}

/// What the lesson rings and lets tap.
void AddShownThings(const TutorialCanvas& canvas, std::vector<Needed>& needed) {
  auto add = [&](std::string name, const Engine::Node& node) {
    auto area = AreaOnScreen(node, nullptr);
    if (area.Size().x > 10) needed.push_back({std::move(name), area});
  };
  for (auto* glow : canvas.Owner().AllBelow<TutorialGlowView>(Search::ActiveOnly)) add("what is ringed", glow->Owner());
  for (auto* clone : canvas.Owner().AllBelow<TutorialCloneButtonView>(Search::ActiveOnly)) {
    add("what can be tapped", clone->Owner());
  }
}

/// The ribbons, buttons and badges with the titles and sums of the window behind the lesson.
void AddSigns(const TutorialCanvas& canvas, std::vector<Needed>& needed) {
  for (auto& words : FindSeenWords(canvas.Owner())) {
    if (words.IsLarge) needed.push_back({"“" + words.Text->Get() + "”", SignOf(words)});
  }
}

/// How much of what is seen of the area lies in the other one.
float SharedPart(Rect area, const Rect& other) {
  area = {glm::max(area.Min, 0.f), glm::min(area.Max, Engine::Screen::Size())};
  auto common = glm::max(glm::min(area.Max, other.Max) - glm::max(area.Min, other.Min), 0.f);
  return common.x * common.y / (area.Size().x * area.Size().y);
}

void AddCardsInUse(const GameTest& game, std::vector<Needed>& needed) {
  using M = PlayFieldMatcher;
  auto runner = InternalControllerTools::TryGetController<Common::Ecs::RunEcsSystemsController>();
  auto* cameraNode = game.Find("Cameras/Playfield");
  if (!runner || !cameraNode || !runner->Contexts().PlayField) return;
  auto& world = *runner->Contexts().PlayField;
  if (world.isRequestFinish() && Common::WindowStage::Uppermost()) return;
  auto* camera = cameraNode->Get<Engine::Camera>();
  for (auto& card : world.GetGroup(M::AllOf(M::PlayfieldCard, M::Opened, M::CardView).NoneOf(M::PlayedCard))) {
    needed.push_back({"an open card", AreaOnScreen(card.cardView().View->RootZ(), camera)});
  }
  if (auto* tray = world.trayCardEntity(); tray && tray->hasCardView() && !tray->hasCardAnimationType()) {
    needed.push_back({"the tray", AreaOnScreen(tray->cardView().View->Owner(), camera)});
  }
  // It has room for more cards than are left.
  if (auto* stack = game.Find("_stackClickArea")) needed.push_back({"the stack", AreaOnScreen(*stack, camera), true});
}

}  // namespace

void CheckWords(GameTest& game) {
  auto canvas = game.Resolve<TutorialCanvas>();
  if (!ShownByLesson<TutorialLabelView>(game)) return;
  auto words = ShownByLesson<TutorialLabelView>(game)->Owner().GetBelow<Engine::Text>()->Get();
  game.AtEachSize([&](const std::string& device) {
    std::vector<Needed> needed;
    AddCardsInUse(game, needed);
    if (!game.Find("Cameras/Playfield")) AddSigns(*canvas, needed);
    auto holes = HolesInTheDark(*canvas);
    for (auto& hole : holes) {
      for (auto& [what, area, mayBeCut] : needed) {
        float share = SharedPart(area, hole);
        CHECK_MESSAGE((mayBeCut || share < 0.1f || share > 0.9f), "\"", words, "\": the light cuts ", what, " on a ",
                      device);
      }
      needed.push_back({"the hole in the dark", hole});
    }
    AddShownThings(*canvas, needed);
    for (auto* label : game.Screen.Scene.Root().AllBelow<TutorialLabelView>(Search::ActiveOnly)) {
      auto* around = Engine::Canvas::Around(label->Owner());
      if (!around || label->CanvasGroup().Alpha() == 0) continue;  // in a pool
      constexpr float kTolerance = 2;
      auto own = AreaOnScreen(label->Cloth(), around->Root().ViewCamera());
      auto screen = Engine::Screen::Size();
      bool isOnScreen = own.Min.x >= 0 && own.Min.y >= 0 && own.Max.x <= screen.x && own.Max.y <= screen.y;
      CHECK_MESSAGE(isOnScreen, "\"", words, "\" leaves the screen of a ", device);
      for (auto& [what, area, mayBeCut] : needed) {
        auto common = glm::min(own.Max, area.Max) - glm::max(own.Min, area.Min);
        CHECK_MESSAGE((common.x < kTolerance || common.y < kTolerance), "\"", words, "\" covers ", what, " on a ",
                      device);
      }
    }
  });
}

namespace {
/// With LESSON_WORDS=1 every lesson that any test meets is checked at each size, once, and with PICTURES=1 also drawn:
/// build/pictures/words_*.
class LessonAlbum {
 public:
  LessonAlbum() {
    if (std::getenv("LESSON_WORDS")) GameTest::OnFrame = [this](GameTest& game) { Look(game); };
  }

 private:
  static std::string WordsShown(const GameTest& game) {
    std::string words;
    for (auto* view : game.Screen.Scene.Root().AllBelow<TutorialView>(Search::ActiveOnly)) {
      if (!view->Owner().GetAbove<Engine::Canvas>() || view->CanvasGroup().Alpha() < 0.3f) continue;
      if (dynamic_cast<TutorialLabelView*>(view)) words += view->Owner().GetBelow<Engine::Text>()->Get();
      if (dynamic_cast<TutorialHandView*>(view)) words += "Hand";
    }
    std::erase_if(words, [](unsigned char letter) { return !std::isalnum(letter); });
    return words.substr(0, 60);
  }
  /// The words find their last place only when it has closed in.
  bool IsLightMoving(const GameTest& game) {
    auto holes = HolesInTheDark(*game.Resolve<TutorialCanvas>());
    auto size = holes.empty() ? Engine::vec2(0) : holes.front().Size();
    constexpr float kBreath = 12;  // pixels
    return glm::length(size - std::exchange(_light, size)) > kBreath;
  }
  void Look(GameTest& game) {
    constexpr int kFramesBetween = 10, kLooksUntilSettled = 4;
    if (_isDrawing || ++_frames % kFramesBetween) return;
    auto words = WordsShown(game);
    if (words != _words || (!words.empty() && IsLightMoving(game))) _looks = 0;
    _words = words;
    if (words.empty() || ++_looks != kLooksUntilSettled || !_drawn.insert(words).second) return;
    _isDrawing = true;
    CheckWords(game);
    game.WritePictures("words_" + words);
    _isDrawing = false;
  }

  bool _isDrawing = false;
  int _frames = 0, _looks = 0;
  Engine::vec2 _light{0};
  std::string _words;
  std::set<std::string> _drawn;
} g_lessonAlbum;
}  // namespace
