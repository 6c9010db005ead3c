/*
 * Carries out the life of components: Wake and Sleep turn the activity of a node into callbacks,
 * and Tell keeps what a callback throws from reaching its caller. Life gives each object a slot
 * and a generation, which links compare to see whether it has ended. The rest finds parts by type
 * and keeps the list of types that are known by name.
 */
#include "engine/scene/Component.h"

#include <atomic>

#include "base/Task.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Scene.h"

namespace Engine {

// These outlive all statics that hold nodes.
static std::uint32_t gFirstGeneration = 0;
std::uint32_t* Life::gGenerations = &gFirstGeneration;

static std::vector<std::uint32_t>& Slots() {
  // Slot 0 is taken from the start and never given out: a link that was never set carries it.
  static auto& slots = *new std::vector<std::uint32_t>{0};
  return slots;
}
static std::vector<std::uint32_t>& FreeSlots() {
  static auto& slots = *new std::vector<std::uint32_t>;
  return slots;
}

Life::Life() {
  auto& free = FreeSlots();
  if (free.empty()) {
    auto& slots = Slots();
    _slot = std::uint32_t(slots.size());
    slots.push_back(1);
    // push_back may have moved the numbers, and IsAlive reads them through this pointer.
    gGenerations = slots.data();
  } else {
    _slot = free.back();
    free.pop_back();
  }
  _generation = gGenerations[_slot];
}

void Life::End() {
  if (!_generation) return;
  _generation = 0;
  if (++gGenerations[_slot] == 0) return;  // worn out: an old link could take it for its own
  FreeSlots().push_back(_slot);
}

const Life& LifeOfInterface(const Object* whole) { return dynamic_cast<const Component&>(*whole).LifeOf(); }

void Component::Tell(void (Component::*callback)()) noexcept {
  try {
    (this->*callback)();
  } catch (...) {
    TaskDetail::ReportUnobserved(std::current_exception());
  }
}

void Component::Wake(const Node& node) {
  if (!std::exchange(_created, true)) Tell(&Component::OnCreated);
  if (!_enabled || _running || !node._activeInTree) return;
  _running = true;
  Tell(&Component::OnEnabled);
  // OnEnabled may have switched the component off again, so _running is asked once more.
  if (_type->NeedsFrames && _running) Scene::Current().Enlist(*this);
}

void Component::Sleep() {
  if (std::exchange(_running, false)) Tell(&Component::OnDisabled);
}

void Component::SetEnabled(bool enabled) {
  if (_enabled == enabled) return;
  _enabled = enabled;
  auto* node = _node.Get();
  if (!node) return;
  if (AsDrawModifier()) node->Touch(Change::Tree);
  if (!node->_activeInTree) return;
  node->Touch(Change::Size);
  if (enabled) {
    Wake(*node);
  } else {
    Sleep();
  }
}

void Component::Destroy() { Scene::Current()._endingComponents.emplace_back(this); }

CancellationToken Component::Destroyed() const {
  if (auto* node = _node.Get()) return node->Destroyed();
  CancellationSource ended;
  ended.Cancel();
  return ended.Token();
}

// Each class is cast only once: the result is kept as a distance in bytes from the component,
// under the number of its type. Later parts of the same class are reached by adding it, and kNone
// remembers that the cast failed.
void* PartSearch::In(Component& part) {
  constexpr auto kUnknown = PTRDIFF_MIN, kNone = PTRDIFF_MAX;
  auto number = size_t(part.Type().Number);
  if (number >= _places.size()) _places.resize(number + 1, kUnknown);
  auto& place = _places[number];
  auto* whole = reinterpret_cast<char*>(&part);
  if (place == kUnknown) {
    auto* found = static_cast<char*>(_cast(part));
    place = found ? found - whole : kNone;
  }
  return place == kNone ? nullptr : whole + place;
}

int ComponentType::NextNumber() {
  static std::atomic<int> next = 0;
  return next++;
}

static std::vector<const ComponentType*>& Registered() {
  static std::vector<const ComponentType*> types;
  return types;
}

const std::vector<const ComponentType*>& ComponentType::All() { return Registered(); }

void RegisterType(const ComponentType& type) {
  if (std::ranges::find(Registered(), &type) == Registered().end()) Registered().push_back(&type);
}

const ComponentType* ComponentType::Find(std::string_view name) {
  for (auto* type : Registered()) {
    // A short name has to begin right after a "::": "GenericPopupView" finds
    // "Common::UI::GenericPopupView", "PopupView" does not.
    if (type->Name == name ||
        (type->Name.ends_with(name) && type->Name.substr(0, type->Name.size() - name.size()).ends_with("::"))) {
      return type;
    }
  }
  return nullptr;
}

}  // namespace Engine
