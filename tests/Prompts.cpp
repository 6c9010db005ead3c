#include "tests/Prompts.h"

#include "ecs/components/CardViews.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/states/ControllerTools.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/cards/CardView.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/SeenWords.h"
#include "tutorials/core/TutorialCanvas.h"

using namespace Common::Tutorial;
using Engine::Rect, Engine::Search;

namespace {

struct Needed {
  std::string Name;
  Rect Area;
};

/// What the lesson lights, rings and lets tap.
void AddShownThings(const TutorialCanvas& canvas, std::vector<Needed>& needed) {
  auto add = [&](std::string name, const Engine::Node& node) {
    auto area = AreaOnScreen(node, nullptr);
    if (area.Size().x > 10) needed.push_back({std::move(name), area});
  };
  auto isSeen = [](const Engine::Node& node) { return Engine::CanvasGroup::Of(node).Alpha > 0.1f; };
  for (auto* hole : canvas.Owner().AllBelow<TutorialHoleView>(Search::ActiveOnly)) {
    if (isSeen(hole->Owner())) add("the hole in the dark", hole->HighlightedAreaRectTransform());
  }
  for (auto* glow : canvas.Owner().AllBelow<TutorialGlowView>(Search::ActiveOnly)) add("what is ringed", glow->Owner());
  for (auto* clone : canvas.Owner().AllBelow<TutorialCloneButtonView>(Search::ActiveOnly)) {
    add("what can be tapped", clone->Owner());
  }
}

/// Titles, sums and buttons of the window behind the lesson. No hole in the dark goes through the middle of one.
void AddTitles(const TutorialCanvas& canvas, std::vector<Needed>& needed) {
  auto holes = canvas.ShownThings();
  for (auto& [text, area, isLarge] : FindSeenWords(canvas.Owner())) {
    if (!isLarge) continue;
    needed.push_back({"“" + text->Get() + "”", area});
    for (auto& hole : holes) {
      auto common = glm::max(glm::min(hole.Max, area.Max) - glm::max(hole.Min, area.Min), 0.f);
      float share = common.x * common.y / (area.Size().x * area.Size().y);
      CHECK_MESSAGE((share < 0.1f || share > 0.9f), "The hole in the dark cuts “", text->Get(), "”");
    }
  }
}

void AddCardsInUse(const GameTest& game, std::vector<Needed>& needed) {
  using M = PlayFieldMatcher;
  auto runner = InternalControllerTools::TryGetController<Common::Ecs::RunEcsSystemsController>();
  auto* cameraNode = game.Find("Cameras/Playfield");
  if (!runner || !cameraNode || !runner->Contexts().PlayField) return;
  auto& world = *runner->Contexts().PlayField;
  if (world.isRequestFinish()) return;
  auto* camera = cameraNode->Get<Engine::Camera>();
  for (auto& card : world.GetGroup(M::AllOf(M::PlayfieldCard, M::Opened, M::CardView).NoneOf(M::PlayedCard))) {
    needed.push_back({"an open card", AreaOnScreen(card.cardView().View->Owner(), camera)});
  }
  if (auto* tray = world.trayCardEntity(); tray && tray->hasCardView()) {
    needed.push_back({"the tray", AreaOnScreen(tray->cardView().View->Owner(), camera)});
  }
  if (auto* stack = game.Find("_stackClickArea")) needed.push_back({"the stack", AreaOnScreen(*stack, camera)});
}

}  // namespace

void CheckWords(GameTest& game) {
  auto canvas = game.Resolve<TutorialCanvas>();
  if (!ShownByLesson<TutorialLabelView>(game)) return;
  auto words = ShownByLesson<TutorialLabelView>(game)->Owner().GetBelow<Engine::Text>()->Get();
  game.AtEachSize([&](const std::string& device) {
    std::vector<Needed> needed;
    AddShownThings(*canvas, needed);
    AddCardsInUse(game, needed);
    if (!game.Find("Cameras/Playfield")) AddTitles(*canvas, needed);
    for (auto* label : game.Screen.Scene.Root().AllBelow<TutorialLabelView>(Search::ActiveOnly)) {
      auto* around = Engine::Canvas::Around(label->Owner());
      if (!around || label->CanvasGroup().Alpha() == 0) continue;  // in a pool
      constexpr float kTolerance = 2;
      auto own = AreaOnScreen(label->Cloth(), around->Root().ViewCamera());
      auto screen = Engine::Screen::Size();
      bool isOnScreen = own.Min.x >= 0 && own.Min.y >= 0 && own.Max.x <= screen.x && own.Max.y <= screen.y;
      CHECK_MESSAGE(isOnScreen, "\"", words, "\" leaves the screen of a ", device);
      for (auto& [what, area] : needed) {
        auto common = glm::min(own.Max, area.Max) - glm::max(own.Min, area.Min);
        CHECK_MESSAGE((common.x < kTolerance || common.y < kTolerance), "\"", words, "\" covers ", what, " on a ",
                      device);
      }
    }
  });
}

namespace {
/// With PICTURES=1 LESSON_WORDS=1 every lesson that any test meets is drawn at each size, once: build/pictures/words_*.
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
  void Look(GameTest& game) {
    constexpr int kFramesBetween = 10, kLooksUntilSettled = 4;
    if (_isDrawing || ++_frames % kFramesBetween) return;
    auto words = WordsShown(game);
    if (words != _words) _looks = 0;
    _words = words;
    if (words.empty() || ++_looks != kLooksUntilSettled || !_drawn.insert(words).second) return;
    _isDrawing = true;
    game.WritePictures("words_" + words);
    _isDrawing = false;
  }

  bool _isDrawing = false;
  int _frames = 0, _looks = 0;
  std::string _words;
  std::set<std::string> _drawn;
} g_lessonAlbum;
}  // namespace
