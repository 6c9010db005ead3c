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

static bool IsAbout(const std::vector<Rect>& one, const std::vector<Rect>& other, float tolerance) {
  return std::ranges::equal(one, other, [&](auto& a, auto& b) {
    return glm::length(a.Min - b.Min) < tolerance && glm::length(a.Max - b.Max) < tolerance;
  });
}

struct ArrowPose {
  vec2 Middle, Way;
};
/// Its tip touches the thing on the side where the label lies. None when the label lies on the thing.
static std::optional<ArrowPose> Lead(const Rect& label, const Rect& thing, float length, float margin) {
  auto way = thing.Center() - glm::clamp(thing.Center(), label.Min, label.Max);
  if (way == vec2(0)) return {};
  way = glm::normalize(way);
  vec2 half = thing.Size() / 2.f / glm::max(glm::abs(way), vec2(1e-3f));
  float back = std::min(half.x, half.y) + margin + length / 2;
  return ArrowPose{thing.Center() - way * back, way};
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
  auto around = _kept ? _kept() : std::vector<InSight>();
  if (around.empty()) {
    for (auto& words : FindSeenWords(Owner())) {
      around.push_back({Grown(words.Area, kMargin / 2), words.IsLarge ? 0.5f : 0.1f});
    }
  }
  inSight.insert(inSight.end(), around.begin(), around.end());
  auto coveredByArrow = [&](const Rect& label) {
    auto pose =
        arrowLength > 0 && !things.empty() ? Lead(label, things.front(), arrowLength, kMargin / 2) : std::nullopt;
    if (!pose) return 0.f;
    float covered = 0;
    auto arrow = Around(pose->Middle, vec2(arrowLength * 0.8f));
    for (auto& [area, weight] : around) covered += weight * Covered(arrow, area);
    return std::min(covered, 0.5f);  // less than for words on one of them
  };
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
        area = Around(FindLabelPlace(size, wish, inSight, room, coveredByArrow), size);
        if (IsFree(area, inSight, room)) break;
      }
      cloth.SetWorldPosition({area.Center(), 0});
    }
    inSight.push_back({Grown(area, kMargin)});
    if (things.empty()) continue;
    for (auto* arrow : arrows) {
      auto pose = Lead(area, things.front(), SizeOnScreen(arrow->ArrowImage().Owner()).x, kMargin / 2);
      if (!pose) continue;
      float angle = std::atan2(pose->Way.y, pose->Way.x) * 180 / std::numbers::pi_v<float>;
      arrow->Place(pose->Middle, {0, 0, angle - 180});  // unturned it points to the left
    }
  }
}

}  // namespace Common::Tutorial
