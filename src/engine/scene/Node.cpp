/*
 * Keeps the tree of nodes: what stands below what, which nodes are active, where they are and how
 * large. Places are worked out late: a change marks the node and all below it as moved, and World
 * multiplies along the parents when it is next asked. Touch goes the other way and leaves layout
 * flags on the nodes above, besides the bits for the whole picture that all nodes share. Activity
 * spreads from parents to children and reaches components through Wake and Sleep. Callbacks may
 * change the lists, so loops that run them go by index.
 */
#include "engine/scene/Node.h"

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/scene/Scene.h"
#include "engine/scene/VectorFields.h"

namespace Engine {
using glm::mat3;

static std::vector<std::string>& LayerNames() {
  static std::vector<std::string> names{"Default"};
  return names;
}

// An unknown name gets the next free number. The number is the place in the list, from 0 to 31,
// and names are never removed, so it stays valid.
int LayerNumber(std::string_view name) {
  auto& names = LayerNames();
  auto found = std::ranges::find(names, name) - names.begin();
  if (found == std::ssize(names)) {
    if (names.size() == 32) throw InvalidOperation("There are too many layers for \"" + std::string(name) + "\".");
    names.emplace_back(name);
  }
  return int(found);
}

const std::string& LayerName(int number) { return LayerNames().at(size_t(number)); }

Node::~Node() {
  // Others may still hold a child, whose plain pointer to its parent would then lead nowhere.
  for (auto& child : _children) child->_parent = nullptr;
  if (_destroyed) _destroyed->Cancel();
}

void Node::Destroy() { Scene::Current()._endingNodes.emplace_back(this); }

CancellationToken Node::Destroyed() const {
  if (!_destroyed) {
    // The source is made when somebody first asks. For a node that has ended by then it is
    // cancelled at once, as End won't run again to do it.
    _destroyed.emplace();
    if (!_life.Generation()) _destroyed->Cancel();
  }
  return _destroyed->Token();
}

// ---- the tree

// A flat direction, one of scale 0, is given its normal.
static mat3 WithoutFlatness(const mat4& matrix) {
  mat3 m(matrix);
  for (int i = 0; i < 3; ++i) {
    if (m[i] != vec3(0)) continue;
    // Taking the other two in cyclic order keeps the handedness: for the scale (2, 3, 0) the z
    // axis becomes (2,0,0) x (0,3,0) = (0,0,6), then (0,0,1). With no zero column left by this,
    // the matrix of a flat node can be inverted.
    vec3 normal = glm::cross(m[(i + 1) % 3], m[(i + 2) % 3]);
    if (normal == vec3(0)) return mat3(1);  // no more than a line is left
    m[i] = glm::normalize(normal);
  }
  return m;
}

Node& Node::Add(std::string name) {
  auto child = std::make_shared<Node>(std::move(name));
  auto& added = *child;
  Adopt(std::move(child));
  return added;
}

void Node::Adopt(Ref<Node> child, Keep keep) {
  if (child->_parent == this) return;
  // IsBelow counts the node itself, so this also keeps a node from adopting itself.
  if (IsBelow(*child)) throw InvalidOperation("A node can't stand below itself.");
  if (!_life.Generation() || !child->_life.Generation()) throw DestroyedObject();
  // World place and size have to be taken while the old parent still counts; both are compared or
  // restored after the change.
  mat4 world = keep == Keep::WorldPlace ? child->World() : mat4(1);
  vec2 size = child->Size();
  auto* before = std::exchange(child->_parent, this);
  if (keep == Keep::WorldPlace) {
    mat4 above(WithoutFlatness(World()));
    // Going through mat3 drops the translation, so it is put back before inverting.
    above[3] = World()[3];
    child->SetLocal(glm::inverse(above) * world);
  }
  if (before) {
    std::erase(before->_children, child);
    before->ChildrenChanged();
  }
  _children.push_back(child);
  child->MarkMoved();
  child->_changes = 0;  // the flags above the new place have to be set as well
  child->Touch(Change::All);
  if (child->Size() != size) child->MarkResized();  // it stretches with whatever it stands in
  child->TellParentChanged();
  ChildrenChanged();
  child->UpdateActivity();
}

void Node::SetParent(Node& parent, Keep keep) { parent.Adopt(Self(this), keep); }

int Node::SiblingIndex() const {
  if (!_parent) return 0;
  auto& all = _parent->_children;
  return int(std::ranges::find(all, this, [](auto& node) { return node.get(); }) - all.begin());
}

void Node::SetSiblingIndex(int index) {
  if (!_parent) return;
  auto& all = _parent->_children;
  int from = SiblingIndex(), to = std::clamp(index, 0, int(all.size()) - 1);
  auto at = all.begin();
  // The others keep their order: moving b from 1 to 3 in a b c d e turns the part b c d into c d b
  // and gives a c d b e.
  if (from < to) std::rotate(at + from, at + from + 1, at + to + 1);
  if (from > to) std::rotate(at + to, at + from, at + from + 1);
  if (from != to) _parent->ChildrenChanged();
}

bool Node::IsBelow(const Node& other) const {
  for (auto* node = this; node; node = node->_parent) {
    if (node == &other) return true;
  }
  return false;
}

Node* Node::Find(std::string_view path) const {
  if (path.empty() || path == ".") return const_cast<Node*>(this);
  auto slash = path.find('/');
  auto name = path.substr(0, slash);
  int skip = 0;
  // "Item#2" means the third child called "Item". When the rest of the path isn't found below it,
  // later children of that name are tried too.
  if (auto mark = name.rfind('#'); mark != name.npos) {
    for (char c : name.substr(mark + 1)) skip = skip * 10 + (c - '0');
    name = name.substr(0, mark);
  }
  for (auto& child : _children) {
    if (child->_name != name || skip-- > 0) continue;
    auto* found = slash == path.npos ? child.get() : child->Find(path.substr(slash + 1));
    if (found) return found;
  }
  return nullptr;
}

// Writes what Find reads: a node with two earlier siblings of its name gets "#2", the first gets
// no mark. Climbing past the top without meeting the given node throws.
std::string Node::PathFrom(const Node& above) const {
  if (this == &above) return ".";
  if (!_parent) throw InvalidOperation("\"" + _name + "\" does not stand below \"" + above._name + "\".");
  std::string path = _name;
  int namesakes = 0;
  for (auto* child = _parent->_children.data(); child->get() != this; ++child) namesakes += (*child)->_name == _name;
  if (namesakes) path += "#" + std::to_string(namesakes);
  return _parent == &above ? path : _parent->PathFrom(above) + "/" + path;
}

// All direct children come before anything deeper, but then each branch is searched to its end: a
// grandchild's child in the first branch wins over a grandchild in the second.
Node* Node::FindBelow(std::string_view name) const {
  for (auto& child : _children) {
    if (child->_name == name) return child.get();
  }
  for (auto& child : _children) {
    if (auto* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

void* Node::FindPart(PartSearch& search) const {
  for (auto& component : _components) {
    if (auto* found = search.In(*component)) return found;
  }
  return nullptr;
}

void* Node::FindPartBelow(PartSearch& search, Search which) const {
  // Asks only for the node's own switch, so an inactive node hides all below it, while inactive
  // nodes above the start of the search don't matter.
  if (which == Search::ActiveOnly && !_active) return nullptr;
  if (auto* found = FindPart(search)) return found;
  for (auto& child : _children) {
    if (auto* found = child->FindPartBelow(search, which)) return found;
  }
  return nullptr;
}

void Node::AddPartsBelow(PartSearch& search, Search which, std::vector<void*>& found) const {
  if (which == Search::ActiveOnly && !_active) return;
  for (auto& component : _components) {
    if (auto* part = search.In(*component)) found.push_back(part);
  }
  for (auto& child : _children) child->AddPartsBelow(search, which, found);
}

void Node::ChildrenChanged() {
  Touch(Change::All);
  for (size_t i = 0; i < _components.size(); ++i) _components[i]->Tell(&Component::OnChildrenChanged);
}

void Node::TellParentChanged() {
  for (size_t i = 0; i < _components.size(); ++i) _components[i]->Tell(&Component::OnParentChanged);
  for (size_t i = 0; i < _children.size(); ++i) _children[i]->TellParentChanged();
}

// ---- activity

void Node::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  ActiveChanged();
}

void Node::ActiveChanged() {
  if (_active) _changes = 0;  // layout leaves out inactive nodes: those above have to hear of it again
  Touch(Change::Size);
  UpdateActivity();
}

// Parents first. A callback may change the lists, and end the activity that is just being told.
void Node::UpdateActivity() {
  bool active = _active && (_isRoot || (_parent && _parent->_activeInTree));
  if (active == _activeInTree) return;
  // Set before the callbacks, so that they see the new state, and a nested change is compared with
  // it and can end the loop below.
  _activeInTree = active;
  if (active && !std::exchange(_hasBeenActive, true)) Touch(Change::Tree);
  for (size_t i = 0; i < _components.size() && _activeInTree == active; ++i) {
    if (active) {
      _components[i]->Wake(*this);
    } else {
      _components[i]->Sleep();
    }
  }
  UpdateChildren();
}

void Node::UpdateChildren() {
  for (size_t i = 0; i < _children.size(); ++i) {
    auto* child = _children[i].get();
    if (child->_activeInTree == (child->_active && _activeInTree)) continue;
    child->UpdateActivity();
    // The ++i of the loop turns this into 0. Starting over repeats no callbacks, since children
    // whose state is right already are skipped.
    if (i >= _children.size() || _children[i].get() != child) i = size_t(-1);  // they have moved: look again
  }
}

Component& Node::Add(const ComponentType& type) {
  if (type.OnePerNode && std::ranges::any_of(_components, [&](auto& c) { return type.IsA(*c); })) {
    throw InvalidOperation("\"" + _name + "\" has a " + std::string(type.Name) + " already.");
  }
  // Refers to the component itself and not to its entry in the list, so it holds even when
  // callbacks in Wake add more components.
  auto& component = *_components.emplace_back(type.Make());
  // Has to come before Wake, whose callbacks may ask for their Owner.
  component._node = Link<Node>(this);
  Touch(Change::All);
  if (_activeInTree) component.Wake(*this);
  return component;
}

// Order matters: components are disabled while the tree is whole, then the children end, then the
// node's own components hear OnDestroyed. Only after that do their lives end, so links between
// them still work inside these callbacks.
void Node::End() {
  auto keep = Self(this);
  _active = false;
  UpdateActivity();
  for (auto& child : std::exchange(_children, {})) child->End();
  for (size_t i = 0; i < _components.size(); ++i) {
    if (_components[i]->_created) _components[i]->Tell(&Component::OnDestroyed);
  }
  if (_destroyed) _destroyed->Cancel();
  for (auto& component : _components) component->_life.End();
  _life.End();
  _components.clear();
  _parent = nullptr;
}

// ---- the place

static std::uint8_t gPictureChanges = std::uint8_t(Change::All);

void Node::Touch(Change change) const {
  gPictureChanges |= std::uint8_t(change);
  if (!(int(change) & int(Change::Layout))) return;
  // Stops at the first flagged node, relying on those above it being flagged too. Whoever puts a
  // node under another parent has to clear its flags first, as Adopt does, or the new parents
  // would never hear of it.
  for (auto* node = this; node && !node->HasChange(Change::Layout); node = node->_parent) {
    node->_changes |= std::uint8_t(Change::Layout);
  }
}

bool Node::TakePictureChange(Change change) {
  bool changed = gPictureChanges & int(change);
  gPictureChanges &= ~int(change);
  return changed;
}

bool Node::TakeChange(Change change) const {
  bool changed = _changes & int(change);
  _changes &= ~int(change);
  return changed;
}

// Below a moved node every world place is stale already.
void Node::MarkMoved() const {
  if (_moved) return;
  _moved = true;
  for (auto& child : _children) child->MarkMoved();
}

vec2 Node::AnchorPoint() const {
  if (!_parent) return vec2(0);
  vec2 size = _parent->Size();
  // Measured from the parent's pivot. In a parent 800 wide with its pivot at 0.5, anchors at 1
  // give 800 * (1 - 0.5) = 400, the right edge; anchors from 0 to 1 with an own pivot of 0.5 give
  // 0, the middle.
  return size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - _parent->_pivot);
}

vec3 Node::Position() const { return vec3(AnchorPoint() + _anchored, _z); }

void Node::SetPosition(vec3 position) {
  vec2 anchored = vec2(position) - AnchorPoint();
  if (anchored == _anchored && position.z == _z) return;
  _anchored = anchored;
  _z = position.z;
  MarkMoved();
  Touch(Change::Look);
}

void Node::SetAnchoredPosition(vec2 position) { SetPosition(vec3(AnchorPoint() + position, _z)); }

void Node::SetWorldPosition(vec3 position) { SetPosition(_parent ? _parent->ToLocal(position) : position); }

vec3 Node::ToLocal(vec3 world) const { return glm::inverse(WithoutFlatness(World())) * (world - vec3(World()[3])); }

static mat3 TurnOf(vec3 degrees) {
  vec3 angle = glm::radians(degrees);
  // Each further rotate multiplies from the right, so the one written last acts first.
  mat4 turn = glm::rotate(mat4(1), angle.y, vec3(0, 1, 0));
  turn = glm::rotate(turn, angle.x, vec3(1, 0, 0));
  return mat3(glm::rotate(turn, angle.z, vec3(0, 0, 1)));
}

// The same turn has many angles: of those the nearest to what they were, so that 370 degrees stay 370.
static vec3 EulerOf(const mat3& turn, vec3 before) {
  // For this order of turns the y of the third column is minus the sine of x. Rounding can push it
  // just beyond 1, where asin would give no number.
  float sine = std::clamp(-turn[2].y, -1.f, 1.f);
  vec3 found(std::asin(sine), std::atan2(turn[2].x, turn[2].z), std::atan2(turn[0].y, turn[1].y));
  bool isUpright = std::abs(sine) > 0.99999f;  // then y and z turn about the same axis
  if (isUpright) found.y = std::atan2(-turn[0].z, turn[0].x);
  found = glm::degrees(found);
  // Only the sum or difference of y and z is known here, so z stays what it was and y takes the
  // rest: with x at 90, a found y of 30 and an old z of 10, y becomes 40.
  if (isUpright) found = vec3(found.x, found.y + (sine > 0 ? before.z : -before.z), before.z);
  auto nearest = [&](vec3 angles) { return angles + 360.f * glm::round((before - angles) / 360.f); };
  auto distance = [&](vec3 angles) { return glm::dot(glm::abs(angles - before), vec3(1)); };
  // asin gives x only from -90 to 90, but every turn has a second set of angles. If x was 170 and
  // the rest 0, the first set is 10, 180, 180; the second leads back to 170, 0, 0.
  vec3 first = nearest(found), second = nearest(vec3(180 - found.x, found.y + 180, found.z + 180));
  return distance(second) < distance(first) ? second : first;
}

static mat3 WithoutScale(mat3 m) {
  for (int i = 0; i < 3; ++i) m[i] = glm::normalize(m[i]);
  // Flipping one axis takes out a mirroring and leaves a pure turn. The columns must not be zero,
  // so callers pass the matrix through WithoutFlatness first.
  if (glm::determinant(m) < 0) m[0] = -m[0];
  return m;
}

// The scale keeps its signs where it can.
void Node::SetLocal(const mat4& local) {
  mat3 turn = WithoutFlatness(local);
  vec3 scale;
  for (int i = 0; i < 3; ++i) {
    // The length comes from the matrix as given and not from the repaired one, so a flat direction
    // keeps its scale of 0.
    scale[i] = std::copysign(glm::length(vec3(local[i])), _scale[i]);
    turn[i] = glm::normalize(turn[i]) * (std::signbit(_scale[i]) ? -1.f : 1.f);
  }
  // The old signs don't fit when the number of mirrored axes has changed between even and odd; x
  // then takes the difference.
  if (glm::determinant(turn) < 0) {
    scale.x = -scale.x;
    turn[0] = -turn[0];
  }
  _euler = EulerOf(turn, _euler);
  _scale = scale;
  _anchored = vec2(local[3]) - AnchorPoint();
  _z = local[3].z;
}

vec3 Node::WorldEuler() const { return EulerOf(WithoutScale(WithoutFlatness(World())), vec3(0)); }

void Node::SetWorldEuler(vec3 degrees) {
  mat3 parent = _parent ? WithoutScale(WithoutFlatness(_parent->World())) : mat3(1);
  // For a pure turn the transpose is the inverse, so this takes the parent's turn off the wanted
  // one.
  SetEuler(EulerOf(glm::transpose(parent) * TurnOf(degrees), _euler));
}

// Lengths have no sign: a mirrored node shows positive values here.
vec3 Node::WorldScale() const {
  auto& world = World();
  return {glm::length(vec3(world[0])), glm::length(vec3(world[1])), glm::length(vec3(world[2]))};
}

void Node::SetEuler(vec3 degrees) {
  if (degrees == _euler) return;
  _euler = degrees;
  MarkMoved();
  Touch(Change::Look);
}

void Node::SetScale(vec3 scale) {
  if (scale == _scale) return;
  _scale = scale;
  MarkMoved();
  Touch(Change::Look);
}

// Turned about z, then x, then y.
mat4 Node::Local() const {
  vec3 angle = glm::radians(_euler);
  mat4 local(1);
  if (angle.x == 0 && angle.y == 0) {  // nearly all
    // An angle of 0 gives exactly 1 and 0, without calling the functions.
    float c = angle.z == 0 ? 1 : std::cos(angle.z), s = angle.z == 0 ? 0 : std::sin(angle.z);
    local[0] = vec4(c, s, 0, 0) * _scale.x;
    local[1] = vec4(-s, c, 0, 0) * _scale.y;
    local[2].z = _scale.z;
  } else {
    local = glm::scale(mat4(TurnOf(_euler)), _scale);
  }
  local[3] = vec4(Position(), 1);
  return local;
}

const mat4& Node::World() const {
  if (_moved) {
    // Asking the parent first also refreshes those above it. So a node that isn't marked has no
    // marked node above, which lets MarkMoved stop early.
    _world = _parent ? _parent->World() * Local() : Local();
    _moved = false;
  }
  return _world;
}

// ---- the rectangle

vec2 Node::Size() const {
  if (!_parent || _anchorMin == _anchorMax) return _sizeDelta;
  // In a parent 800 wide, anchors from 0.25 to 0.75 and a delta of -20 give 400 - 20 = 380.
  return _parent->Size() * (_anchorMax - _anchorMin) + _sizeDelta;
}

Rect Node::Bounds() const {
  // Counts from the pivot: a size of (100, 40) with the pivot (0, 0.5) reaches from (0, -20) to
  // (100, 20).
  vec2 size = Size();
  return {-size * _pivot, size * (1.f - _pivot)};
}

void Node::SetAnchors(vec2 min, vec2 max) {
  if (min == _anchorMin && max == _anchorMax) return;
  _anchorMin = min;
  _anchorMax = max;
  MarkResized();
}

void Node::SetPivot(vec2 pivot) {
  if (pivot == _pivot) return;
  _pivot = pivot;
  MarkResized();
}

void Node::SetSizeDelta(vec2 delta) {
  if (delta == _sizeDelta) return;
  _sizeDelta = delta;
  MarkResized();
}

void Node::SetOffsets(vec2 min, vec2 max) {
  SetSizeDelta(max - min);
  SetAnchoredPosition(min + _sizeDelta * _pivot);
}

void Node::MarkResized() {
  MarkMoved();
  Touch(Change::Size);
  for (size_t i = 0; i < _components.size(); ++i) _components[i]->Tell(&Component::OnSizeChanged);
  for (size_t i = 0; i < _children.size(); ++i) {
    // Children whose anchors coincide keep their size; MarkMoved has already taken care of their
    // place.
    if (_children[i]->_anchorMin != _children[i]->_anchorMax) _children[i]->MarkResized();
  }
}

// ---- fields

void Node::CopyOwnFields(const Node& from) {
  _name = from._name;
  _active = from._active;
  Layer = from.Layer;
  _anchored = from._anchored;
  _anchorMin = from._anchorMin;
  _anchorMax = from._anchorMax;
  _pivot = from._pivot;
  _sizeDelta = from._sizeDelta;
  _z = from._z;
  _euler = from._euler;
  _scale = from._scale;
}

// Catches up on what the setters would have done, for a field written directly. The address tells
// which one it was.
void Node::FieldWritten(const void* field) {
  if (field == &_active) return ActiveChanged();
  if (field == &_anchorMin || field == &_anchorMax || field == &_pivot || field == &_sizeDelta) return MarkResized();
  MarkMoved();
  Touch(Change::Look);
}

// Layers stand in texts by name, because their numbers depend on the order in which names first
// come up.
static const TypeInfo& LayerType() {
  static const TypeInfo type = [] {
    TypeInfo info = TypeOf<int>::Info();
    info.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      *static_cast<int*>(value) = LayerNumber(reader.Text());
    };
    info.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      writer.Text(LayerName(*static_cast<const int*>(value)));
    };
    return info;
  }();
  return type;
}

void Node::Describe(Fields<Node>& f) {
  f("name", &Node::_name);
  f("active", &Node::_active);
  f("layer", &Node::Layer).As(LayerType());
  f("position", &Node::_anchored);
  f("z", &Node::_z);
  f("euler", &Node::_euler);
  f("scale", &Node::_scale);
  f("anchorMin", &Node::_anchorMin);
  f("anchorMax", &Node::_anchorMax);
  f("pivot", &Node::_pivot);
  // This is the delta and not what Size returns: with stretched anchors the parent's share comes
  // on top.
  f("size", &Node::_sizeDelta);
}

}  // namespace Engine
