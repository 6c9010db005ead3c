/*
 * Places the labels of a lesson, and the arrows that lead from them, beside what the lesson shows.
 * Each update gathers the shown things, the hands' reach, the label sizes and the areas to keep in
 * sight, and stops there if they are about the same as at the last placing. Otherwise it fills a
 * LabelSpace with what must not be covered, lets Place try three scales for each label, and turns
 * the arrows towards the first thing. A resize forces a fresh placing on the next three updates.
 */
#include "tutorials/core/TutorialLabels.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/graphics/Screen.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/SeenWords.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/views/HighlightViews.h"
#include "tutorials/core/views/PointerViews.h"
#include "tutorials/core/views/TextViews.h"

namespace Common::Tutorial {
using Engine::Rect, Engine::vec2;

static Rect Around(vec2 middle, vec2 size) { return {middle - size / 2.f, middle + size / 2.f}; }
static Rect Grown(const Rect& area, float margin) { return {area.Min - margin, area.Max + margin}; }
static vec2 SizeOnScreen(const Engine::Node& node) { return node.Size() * vec2(node.WorldScale()); }

// Lists of different lengths are never about the same, so a thing that comes or goes leads to a
// new placing.
static bool IsAbout(const std::vector<Rect>& one, const std::vector<Rect>& other, float tolerance) {
  return std::ranges::equal(one, other, [&](auto& a, auto& b) {
    return glm::length(a.Min - b.Min) < tolerance && glm::length(a.Max - b.Max) < tolerance;
  });
}

struct ArrowPose {
  vec2 Middle, Way;
};
/// From the label to the nearest side of the thing, towards its middle where that lies opposite. None when the two
/// touch.
static std::optional<ArrowPose> Lead(const Rect& label, const Rect& thing, float length, float margin) {
  // Worked out for each axis alone. A label from 100 to 300 and a thing from 400 to 600 do not
  // overlap, so the arrow starts at 300 and its tip is at 400. Where they overlap, both get the
  // same value and the arrow runs straight along the other axis.
  vec2 from, tip;
  for (int axis : {0, 1}) {
    float low = std::max(label.Min[axis], thing.Min[axis]), high = std::min(label.Max[axis], thing.Max[axis]);
    bool isLabelFirst = label.Min[axis] < thing.Min[axis];
    from[axis] = low < high ? std::clamp(thing.Center()[axis], low, high) : isLabelFirst ? high : low;
    tip[axis] = low < high ? from[axis] : isLabelFirst ? low : high;
  }
  if (from == tip) return {};
  auto way = glm::normalize(tip - from);
  return ArrowPose{tip - way * (margin + length / 2), way};
}

Ref<IDisposable> TutorialLabels::KeepInSight(Areas areas) {
  _kept = std::move(areas);
  return std::make_shared<Disposable>([labels = Engine::Link(*this)] {
    if (labels) labels->_kept = nullptr;
  });
}

void TutorialLabels::OnEnabled() {
  _resized = Engine::Screen::Resized.Subscribe([this] { _unsettledFrames = 3; });
}

/// Moves the label's cloth to its best place. One that is seen stays where it is while no other is much better.
static Rect Place(TutorialLabelView& label, const LabelSpace& space, bool isSeen) {
  constexpr float kForMoving = 0.1f, kForSmallWords = 0.25f;
  auto& cloth = label.Cloth();
  float diagonal = glm::length(space.Room.Size()), bestScale = cloth.Scale().x;
  // Smaller words cost a share of the room's diagonal: at 1000, scale 0.86 adds 35 and scale 0.72
  // adds 70.
  auto cost = [&](const Rect& area, float scale) { return space.Cost(area) + kForSmallWords * (1 - scale) * diagonal; };
  auto best = Around(vec2(cloth.WorldPosition()), SizeOnScreen(cloth));
  // A seen label moves only for a gain of more than a tenth of the diagonal, so that words do not
  // jump while they are read. An unseen one takes the best place found.
  float least = isSeen ? cost(best, bestScale) - kForMoving * diagonal : INFINITY;
  for (float scale : {1.f, 0.86f, 0.72f}) {
    cloth.SetScale(Engine::vec3(scale));
    auto area = space.FindBest(SizeOnScreen(cloth));
    if (cost(area, scale) >= least) continue;
    least = cost(area, scale);
    best = area;
    bestScale = scale;
  }
  // The loop leaves the last scale it tried on the cloth, so the chosen one is set again.
  cloth.SetScale(Engine::vec3(bestScale));
  cloth.SetWorldPosition({best.Center(), 0});
  return best;
}

using Arrows = std::vector<TutorialStaticArrowView*>;

/// Those that lead from labels to the thing, and the length of the longest.
static std::pair<Arrows, float> FindArrows(const Engine::Node& canvas) {
  auto arrows = canvas.AllBelow<TutorialStaticArrowView>(Engine::Search::ActiveOnly);
  std::erase_if(arrows, [](auto* arrow) { return !arrow->LeadsFromLabel; });
  float length = 0;
  for (auto* arrow : arrows) length = std::max(length, SizeOnScreen(arrow->ArrowImage().Owner()).x);
  return {arrows, length};
}

static void PlaceArrows(const Arrows& arrows, const Rect& label, const Rect& thing, float margin, bool haveRoom) {
  for (auto* arrow : arrows) {
    auto& image = arrow->ArrowImage().Owner();
    image.SetActive(haveRoom);
    auto pose = Lead(label, thing, SizeOnScreen(image).x, margin);
    if (!pose) continue;
    float angle = std::atan2(pose->Way.y, pose->Way.x) * 180 / std::numbers::pi_v<float>;
    arrow->Place(pose->Middle, {0, 0, angle - 180});  // unturned it points to the left
  }
}

/// How much an arrow hides of what is around, or lies beyond the screen. It counts less than words on one of them.
static float HiddenBy(const ArrowPose& arrow, float length, const std::vector<InSight>& around) {
  auto area = Around(arrow.Middle, vec2(length * 0.5f));
  float hidden = 1 - Covered(area, {vec2(0), Engine::Screen::Size()});
  for (auto& [other, weight] : around) hidden += weight * Covered(area, other);
  return std::min(hidden, 0.5f);
}

void TutorialLabels::OnUpdate() {
  bool isNewSize = _unsettledFrames > 0;
  if (isNewSize) {
    --_unsettledFrames;
    _placedFor.clear();
  }
  auto labels = Owner().AllBelow<TutorialLabelView>(Engine::Search::ActiveOnly);
  if (labels.empty()) return _placedFor.clear();

  const float kMargin = Engine::Screen::Size().y / 60, kBreath = kMargin / 2;  // what is shown may move so far
  auto things = Owner().Get<TutorialCanvas>()->ShownThings(), placedFor = things;
  for (auto* glow : Owner().AllBelow<TutorialGlowView>(Engine::Search::ActiveOnly)) {
    if (!things.empty()) glow->Surround(Grown(things.front(), kMargin / 2));
  }
  LabelSpace space{.Subject = {}, .Room = Grown(Engine::Screen::SafeArea(), -kMargin)};
  for (auto& thing : things) space.Kept.push_back({Grown(thing, kMargin)});
  for (auto* hand : Owner().AllBelow<TutorialHandView>(Engine::Search::ActiveOnly)) {
    space.Kept.push_back({hand->Reach()});
    placedFor.push_back(hand->Reach());
  }
  auto [arrows, arrowLength] = FindArrows(Owner());
  // Not an area on the screen: the rectangle only carries sizes, so that a longer text or another
  // arrow is noticed below. The cloth's size is taken without its scale, so the scale that Place
  // picks does not set off another placing.
  for (auto* label : labels) placedFor.push_back({vec2(arrowLength), label->Cloth().Size()});
  auto around = KeptInSight();
  for (auto& [area, weight] : around) {
    area = Grown(area, kBreath);
    if (weight >= 1) placedFor.push_back(area);  // cards may be turned while the words are read
  }
  // Compared with the last placing, not the last frame, so slow movement adds up. On a screen 720
  // high kBreath is 6, and a thing creeping 2 a frame leads to a new placing on the third frame.
  if (IsAbout(placedFor, _placedFor, kBreath)) return;
  _placedFor = placedFor;

  // Looked up only once a placing is due, and left out of the comparison, so a change in these
  // words alone moves no label.
  for (auto& words : FindSeenWords(Owner())) {
    around.push_back({Grown(SignOf(words), kMargin / 2), words.IsLarge ? 0.5f : 0.04f});
  }
  space.Kept.insert(space.Kept.end(), around.begin(), around.end());
  if (!things.empty()) {
    space.Subject = Grown(things.front(), kMargin);
    if (arrowLength > 0) space.ArrowLength = arrowLength + kMargin / 2;
  }
  space.Objection = [&, length = arrowLength](const Rect& label) {
    if (!space.HasRoomForArrow(label)) return 0.f;
    auto arrow = Lead(label, things.front(), length, kMargin / 2);
    return arrow ? HiddenBy(*arrow, length, around) : 0;
  };
  // Labels are placed one after the other, and each joins the kept areas, so that later ones keep
  // clear of it.
  for (auto* label : labels) {
    if (things.empty()) {
      vec2 wish(label->Owner().ToWorld({label->Wish(), 0}));
      space.Subject = {wish, wish};
    }
    auto area = Place(*label, space, !isNewSize && label->CanvasGroup().Alpha() > 0);
    space.Kept.push_back({Grown(area, kMargin)});
    if (!things.empty()) PlaceArrows(arrows, area, things.front(), kMargin / 2, space.HasRoomForArrow(area));
  }
}

}  // namespace Common::Tutorial
