/*
 * Simulates hanging ropes as chains of nodes and draws each as a textured strip. Bind cuts the
 * chain and ties its ends to two pins; after that every late update runs the Simulate of the
 * derived rope, and a new mesh is asked for only once a node has visibly moved. OnFill turns the
 * nodes into bones and bends the strip along them. DravRope and Rope share nodes and drawing, but
 * step and pull in different ways. The spacing has to be set before Bind, which fixes the length
 * of the strip from it.
 */
#include "presentation/graphics/Ropes.h"

#include <glm/geometric.hpp>

#include "base/FrameLoop.h"
#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::vec2;
using Engine::vec3;

// Gives a zero vector for a way of no length, where dividing would spread NaN through the nodes.
static vec3 DirectionOf(vec3 way) {
  float length = glm::length(way);
  return length > 0 ? way / length : vec3(0);
}

// ---- the strip

void RopeStrip::Describe(Fields<RopeStrip>& f) {
  f.Base<SortedGraphic>();
  f("_texture", &RopeStrip::_texture);
  f("_start", &RopeStrip::_start);
  f("_end", &RopeStrip::_end);
  f("_count", &RopeStrip::_count);
  f("_width", &RopeStrip::_width);
  f("_tesselation", &RopeStrip::_tesselation);
  f("_simulations", &RopeStrip::_simulations);
  f("_simulateOnAwake", &RopeStrip::_simulateOnAwake);
  f("_bindOnAwake", &RopeStrip::_bindOnAwake);
}

void RopeStrip::OnCreated() {
  if (_bindOnAwake) Bind();
  if (_simulateOnAwake) StartSimulation();
}

// A pinned node takes its place from the pin, brought into the strip's own space, so what the
// solvers write to its Place doesn't show while it has a Target.
vec3 RopeStrip::PositionOf(const RopeNode& node) const {
  return node.Target ? Owner().ToLocal(node.Target->WorldPosition()) : node.Place;
}

void RopeStrip::Bind() {
  _boundSpacing = Spacing();
  _nodes.assign(size_t(std::max(_count, 0)), {});
  for (size_t i = 0; i < _nodes.size(); ++i) {
    _nodes[i].Place = _nodes[i].Previous = vec3(Spacing() * float(i), 0, 0);
    if (i == 0) _nodes[i].Target = _start;
    // With a single node both conditions hold, and the end pin wins.
    if (i + 1 == _nodes.size()) _nodes[i].Target = _end;
  }
  MarkStale();
}

void RopeStrip::OnLateUpdate() {
  if (!_enableSimulation || _nodes.empty()) return;
  Simulate(float(FrameLoop::Main().Delta()));
  constexpr float kSeen = 0.01f;
  // Compares with the place last drawn, not with the last frame, so a slow drift adds up until it
  // passes the limit and is shown.
  auto hasMoved = [this](const RopeNode& node) { return glm::distance(node.Seen, PositionOf(node)) > kSeen; };
  if (std::ranges::none_of(_nodes, hasMoved)) return;
  for (auto& node : _nodes) node.Seen = PositionOf(node);
  MarkStale();
}

// Each vertex follows the two nodes that it lies between, so the strip bends softly.
void RopeStrip::OnFill(Engine::MeshBuilder& mesh) {
  if (_nodes.size() < 2 || !_texture) return;
  struct Bone {
    vec2 Place, Along, Aside;
  };
  std::vector<Bone> bones(_nodes.size());
  for (size_t i = 0; i < bones.size(); ++i) {
    // The first node has no piece before it and borrows the one after it.
    size_t from = i ? i - 1 : 0;
    vec2 piece(PositionOf(_nodes[from + 1]) - PositionOf(_nodes[from]));
    float length = glm::length(piece);
    vec2 along = length > 0 ? piece / length : vec2(1, 0);
    bones[i] = {vec2(PositionOf(_nodes[i])), along * (length / BoneLength()), {-along.y, along.x}};
  }
  float spacing = _boundSpacing, length = spacing * float(_nodes.size() - 1);
  auto place = [&](float x, float y) {
    size_t first = std::min(size_t(x / spacing), bones.size() - 2);
    float way = x / spacing - float(first);
    // A cosine eases from one bone to the next: a quarter of the way gives a share of about 0.15,
    // half of it 0.5.
    float share = (1 - std::cos(float(M_PI) * std::clamp(way, 0.f, 1.f))) / 2;
    auto at = [&](size_t i) { return bones[i].Place + bones[i].Along * (x - spacing * float(i)) + bones[i].Aside * y; };
    return vec3(glm::mix(at(first), at(first + 1), share), 0);
  };

  mesh.Picture = _texture.Page();
  auto uv = _texture.Uv();
  vec2 size = _texture.Size();
  // The length of strip that one picture covers. At 250 by 100 the shape is 2.5 and the picture
  // repeats every two widths; at 50 by 100 it repeats every half width.
  float shape = size.x / size.y, tile = _width * (shape >= 1 ? std::floor(shape) : shape);
  auto color = Engine::Pack(Color());
  constexpr int kMostColumns = 2000;  // a tiny step on a long rope would never end
  float step = std::max(_tesselation, length / kMostColumns), rest = length * 1e-4f;
  for (float x = 0; x < length - rest;) {
    // A column ends where the picture begins anew.
    float begins = std::floor(x / tile + 1e-4f) * tile;
    // With a step of 1.5, a tile of 2 and a length of 5, the columns end at 1.5, 2, 3.5, 4 and 5.
    float end = std::min({x + step, begins + tile, length});
    float u = glm::mix(uv.Min.x, uv.Max.x, (x - begins) / tile),
          v = glm::mix(uv.Min.x, uv.Max.x, (end - begins) / tile);
    auto low = Engine::Brush::InPicture({0.5f, 0}), high = Engine::Brush::InPicture({0.5f, 1});  // smooth long sides
    mesh.Quad({{place(x, -_width / 2), {u, uv.Min.y}, color, low},
               {place(end, -_width / 2), {v, uv.Min.y}, color, low},
               {place(end, _width / 2), {v, uv.Max.y}, color, high},
               {place(x, _width / 2), {u, uv.Max.y}, color, high}});
    x = end;
  }
}

// ---- the rope of the cards

void DravRope::Describe(Fields<DravRope>& f) {
  f.Base<RopeStrip>();
  f("_frictionFactor", &DravRope::_frictionFactor);
  f("_maxPositionDelta", &DravRope::_maxPositionDelta);
  f("_gravity", &DravRope::_gravity);
  f("_fixedUpdateDeltaTime", &DravRope::_fixedUpdateDeltaTime);
}

void DravRope::Bind(int count, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end) {
  _count = count;
  _start = start;
  _end = end;
  RopeStrip::Bind();
}

// The type of the first argument picks the overload: an int is a count of nodes, a float a length.
// The length is spread over the present _count before the nodes are made, since the base Bind
// reads it through Spacing. A rope of 2500 units triples the distance that counts as a jump.
void DravRope::Bind(float ropeLength, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end) {
  UpdateLength(ropeLength);
  _initNodeLength = _nodeLength;
  _maxPositionDelta *= std::ceil(ropeLength / 1000);
  Bind(_count, start, end);
  Simulate(float(FrameLoop::Main().Delta()));
}

void DravRope::Simulate(float seconds) {
  if (_nodes.size() < 2) return;
  LayStraightAfterJump();
  float steps = seconds / _fixedUpdateDeltaTime;
  // A frame of 16.7 ms gives 2 steps of 8.3 ms, one of 33 ms would give 4 and is held to 3. Time
  // beyond that is dropped, so the rope slows down instead of costing ever more. The finite check
  // comes first because casting NaN to int is undefined.
  for (int left = std::isfinite(steps) ? int(std::clamp(steps, 1.f, 3.f)) : 1; left > 0; --left) {
    Integrate();
    for (int i = 0; i < _simulations; ++i) Relax();
  }
}

void DravRope::LayStraightAfterJump() {
  vec3 first = PositionOf(_nodes.front()), last = PositionOf(_nodes.back());
  bool jumped = glm::distance(first, PositionOf(_nodes[1])) > _maxPositionDelta ||
                glm::distance(last, PositionOf(_nodes[_nodes.size() - 2])) > _maxPositionDelta;
  if (!jumped) return;
  vec3 direction = first == last ? vec3(1, 0, 0) : glm::normalize(last - first);
  for (size_t i = 1; i + 1 < _nodes.size(); ++i) {
    // Previous is set as well, so the nodes start at rest and don't carry the jump on as speed.
    _nodes[i].Place = _nodes[i].Previous = first + direction * _nodeLength * float(i);
  }
}

// Verlet steps: the speed isn't stored but follows from the last two places, so Relax changes it
// too by moving a node. Both end nodes are left out. From rest, the default gravity moves a node
// by 3000 * 0.0083 * 0.0083, about 0.21 units.
void DravRope::Integrate() {
  for (size_t i = 1; i + 1 < _nodes.size(); ++i) {
    auto& node = _nodes[i];
    vec3 velocity = (node.Place - node.Previous) / _fixedUpdateDeltaTime;
    node.Previous = node.Place;
    node.Place += (velocity * _frictionFactor + _gravity * _fixedUpdateDeltaTime) * _fixedUpdateDeltaTime;
  }
}

// Brings neighbours towards their distance without a square root.
void DravRope::Relax() {
  float rest = _nodeLength * _nodeLength;
  for (size_t i = 0; i + 1 < _nodes.size(); ++i) {
    vec3 way = PositionOf(_nodes[i + 1]) - PositionOf(_nodes[i]);
    // The factor is 0 at the rest distance, negative beyond it and positive below. At twice the
    // distance it is 1/5 - 1/2 = -0.3, so two free nodes end 0.8 of the distance apart, and
    // further passes bring them closer to it.
    vec3 pull = way * (rest / (rest + glm::dot(way, way)) - 0.5f);
    if (i > 0) _nodes[i].Place -= pull;
    _nodes[i + 1].Place += pull;
  }
}

// ---- the light one

void Rope::Describe(Fields<Rope>& f) {
  f.Base<RopeStrip>();
  f("_nodeDistance", &Rope::_nodeDistance);
  f("_tension", &Rope::_tension);
  f("_frictionFactor", &Rope::_frictionFactor);
  f("_maxVelocity", &Rope::_maxVelocity);
  f("_gravityMultiplayer", &Rope::_gravityMultiplayer);
}

void Rope::Bind(int count, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end) {
  _count = count;
  _start = start;
  _end = end;
  RopeStrip::Bind();
  LayStraight();
}

void Rope::Bind(float ropeLength, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end) {
  UpdateNodesDistance(ropeLength);
  Bind(_count, start, end);
}

// When both pins are at one place the direction is zero and the inner nodes gather there.
void Rope::LayStraight() {
  if (_nodes.size() < 2) return;
  vec3 first = PositionOf(_nodes.front()), direction = DirectionOf(PositionOf(_nodes.back()) - first);
  for (size_t i = 1; i + 1 < _nodes.size(); ++i) _nodes[i].Place = first + direction * float(i) * _nodeDistance;
}

// At a tension of 0.5 each side takes half the error: with a distance of 0.2, free nodes 0.6 apart
// both move 0.2 and fit at once.
void Rope::Pull(RopeNode& a, RopeNode& b) const {
  vec3 way = PositionOf(b) - PositionOf(a);
  vec3 pull = DirectionOf(way) * (glm::length(way) - _nodeDistance) * _tension;
  a.Place += pull;
  b.Place -= pull;
}

void Rope::Simulate(float) {
  constexpr float kGravity = 9.81f, kFixedStep = 0.02f;
  for (size_t i = 1; i + 1 < _nodes.size(); ++i) {
    auto& node = _nodes[i];
    // The factor is the share of the last movement that is kept; at 0 a node has no momentum.
    vec3 next = node.Place + (node.Place - node.Previous) * _frictionFactor;
    next.y -= _gravityMultiplayer * kGravity * kFixedStep;
    if (glm::length(next) > _maxVelocity) next = DirectionOf(next) * _maxVelocity;
    node.Previous = node.Place;
    node.Place = next;
  }
  for (int pass = 0; pass < _simulations; ++pass) {
    for (size_t i = 0; i + 1 < _nodes.size(); ++i) Pull(_nodes[i], _nodes[i + 1]);
    // The way back spreads corrections from the end pin too. The chain must not be empty here, or
    // size() - 1 wraps around; OnLateUpdate sees to that.
    for (size_t i = _nodes.size() - 1; i > 0; --i) Pull(_nodes[i], _nodes[i - 1]);
  }
}

}  // namespace Common
