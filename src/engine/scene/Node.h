#pragma once
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <span>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/PartSearch.h"

template <class T>
class Fields;

namespace Engine {
using glm::mat4;
using glm::vec2;
using glm::vec3;
using glm::vec4;

struct Rect {
  vec2 Min{0}, Max{0};
  vec2 Size() const { return Max - Min; }
  vec2 Center() const { return (Min + Max) / 2.f; }
  bool operator==(const Rect&) const = default;
  bool Contains(vec2 p) const { return p.x >= Min.x && p.y >= Min.y && p.x < Max.x && p.y < Max.y; }
};

/// The number of a named layer, given at its first use. There are at most 32. "Default" is 0.
int LayerNumber(std::string_view name);
const std::string& LayerName(int number);

enum class Keep { WorldPlace, LocalPlace };
enum class Search { ActiveOnly, All };

/// What has changed. Layout is marked at the node and all above it, so that it is walked only where a mark stands.
/// Pictures are made of the whole scene at once: there it only counts whether something changed anywhere.
enum class Change : std::uint8_t {
  Layout = 1,  ///< sizes, texts: layout has to run
  Look = 2,    ///< places, colours: a new picture is needed
  Size = 3,    ///< both
  Tree = 4,    ///< parts, children, drawing order, a node that is active for the first time
  All = 7,
};

/// A thing in the scene: a place, a rectangle, parts, and children that move with it.
///
/// Its place is counted from its anchors in the parent's rectangle; below a parent without size that is the parent's
/// own origin. Units are scene units, y upwards, angles in degrees, and may go past a full turn.
class Node final : public Object {
 public:
  explicit Node(std::string name = "Node") : _name(std::move(name)) {}
  ~Node() override;

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  const Life& LifeOf() const { return _life; }
  /// Never the same for two nodes, also not one after the other.
  std::int64_t InstanceId() const { return std::int64_t(_life.Generation()) << 32 | _life.Slot(); }
  /// Ends with all below it at the end of the frame; from then on every link to it reads as none.
  void Destroy();
  CancellationToken Destroyed() const;

  // ---- the tree
  Node* Parent() const { return _parent; }
  std::span<const Ref<Node>> Children() const { return _children; }
  Node& Add(std::string name);
  /// Takes over the node as its last child.
  void Adopt(Ref<Node> child, Keep keep = Keep::LocalPlace);
  void SetParent(Node& parent, Keep keep = Keep::WorldPlace);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);                ///< later siblings are drawn above; past the end counts as last
  bool IsBelow(const Node& other) const;          ///< or the same
  Node* Find(std::string_view path) const;        ///< "Window/Title"; "." is itself, "Row#2" the third child called Row
  std::string PathFrom(const Node& above) const;  ///< what Find needs there to come here
  Node* FindBelow(std::string_view name) const;

  bool IsActive() const { return _active; }
  bool IsActiveInTree() const { return _activeInTree; }
  bool HasBeenActiveInTree() const { return _hasBeenActive; }
  void SetActive(bool active);

  // ---- parts
  std::span<const Ref<Component>> Components() const { return _components; }
  Component& Add(const ComponentType& type);
  template <class T>
  T& Add();
  template <class T>
  T* Get() const;  ///< T or derived from it; also an interface
  template <class T>
  T& GetOrAdd();
  template <class T>
  T* GetBelow(Search search = Search::All) const;  ///< itself first
  template <class T>
  T* GetAbove() const;  ///< itself first
  template <class T>
  std::vector<T*> AllBelow(Search search = Search::All) const;

  // ---- the place
  vec3 Position() const;  ///< of the pivot, in the parent's space
  void SetPosition(vec3 position);
  vec2 AnchoredPosition() const { return _anchored; }
  void SetAnchoredPosition(vec2 position);
  vec3 Euler() const { return _euler; }
  void SetEuler(vec3 degrees);
  vec3 Scale() const { return _scale; }
  void SetScale(vec3 scale);
  const mat4& World() const;
  vec3 WorldPosition() const { return vec3(World()[3]); }
  void SetWorldPosition(vec3 position);
  vec3 WorldEuler() const;
  void SetWorldEuler(vec3 degrees);
  vec3 WorldScale() const;  ///< without signs
  vec3 ToWorld(vec3 local) const { return vec3(World() * vec4(local, 1)); }
  vec3 ToLocal(vec3 world) const;  ///< a direction of scale 0 counts as one of scale 1

  // ---- the rectangle
  vec2 AnchorMin() const { return _anchorMin; }
  vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(vec2 min, vec2 max);
  vec2 Pivot() const { return _pivot; }
  void SetPivot(vec2 pivot);
  vec2 SizeDelta() const { return _sizeDelta; }  ///< what the size has beyond the distance of its anchors
  void SetSizeDelta(vec2 delta);
  vec2 Size() const;
  void SetSize(vec2 size) { SetSizeDelta(_sizeDelta + size - Size()); }
  Rect Bounds() const;  ///< in its own space
  /// The way from the upper right anchor to its upper right corner.
  vec2 OffsetMax() const { return _anchored + _sizeDelta * (1.f - _pivot); }
  void SetOffsets(vec2 min, vec2 max);

  int Layer = 0;  ///< which cameras see it, unless it stands on a camera's canvas; see LayerNumber
  /// Marks it and all above it, up to the first one marked already.
  void Touch(Change change) const;
  /// The flags since the last call, which clears them; those of the nodes below stay.
  bool TakeChange(Change change) const;
  bool HasChange(Change change) const { return _changes & int(change); }
  /// For the drawing code: whether something changed anywhere since the last call.
  static bool TakePictureChange(Change change);

  static void Describe(Fields<Node>& f);

 private:
  friend class Component;
  friend class Scene;
  friend class TreeCopy;
  friend class BoundClip;
  void ActiveChanged();
  void UpdateActivity();
  void UpdateChildren();
  void End();
  void MarkMoved() const;
  void MarkResized();
  void ChildrenChanged();
  void TellParentChanged();
  void SetLocal(const mat4& local);
  void CopyOwnFields(const Node& from);
  void FieldWritten(const void* field);
  void* FindPart(PartSearch& search) const;
  void* FindPartBelow(PartSearch& search, Search which) const;
  void AddPartsBelow(PartSearch& search, Search which, std::vector<void*>& found) const;
  vec2 AnchorPoint() const;
  mat4 Local() const;

  // What moves it lies together in memory.
  Life _life;
  Node* _parent = nullptr;
  std::vector<Ref<Node>> _children;
  bool _active = true, _activeInTree = false, _hasBeenActive = false, _isRoot = false;
  mutable bool _moved = true;
  mutable std::uint8_t _changes = std::uint8_t(Change::All);
  float _z = 0;
  vec2 _anchored{0}, _anchorMin{0.5f}, _anchorMax{0.5f}, _pivot{0.5f}, _sizeDelta{0};
  vec3 _euler{0}, _scale{1};

  mutable mat4 _world{1};
  std::vector<Ref<Component>> _components;
  std::string _name;
  mutable std::optional<CancellationSource> _destroyed;  // made when somebody asks
};

template <class T>
T* Node::Get() const {
  return static_cast<T*>(FindPart(PartSearch::For<T>()));
}
template <class T>
T* Node::GetBelow(Search search) const {
  return static_cast<T*>(FindPartBelow(PartSearch::For<T>(), search));
}
template <class T>
T* Node::GetAbove() const {
  for (auto* node = this; node; node = node->_parent) {
    if (auto* found = node->template Get<T>()) return found;
  }
  return nullptr;
}
template <class T>
std::vector<T*> Node::AllBelow(Search search) const {
  std::vector<void*> found;
  AddPartsBelow(PartSearch::For<T>(), search, found);
  std::vector<T*> all;
  for (auto* part : found) all.push_back(static_cast<T*>(part));
  return all;
}

}  // namespace Engine

#include "engine/scene/ComponentType.h"

template <class T>
T& Engine::Node::Add() {
  return static_cast<T&>(Add(ComponentType::Of<T>()));
}
template <class T>
T& Engine::Node::GetOrAdd() {
  auto* found = Get<T>();
  return found ? *found : Add<T>();
}
