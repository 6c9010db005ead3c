/*
 * Finds where on the screen a label fits best beside its subject. AreaOnScreen turns nodes into
 * screen rectangles, which callers can put into a LabelSpace as subject or kept areas. FindBest
 * then builds a grid of candidate middles and asks Cost for a penalty in pixels for each; the
 * lowest wins. Cost relies on Gap for distance and on Covered for overlap, and both treat
 * rectangles that merely touch as free of each other.
 */
#include "tutorials/core/LabelPlace.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Visibility.h"

namespace Common::Tutorial {
using Engine::vec2;

Engine::Rect AreaOnScreen(const Engine::Node& node, const Engine::Camera* camera) {
  auto own = node.Bounds();
  bool hasSize = own.Size().x > 0 && own.Size().y > 0;
  // These bounds are already in world space, so the loop below must not pass them through ToWorld
  // again; they lack a depth and borrow the node's.
  if (!hasSize) own = WorldBounds(node);  // of what is below it
  // Inside out, so that the first corner replaces both ends.
  Engine::Rect area{vec2(INFINITY), vec2(-INFINITY)};
  for (auto corner : {own.Min, own.Max, vec2(own.Min.x, own.Max.y), vec2(own.Max.x, own.Min.y)}) {
    auto world = hasSize ? node.ToWorld({corner, 0}) : Engine::vec3(corner, node.WorldPosition().z);
    vec2 pixel(camera ? camera->WorldToScreen(world) : world);
    area = {glm::min(area.Min, pixel), glm::max(area.Max, pixel)};
  }
  return area;
}

float Covered(const Engine::Rect& label, const Engine::Rect& area) {
  bool isApart =
      label.Max.x <= area.Min.x || area.Max.x <= label.Min.x || label.Max.y <= area.Min.y || area.Max.y <= label.Min.y;
  if (isApart) return 0;  // nearly all pairs are, and a search compares thousands
  // Edges that should just touch can overlap by a hair after float arithmetic. Without this
  // threshold such a label would pay the full price of covering something.
  constexpr float kRounding = 1e-4f;
  auto common = glm::max(glm::min(label.Max, area.Max) - glm::max(label.Min, area.Min), 0.f);
  float share = common.x * common.y / (label.Size().x * label.Size().y);
  return share > kRounding ? share : 0;
}

/// Measures between the nearest points of the two.
static float Gap(const Engine::Rect& one, const Engine::Rect& other) {
  // On each axis at most one difference is positive, and none where the two overlap. Apart by 30
  // across and 40 upwards gives 50; overlapping gives 0.
  return glm::length(glm::max(glm::max(one.Min - other.Max, other.Min - one.Max), 0.f));
}

bool LabelSpace::HasRoomForArrow(const Engine::Rect& label) const {
  // FindBest puts labels exactly ArrowLength away, and rounding may leave them slightly nearer.
  // With a length of 80, a gap just above 79 still passes.
  constexpr float kRounding = 1;
  return ArrowLength > 0 && Gap(label, Subject) > ArrowLength - kRounding;
}

float LabelSpace::Cost(const Engine::Rect& label, float limit) const {
  constexpr float kForDistance = 3, kForMissingArrow = 0.05f, kForCovering = 10, kWhole = 0.999f;
  constexpr float kOffSubject = 0.2f, kOffMiddle = 0.06f;  // a little, to choose among places that are as near
  float farthest = glm::length(Room.Size());
  bool hasArrow = HasRoomForArrow(label);
  // A label one arrow away pays as little for distance as one that touches the subject. In a room
  // of 1000 by 600, whose diagonal is about 1166, doing without the arrow adds 58, and leaving the
  // room adds 11660.
  float cost = kForDistance * (Gap(label, Subject) - (hasArrow ? ArrowLength : 0)) +
               kOffSubject * glm::length(label.Center() - Subject.Center()) +
               kOffMiddle * glm::length(label.Center() - Room.Center());
  if (ArrowLength > 0 && !hasArrow) cost += kForMissingArrow * farthest;
  if (Covered(label, Room) < kWhole) cost += kForCovering * farthest;
  // Kept areas with weights of 0 or more can only raise the sum, so a place that has already lost
  // skips the objection and the comparisons.
  if (cost >= limit) return cost;
  if (Objection) cost += farthest * Objection(label);
  for (auto& [area, weight] : Kept) {
    if (cost >= limit) break;
    float covered = Covered(label, area);
    // The 1 makes even a sliver of overlap cost a whole diagonal times the weight. With weight 1
    // and half the label covered, that is 6 diagonals.
    if (covered > 0) cost += weight * farthest * (1 + kForCovering * covered);
  }
  return cost;
}

/// The best place touches an edge of something along each axis, or lies in one line with the subject. So only those are
/// tried.
Engine::Rect LabelSpace::FindBest(vec2 size) const {
  // For a label larger than the room, highest falls back to lowest: the clamp below stays valid,
  // and the label starts at the room's minimum corner.
  vec2 half = size / 2.f, lowest = Room.Min + half, highest = glm::max(Room.Max - half, lowest);
  std::vector<float> across, upwards;  // each once: many edges lie outside the room
  auto add = [&](vec2 edge) {
    edge = glm::clamp(edge, lowest, highest);
    if (std::ranges::find(across, edge.x) == across.end()) across.push_back(edge.x);
    if (std::ranges::find(upwards, edge.y) == upwards.end()) upwards.push_back(edge.y);
  };
  auto addEdges = [&](const Engine::Rect& area, float distance) {
    add(area.Min - half - distance);
    add(area.Max + half + distance);
  };
  for (vec2 edge : {Subject.Center(), lowest, highest}) add(edge);
  addEdges(Subject, 0);
  if (ArrowLength > 0) addEdges(Subject, ArrowLength);
  for (auto& [area, weight] : Kept) addEdges(area, 0);

  float least = INFINITY;
  Engine::Rect best{lowest - half, lowest + half};
  for (float x : across) {
    for (float y : upwards) {
      vec2 middle(x, y);
      const Engine::Rect label{middle - half, middle + half};
      float cost = Cost(label, least);
      // On a tie the earlier candidate stays, so the order of the add calls above matters: the
      // subject's middle comes first.
      if (cost < least) {
        least = cost;
        best = label;
      }
    }
  }
  return best;
}

}  // namespace Common::Tutorial
