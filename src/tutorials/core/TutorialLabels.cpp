#include "tutorials/core/TutorialLabels.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/graphics/Screen.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/views/HighlightViews.h"
#include "tutorials/core/views/PointerViews.h"
#include "tutorials/core/views/TextViews.h"

namespace Common::Tutorial {
using Engine::Rect, Engine::vec2;

static Rect Around(vec2 middle, vec2 size) { return {middle - size / 2.f, middle + size / 2.f}; }
static Rect Grown(const Rect& area, float margin) { return {area.Min - margin, area.Max + margin}; }
static vec2 SizeOnScreen(const Engine::Node& node) { return node.Size() * vec2(node.WorldScale()); }

static bool IsAbout(const std::vector<Rect>& one, const std::vector<Rect>& other, float tolerance) {
  return std::ranges::equal(one, other, [&](auto& a, auto& b) {
    return glm::length(a.Min - b.Min) < tolerance && glm::length(a.Max - b.Max) < tolerance;
  });
}

/// Its tip touches the thing on the side where the label lies.
static void Lead(TutorialStaticArrowView& arrow, const Rect& label, const Rect& thing, float margin) {
  auto way = thing.Center() - glm::clamp(thing.Center(), label.Min, label.Max);
  if (way == vec2(0)) return;  // the label had to lie on it
  way = glm::normalize(way);
  vec2 half = thing.Size() / 2.f / glm::max(glm::abs(way), vec2(1e-3f));
  float back = std::min(half.x, half.y) + margin + SizeOnScreen(arrow.ArrowImage().Owner()).x / 2;
  float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  arrow.Place(thing.Center() - way * back, {0, 0, angle - 180});  // unturned it points to the left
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

void TutorialLabels::OnUpdate() {
  if (_unsettledFrames > 0) {
    --_unsettledFrames;
    _placedFor.clear();
  }
  auto labels = Owner().AllBelow<TutorialLabelView>(Engine::Search::ActiveOnly);
  if (labels.empty()) return _placedFor.clear();
  auto arrows = Owner().AllBelow<TutorialStaticArrowView>(Engine::Search::ActiveOnly);
  std::erase_if(arrows, [](auto* arrow) { return !arrow->LeadsFromLabel; });
  float arrowLength = 0;
  for (auto* arrow : arrows) arrowLength = std::max(arrowLength, SizeOnScreen(arrow->ArrowImage().Owner()).x);

  const float kMargin = Engine::Screen::Size().y / 60, kBreath = Engine::Screen::Size().y / 50;
  auto things = Owner().Get<TutorialCanvas>()->ShownThings(), placedFor = things;
  for (auto* glow : Owner().AllBelow<TutorialGlowView>(Engine::Search::ActiveOnly)) {
    if (!things.empty()) glow->Surround(Grown(things.front(), kMargin / 2));
  }
  for (auto* label : labels) placedFor.push_back({vec2(arrowLength), label->Cloth().Size()});
  if (IsAbout(placedFor, _placedFor, kBreath)) return;
  _placedFor = placedFor;

  std::vector<InSight> inSight;
  for (auto& thing : things) {
    inSight.push_back({Grown(thing, kMargin)});
    if (arrowLength > 0) inSight.push_back({Grown(thing, arrowLength + 2 * kMargin), 0.3f});
  }
  for (auto* hand : Owner().AllBelow<TutorialHandView>(Engine::Search::ActiveOnly)) {
    inSight.push_back({AreaOnScreen(hand->Hand(), nullptr), 0.5f});
  }
  if (_kept) {
    auto kept = _kept();
    inSight.insert(inSight.end(), kept.begin(), kept.end());
  }
  auto room = Grown(Engine::Screen::SafeArea(), -kMargin);
  for (auto* label : labels) {
    auto& cloth = label->Cloth();
    auto area = Around(vec2(cloth.WorldPosition()), SizeOnScreen(cloth));
    bool isSeen = label->CanvasGroup().Alpha() > 0;  // then it stays as long as it can
    if (!isSeen || !IsFree(area, inSight, room)) {
      vec2 wish(label->Owner().ToWorld({label->Wish(), 0}));
      for (float scale : {1.f, 0.86f, 0.72f}) {  // on a full board the words are smaller
        cloth.SetScale(Engine::vec3(scale));
        auto size = SizeOnScreen(cloth);
        area = Around(FindLabelPlace(size, wish, inSight, room), size);
        if (IsFree(area, inSight, room)) break;
      }
      cloth.SetWorldPosition({area.Center(), 0});
    }
    inSight.push_back({Grown(area, kMargin)});
    if (things.empty()) continue;
    for (auto* arrow : arrows) Lead(*arrow, area, things.front(), kMargin / 2);
  }
}

}  // namespace Common::Tutorial
