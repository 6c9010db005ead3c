/*
 * Queues what the window or a test feeds in and works it off in that order once a frame. Work
 * hands each entry to Handle, which keeps one Pointer for a finger and passes it to Press, Move or
 * Release, or deals with the wheel itself. Look finds the node under the pointer, and the handlers
 * of that node and its parents are told. For presses, drags and the wheel the events of Input come
 * before those handlers; PointerReleased comes after the node's up, click and end of drag.
 */
#include "engine/input/Input.h"

#include <glm/geometric.hpp>

#include "base/FrameLoop.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Touch.h"

namespace Engine {

// Which fields count depends on What: Steps belongs to the wheel, Pressed to a key, Typed to text.
struct Input::Raw {
  enum class Kind { Down, Move, Up, Wheel, Key, Text } What;
  int Finger = 0;
  vec2 At{0}, Steps{0};
  Engine::Key Pressed{};
  std::string Typed;
};

// Lives behind a unique_ptr, so references to it survive when _pointers grows. It stays after the
// finger lifts, which is why PointerPosition still knows the last place.
struct Input::Pointer {
  PointerEvent Event;
  bool IsDown = false, IsDragging = false;
  Link<Node> ClickTarget;
  std::vector<Link<Node>> Over;  // all nodes that it has entered, the lowest first
};

static bool Contains(auto& list, auto& value) { return std::ranges::find(list, value) != list.end(); }

static Input* gInput = nullptr;

Input& Input::Current() {
  if (!gInput) throw InvalidOperation("There is no input.");
  return *gInput;
}

bool Input::Exists() { return gInput; }

Input::Input() {
  // Throwing here leaves the first input in place, as the destructor of an unfinished object
  // doesn't run.
  if (gInput) throw InvalidOperation("There is an input already.");
  gInput = this;
  _working = FrameLoop::Main().Attach(FramePoint::Start, [this] { Work(); });
}

Input::~Input() { gInput = nullptr; }

// ---- fed from outside

void Input::PointerDown(vec2 screen, int finger) { _raw.push_back({Raw::Kind::Down, finger, screen}); }
void Input::PointerMove(vec2 screen, int finger) { _raw.push_back({Raw::Kind::Move, finger, screen}); }
void Input::PointerUp(vec2 screen, int finger) { _raw.push_back({Raw::Kind::Up, finger, screen}); }
void Input::Wheel(vec2 screen, vec2 steps) { _raw.push_back({Raw::Kind::Wheel, 0, screen, steps}); }
void Input::KeyDown(Key key) { _raw.push_back({.What = Raw::Kind::Key, .Pressed = key}); }
void Input::TextTyped(std::string utf8) { _raw.push_back({.What = Raw::Kind::Text, .Typed = std::move(utf8)}); }
void Input::Tap(vec2 screen) {
  PointerDown(screen);
  PointerUp(screen);
}

void Input::CancelPointers() {
  // Keys and text stay queued. A press that was still waiting vanishes without any event; those
  // already down are released right here, not in the next frame.
  std::erase_if(_raw, [](auto& raw) { return raw.What != Raw::Kind::Key && raw.What != Raw::Kind::Text; });
  for (size_t i = 0; i < _pointers.size(); ++i) {
    if (_pointers[i]->IsDown) Release(*_pointers[i], false);
  }
}

// ---- asked by the game

bool Input::WentDown(Key key) const { return Contains(_keysDown, key); }

Input::Pointer* Input::FindPointer(int finger) const {
  auto found = std::ranges::find(_pointers, finger, [](auto& pointer) { return pointer->Event.Id; });
  return found == _pointers.end() ? nullptr : found->get();
}

bool Input::IsPointerDown(int finger) const {
  auto* pointer = FindPointer(finger);
  return pointer && pointer->IsDown;
}

vec2 Input::PointerPosition(int finger) const {
  auto* pointer = FindPointer(finger);
  return pointer ? pointer->Event.Position : vec2(0);
}

void Input::Select(Node* node) {
  auto* old = _selected.Get();
  if (old == node) return;
  // Set before anyone is told, so that a handler may call Select itself.
  _selected = node;
  auto tell = [](Node* told, void (ISelected::*operation)()) {
    if (!told) return;
    // Goes through a copy, since a handler may add or remove components.
    for (auto& component : std::vector(told->Components().begin(), told->Components().end())) {
      auto* handler = dynamic_cast<ISelected*>(component.get());
      if (handler) (handler->*operation)();
    }
  };
  tell(old, &ISelected::OnDeselected);
  // OnDeselected may have selected something else; then this node is not told.
  if (_selected.Get() == node) tell(node, &ISelected::OnSelected);
}

// ---- what happens with it

void Input::Work() {
  _keysDown.clear();
  // The queue is emptied first, so what a handler feeds in waits for the next frame.
  for (auto& raw : std::exchange(_raw, {})) Handle(raw);
}

void Input::Handle(const Raw& raw) {
  switch (raw.What) {
    // Noted before KeyPressed is told, or Swallow would find nothing to take out.
    case Raw::Kind::Key: _keysDown.push_back(raw.Pressed); return KeyPressed(raw.Pressed);
    case Raw::Kind::Text: return Typed(raw.Typed);
    default: break;
  }
  // A finger that went down while several were allowed still gets its moves and its end.
  if (raw.Finger != 0 && !IsMultiTouch && !IsPointerDown(raw.Finger)) return;
  if (!FindPointer(raw.Finger)) {
    _pointers.push_back(std::make_unique<Pointer>());
    _pointers.back()->Event.Id = raw.Finger;
    // Starting at the place of the entry makes the first Delta zero.
    _pointers.back()->Event.Position = raw.At;
  }
  auto& pointer = *FindPointer(raw.Finger);
  pointer.Event.Delta = raw.At - pointer.Event.Position;
  pointer.Event.Position = raw.At;
  switch (raw.What) {
    case Raw::Kind::Down:
      // A second press without a lift between them ends the first one without a click.
      if (pointer.IsDown) Release(pointer, false);
      return Press(pointer);
    case Raw::Kind::Move: return Move(pointer);
    case Raw::Kind::Up:
      if (!pointer.IsDown) return;
      // The finger may lift elsewhere than at its last move, so the rest of the way is told as a
      // drag first.
      Move(pointer);
      return Release(pointer, true);
    default:
      Look(pointer);
      // For handlers of the wheel Delta means steps, not the way of the pointer.
      pointer.Event.Delta = raw.Steps;
      WheelTurned(pointer.Event);
      SendUp(pointer.Event.Hit.Get(), &IPointerWheel::OnPointerWheel, pointer.Event);
  }
}

void Input::Look(Pointer& pointer) {
  auto hit = TouchFirst(pointer.Event.Position);
  pointer.Event.Hit = hit.Met;
  pointer.Event.SeenThrough = hit.SeenThrough;
  pointer.Event.WorldPosition = hit.WorldPosition;
}

void Input::Press(Pointer& pointer) {
  auto& event = pointer.Event;
  pointer.IsDown = true;
  pointer.IsDragging = false;
  event.Delta = {0, 0};
  event.PressedAt = event.Position;
  event.PressedTime = FrameLoop::Main().Now(Clock::Unscaled);
  event.CanClick = true;
  Look(pointer);
  PointerPressed(event);
  auto* hit = event.Hit.Get();
  // Pressing the selected node keeps the selection, anything else ends it.
  if (HandlerOf<ISelected>(hit) != Selected()) Select(nullptr);
  MoveOver(pointer, hit);
  // Remembered until the release: a click needs the same handler at both ends.
  pointer.ClickTarget = HandlerOf<IPointerClick>(hit);
  event.Dragged = HandlerOf<IDrag>(hit);
  event.Pressed = SendUp(hit, &IPointerDown::OnPointerDown, event);
  SendUp(hit, &IDragPossible::OnDragPossible, event);
}

void Input::Move(Pointer& pointer) {
  auto& event = pointer.Event;
  Look(pointer);
  MoveOver(pointer, event.Hit.Get());
  // Without a button down it is only hovering. A lift at the last place has no Delta and so tells
  // of no drag.
  if (!pointer.IsDown || event.Delta == vec2(0)) return;
  PointerDragged(event);
  auto* dragged = event.Dragged.Get();
  if (!dragged) return;
  if (!pointer.IsDragging) {
    // Measured from the press, not from the last move, so many small moves add up: with a
    // threshold of 10, two of 6 pixels the same way begin a drag.
    if (glm::distance(event.Position, event.PressedAt) < DragThreshold) return;
    pointer.IsDragging = true;
    Send(*dragged, &IBeginDrag::OnBeginDrag, event);
    if (auto* pressed = event.Pressed.Get(); pressed && pressed != dragged) {  // the drag takes the press away
      Send(*pressed, &IPointerUp::OnPointerUp, event);
      event.Pressed = nullptr;
    }
    // Only a node that handles both the drag and the click can still be clicked afterwards.
    event.CanClick &= pointer.ClickTarget.Get() == dragged;
  }
  // Asked again, because OnBeginDrag may have destroyed the node.
  if ((dragged = event.Dragged.Get())) Send(*dragged, &IDrag::OnDrag, event);
}

void Input::Release(Pointer& pointer, bool mayClick) {
  auto& event = pointer.Event;
  // Cleared first, so that a handler calling CancelPointers doesn't release this pointer twice.
  pointer.IsDown = false;
  if (auto* pressed = event.Pressed.Get()) Send(*pressed, &IPointerUp::OnPointerUp, event);
  auto* target = pointer.ClickTarget.Get();
  if (mayClick && event.CanClick && target && HandlerOf<IPointerClick>(event.Hit.Get()) == target) {
    Send(*target, &IPointerClick::OnPointerClick, event);
  }
  if (auto* dragged = event.Dragged.Get(); dragged && std::exchange(pointer.IsDragging, false)) {
    Send(*dragged, &IEndDrag::OnEndDrag, event);
  }
  // Told before the links below are emptied, so listeners can still read Pressed and Dragged.
  PointerReleased(event, !mayClick);
  event.Pressed = event.Dragged = pointer.ClickTarget = nullptr;
  MoveOver(pointer, nullptr);
}

void Input::MoveOver(Pointer& pointer, Node* node) {
  std::vector<Link<Node>> over;
  // Parents count as entered too. Going from one row of a list to the next, the list hears
  // nothing, while one row gets its exit and then the other its enter.
  for (; node; node = node->Parent()) over.emplace_back(node);
  auto before = std::exchange(pointer.Over, over);
  for (auto& left : before) {
    if (left && !Contains(over, left)) Send(*left, &IPointerExit::OnPointerExit, pointer.Event);
  }
  for (auto& entered : over) {
    if (entered && !Contains(before, entered)) Send(*entered, &IPointerEnter::OnPointerEnter, pointer.Event);
  }
}

// ---- what code does in place of a player

void Click(Node& node) {
  PointerEvent event;
  event.Hit = event.Pressed = node;
  event.WorldPosition = node.WorldPosition();
  // OnPointerDown or OnPointerUp may destroy the node, and the link then tells so.
  Link<Node> link(node);
  Send(node, &IPointerDown::OnPointerDown, event);
  if (link) Send(node, &IPointerUp::OnPointerUp, event);
  if (link && event.CanClick) Send(node, &IPointerClick::OnPointerClick, event);
}

void Submit(Node& node) {
  PointerEvent event;
  event.Hit = node;
  Send(node, &ISubmit::OnSubmit, event);
}

}  // namespace Engine
