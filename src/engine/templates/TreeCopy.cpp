/*
 * Copies a node tree in two passes. The first makes all nodes and components and notes, by life
 * slot, how many bytes each copy lies from its original; the second copies the described fields
 * and shifts links that led into the tree by that distance. A file-wide run number tells this
 * copy's notes from older ones. The parts hear FieldsApplied once all fields are in, and injection
 * comes last.
 */
#include "engine/templates/TreeCopy.h"

namespace Engine {
namespace {
// Where the copy of each object is, found by the slot of its life. Entries of earlier copies are stale, not removed.
struct Twin {
  std::uint32_t Run = 0, Generation = 0;
  std::ptrdiff_t Distance = 0;
  const Life* Lives = nullptr;
};
std::vector<Twin> gTwins;
std::uint32_t gRun = 0;

void Remember(const Life& from, const Life& to, std::ptrdiff_t distance) {
  if (from.Slot() >= gTwins.size()) gTwins.resize(from.Slot() * 2 + 64);
  gTwins[from.Slot()] = {gRun, from.Generation(), distance, &to};
}

void Move(const LinkMover&, AnyLink& link) {
  if (link.Slot() >= gTwins.size()) return;
  auto& twin = gTwins[link.Slot()];
  // A slot noted by an earlier run, or for a life of another generation, doesn't count: the link
  // then stays where it led.
  if (twin.Run == gRun && twin.Generation == link.Generation()) link.MoveTo(twin.Distance, *twin.Lives);
}

std::ptrdiff_t Distance(const void* from, const void* to) {
  return static_cast<const char*>(to) - static_cast<const char*>(from);
}
}  // namespace

Ref<Node> TreeCopy::CopyNodes(const Node& from) {
  auto copy = std::make_shared<Node>();
  copy->CopyOwnFields(from);
  Remember(from._life, copy->_life, Distance(&from, copy.get()));
  copy->_components.reserve(from._components.size());
  for (auto& part : from._components) {
    auto& made = copy->_components.emplace_back(part->_type->Make());
    made->_node = Link<Node>(*copy);
    made->_enabled = part->_enabled;
    Remember(part->_life, made->_life, Distance(part.get(), made.get()));
    _parts.emplace_back(part.get(), made.get());
  }
  copy->_children.reserve(from._children.size());
  for (auto& child : from._children) {
    copy->_children.push_back(CopyNodes(*child));
    copy->_children.back()->_parent = copy.get();
  }
  return copy;
}

Ref<Node> TreeCopy::Of(const Node& top, Container* container) {
  ++gRun;
  TreeCopy copy;
  auto made = copy.CopyNodes(top);
  LinkMover mover{&Move};
  Copier copier{&mover};
  // A field may link to a part or node that comes later in the tree, so all of them had to be made
  // and remembered before this.
  for (auto& [from, to] : copy._parts) {
    auto& type = *from->_type;
    CopyMembers(copier, type.Whole(*to), type.Whole(*from), type.Fields);
  }
  for (auto& [from, to] : copy._parts) to->FieldsApplied();
  if (container) {
    for (auto& [from, to] : copy._parts) {
      if (to->_type->Inject) to->_type->Inject(*to, *container);
    }
  }
  return made;
}

}  // namespace Engine
