#include "engine/scene/Node.h"

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/scene/Scene.h"
#include "engine/scene/VectorFields.h"

namespace Engine {

Node::~Node() = default;

void Node::Destroy() { Scene::Current()._endingNodes.emplace_back(this); }

CancellationToken Node::Destroyed() const {
  if (!_destroyed) {
    _destroyed.emplace();
    if (!_life.Generation()) _destroyed->Cancel();
  }
  return _destroyed->Token();
}

// ---- the tree

Node& Node::Add(std::string name) {
  auto child = std::make_shared<Node>(std::move(name));
  auto& added = *child;
  Adopt(std::move(child));
  return added;
}

void Node::Adopt(Ref<Node> child, Keep keep) {
  if (IsBelow(*child)) throw InvalidOperation("A node can't stand below itself.");
  mat4 world = keep == Keep::WorldPlace ? child->World() : mat4(1);
  if (child->_parent) {
    child->_parent->Touch(Change::All);
    std::erase(child->_parent->_children, child);
  }
  child->_parent = this;
  _children.push_back(child);
  if (keep == Keep::WorldPlace) {
    mat4 local = glm::inverse(World()) * world;
    vec3 scale(glm::length(vec3(local[0])), glm::length(vec3(local[1])), glm::length(vec3(local[2])));
    if (glm::determinant(local) < 0) scale.x = -scale.x;
    vec3 x = vec3(local[0]) / scale.x, y = vec3(local[1]) / scale.y, z = vec3(local[2]) / scale.z;
    float pitch = std::asin(std::clamp(-z.y, -1.f, 1.f));
    child->_euler = glm::degrees(vec3(pitch, std::atan2(z.x, z.z), std::atan2(x.y, y.y)));
    child->_scale = scale;
    child->SetPosition(vec3(local[3]));
  }
  child->MarkMoved();
  child->_changes = 0;  // the flags above the new place have to be set as well
  child->Touch(Change::All);
  child->TellParentChanged();
  for (auto& component : std::vector(_components)) component->OnChildrenChanged();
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
  if (from < to) std::rotate(at + from, at + from + 1, at + to + 1);
  if (from > to) std::rotate(at + to, at + from, at + from + 1);
  if (from != to) _parent->Touch(Change::All);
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
  for (auto& child : _children) {
    if (child->_name != path.substr(0, slash)) continue;
    auto* found = slash == path.npos ? child.get() : child->Find(path.substr(slash + 1));
    if (found) return found;
  }
  return nullptr;
}

Node* Node::FindBelow(std::string_view name) const {
  for (auto& child : _children) {
    if (child->_name == name) return child.get();
  }
  for (auto& child : _children) {
    if (auto* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

void Node::TellParentChanged() {
  for (auto& component : std::vector(_components)) component->OnParentChanged();
  for (auto& child : std::vector(_children)) child->TellParentChanged();
}

// ---- activity

void Node::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  if (active) _changes = 0;  // who passes over the tree leaves out inactive nodes: those above have to hear of it again
  Touch(Change::All);
  UpdateActivity();
}

void Node::UpdateActivity() {
  bool active = _active && (_isRoot || (_parent && _parent->_activeInTree));
  if (active == _activeInTree) return;
  if (active) {
    Wake();
  } else {
    Sleep();
  }
}

// Parents first. A callback may change the lists, and end the activity that is just being told.
void Node::Wake() {
  _activeInTree = true;
  for (auto& component : std::vector(_components)) {
    if (!_activeInTree) return;
    if (!component->_created) {
      component->_created = true;
      component->OnCreated();
    }
    if (component->_enabled && !component->_running && _activeInTree) {
      component->_running = true;
      component->OnEnabled();
      if (!component->_started) Scene::Current()._toStart.emplace_back(component.get());
    }
  }
  for (auto& child : std::vector(_children)) {
    if (child->_parent == this) child->UpdateActivity();
  }
}

void Node::Sleep() {
  _activeInTree = false;
  for (auto& component : std::vector(_components)) {
    if (std::exchange(component->_running, false)) component->OnDisabled();
  }
  for (auto& child : std::vector(_children)) {
    if (child->_parent == this) child->UpdateActivity();
  }
}

Component& Node::Add(const ComponentType& type) {
  auto component = type.Make();
  component->_node = Link<Node>(this);
  _components.push_back(component);
  Touch(Change::All);
  if (_activeInTree) Wake();
  return *component;
}

void Node::End() {
  auto keep = Self(this);
  if (_activeInTree) Sleep();
  for (auto& child : std::exchange(_children, {})) child->End();
  for (auto& component : _components) {
    if (component->_created) component->OnDestroyed();
  }
  if (_destroyed) _destroyed->Cancel();
  for (auto& component : _components) component->_life.End();
  _life.End();
  _components.clear();
  _parent = nullptr;
}

// ---- the place

void Node::Touch(Change change) const {
  for (auto* node = this; node && (node->_changes & int(change)) != int(change); node = node->_parent) {
    node->_changes |= std::uint8_t(change);
  }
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

vec3 Node::ToLocal(vec3 world) const { return vec3(glm::inverse(World()) * vec4(world, 1)); }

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
    float c = angle.z == 0 ? 1 : std::cos(angle.z), s = angle.z == 0 ? 0 : std::sin(angle.z);
    local[0] = vec4(c, s, 0, 0) * _scale.x;
    local[1] = vec4(-s, c, 0, 0) * _scale.y;
    local[2].z = _scale.z;
  } else {
    local = glm::rotate(local, angle.y, vec3(0, 1, 0));
    local = glm::rotate(local, angle.x, vec3(1, 0, 0));
    local = glm::rotate(local, angle.z, vec3(0, 0, 1));
    local = glm::scale(local, _scale);
  }
  local[3] = vec4(Position(), 1);
  return local;
}

const mat4& Node::World() const {
  if (_moved) {
    _world = _parent ? _parent->World() * Local() : Local();
    _moved = false;
  }
  return _world;
}

// ---- the rectangle

vec2 Node::Size() const {
  if (!_parent || _anchorMin == _anchorMax) return _sizeDelta;
  return _parent->Size() * (_anchorMax - _anchorMin) + _sizeDelta;
}

Rect Node::Bounds() const {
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

void Node::MarkResized() {
  MarkMoved();
  Touch(Change::All);
  for (size_t i = 0; i < _components.size(); ++i) _components[i]->OnSizeChanged();
  for (auto& child : std::vector(_children)) {
    if (child->_anchorMin != child->_anchorMax) child->MarkResized();
  }
}

void Node::Describe(Fields<Node>& f) {
  f("name", &Node::_name);
  f("active", &Node::_active);
  f("layer", &Node::Layer);
  f("position", &Node::_anchored);
  f("z", &Node::_z);
  f("euler", &Node::_euler);
  f("scale", &Node::_scale);
  f("anchorMin", &Node::_anchorMin);
  f("anchorMax", &Node::_anchorMax);
  f("pivot", &Node::_pivot);
  f("size", &Node::_sizeDelta);
}

}  // namespace Engine
