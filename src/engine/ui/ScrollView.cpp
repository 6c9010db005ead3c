/*
 * Moves a content node behind a window by dragging, by wheel and by its own momentum. See gives
 * both rectangles in the window's coordinates, and the normalized position and Overshoot are
 * worked out from them. The pointer handlers move the content at once, while OnLateUpdate measures
 * the speed during a drag and lets Glide use it up afterwards. At the end of each update the
 * rectangles are compared with the last ones seen, so Changed also reports moves made by other
 * code.
 */
#include "engine/ui/ScrollView.h"

#include "base/FrameLoop.h"
#include "engine/input/Touch.h"
#include "engine/scene/LinkFields.h"

namespace Engine {

Node& ScrollView::Viewport() const {
  auto* viewport = _viewport.Get();
  return viewport ? *viewport : Owner();
}

ScrollView::Sight ScrollView::See() const {
  auto& window = Viewport();
  Sight sight{window.Bounds(), {}};
  if (!_content) return sight;
  auto bounds = _content->Bounds();
  vec3 a, b;
  // Directly below the window and not turned, the content needs no way through world coordinates.
  if (_content->Parent() == &window && _content->Euler() == vec3(0)) {  // nearly always
    a = _content->Position() + vec3(bounds.Min, 0) * _content->Scale();
    b = _content->Position() + vec3(bounds.Max, 0) * _content->Scale();
  } else {
    a = window.ToLocal(_content->ToWorld(vec3(bounds.Min, 0)));
    b = window.ToLocal(_content->ToWorld(vec3(bounds.Max, 0)));
  }
  // A negative scale swaps the corners, so they are put in order again.
  sight.Content = {glm::min(vec2(a), vec2(b)), glm::max(vec2(a), vec2(b))};
  return sight;
}

vec2 ScrollView::Scrolled(vec2 move) const { return {_horizontal ? move.x : 0, _vertical ? move.y : 0}; }

// ---- the position

vec2 ScrollView::NormalizedPosition() const {
  auto [window, content] = See();
  vec2 position;
  for (int axis : {0, 1}) {
    float hidden = content.Size()[axis] - window.Size()[axis], before = window.Min[axis] - content.Min[axis];
    constexpr float kNothing = 0.001f;
    // With a window from 0 to 100 and content from -50 to 250, 200 are hidden and 50 lie before
    // it: 0.25. Content that fits has nothing to divide by and answers only 0 or 1.
    position[axis] = hidden > kNothing ? before / hidden : before > kNothing ? 1 : 0;
  }
  return position;
}

void ScrollView::SetNormalizedPosition(vec2 position) {
  SetNormalizedPosition(0, position.x);
  SetNormalizedPosition(1, position.y);
}

void ScrollView::SetNormalizedPosition(int axis, float position) {
  if (!_content) return;
  auto [window, content] = See();
  float hidden = content.Size()[axis] - window.Size()[axis];
  vec2 place = _content->AnchoredPosition();
  // Adds the distance still missing, so it doesn't matter where the content is anchored. In the
  // same example position 1 moves it by 0 - 200 + 50 = -150, and its end meets the window's end at
  // 100.
  place[axis] += window.Min[axis] - position * hidden - content.Min[axis];
  _content->SetAnchoredPosition(place);
  _velocity[axis] = 0;
}

/// What would bring the content back between its ends after this move.
vec2 ScrollView::Overshoot(vec2 move) const {
  if (_movement == Movement::Unrestricted) return {0, 0};
  auto [window, content] = See();
  constexpr float kNothing = 0.001f;
  vec2 back(0);
  for (int axis : {0, 1}) {
    float atStart = window.Min[axis] - content.Min[axis] - move[axis];
    float atEnd = window.Max[axis] - content.Max[axis] - move[axis];
    // Content smaller than the window stands at its left and upper edges.
    if (axis == 0) {
      // A gap on the left is closed first. One on the right is closed only until the left edges
      // meet: content 60 wide at -10 in a window of 100 goes back 10, not 50. Vertically the upper
      // edge leads in the same way.
      back.x = atStart < -kNothing ? atStart : atEnd > kNothing ? std::min(atEnd, atStart) : 0;
    } else {
      back.y = atEnd > kNothing ? atEnd : atStart < -kNothing ? std::max(atStart, atEnd) : 0;
    }
  }
  return Scrolled(back);
}

// ---- dragged

void ScrollView::OnDragPossible(PointerEvent&) { _velocity = {0, 0}; }

void ScrollView::OnBeginDrag(PointerEvent& event) {
  auto point = ScreenToLocal(Viewport(), event.Position, event.SeenThrough.Get());
  if (!point || !_content || !(_horizontal || _vertical)) return;
  _grabbedAt = *point;
  _contentAtGrab = _contentBefore = _content->AnchoredPosition();
  _dragging = true;
}

void ScrollView::OnDrag(PointerEvent& event) {
  auto point = ScreenToLocal(Viewport(), event.Position, event.SeenThrough.Get());
  if (!point || !_content || !_dragging) return;
  // Counted from the grab and not from the last event, so resistance at the ends doesn't add up.
  vec2 place = _contentAtGrab + Scrolled(*point - _grabbedAt);
  vec2 back = Overshoot(place - _content->AnchoredPosition());
  place += back;
  if (_movement == Movement::Elastic) {
    constexpr float kStiffness = 0.55f;
    vec2 window = Viewport().Size();
    for (int axis : {0, 1}) {
      float over = std::abs(back[axis]), room = window[axis];
      if (over > 0 && room > 0) {  // the further it is pulled the less it follows, never a whole window
        // Place is at the limit by now and goes out again by a part. Pulled 100 too far in a
        // window of 100, it follows by 100 * (1 - 1 / 1.55), about 35.
        place[axis] -= std::copysign(room * (1 - 1 / (over * kStiffness / room + 1)), back[axis]);
      }
    }
  }
  _content->SetAnchoredPosition(place);
}

// The speed stays, and Glide carries on with it.
void ScrollView::OnEndDrag(PointerEvent&) { _dragging = false; }

void ScrollView::OnPointerWheel(PointerEvent& event) {
  if (!_content) return;
  vec2 steps = event.Delta;
  // A view that only scrolls sideways follows the ordinary wheel; the sign makes the same turn
  // lead to the start in both directions.
  if (!_vertical && steps.x == 0) steps.x = -steps.y;
  vec2 move = Scrolled({-steps.x * _wheelStep, -steps.y * _wheelStep});
  _content->SetAnchoredPosition(_content->AnchoredPosition() + move + Overshoot(move));
  _velocity = {0, 0};
}

// ---- on its own

void ScrollView::Glide(float seconds) {
  constexpr float kStands = 1;  // unit a second
  vec2 back = Overshoot({0, 0}), move(0);
  for (int axis : {0, 1}) {
    float& speed = _velocity[axis];
    if (_movement == Movement::Elastic && back[axis] != 0) {
      // A damped spring that just doesn't swing.
      float stiffness = 2 / _elasticity, from = -back[axis], pull = speed + stiffness * from;
      float decay = std::exp(-stiffness * seconds);
      // The exact solution for the spring, so the way doesn't depend on the frame rate. At rest 10
      // units off, with stiffness * seconds = 1, it has 20 / e, about 7.4, left to go.
      float to = (from + pull * seconds) * decay;
      speed = (speed - stiffness * pull * seconds) * decay;
      move[axis] = to - from;
      if (std::abs(speed) < kStands) {
        speed = 0;
        // Ends exactly at the edge, as the curve alone would only come ever closer.
        if (std::abs(to) < kStands / 2) move[axis] = -from;
      }
    } else if (_inertia) {
      // The slowdown is the part of the speed that is left after a second, whatever the number of
      // frames.
      speed *= std::pow(_slowdown, seconds);
      if (std::abs(speed) < kStands) speed = 0;
      move[axis] = speed * seconds;
    } else {
      speed = 0;
    }
  }
  if (_movement == Movement::Clamped) {
    vec2 limit = Overshoot(move);
    move += limit;
    // Without this the speed would go on pushing against the end.
    if (limit.x != 0) _velocity.x = 0;
    if (limit.y != 0) _velocity.y = 0;
  }
  if (move != vec2(0)) _content->SetAnchoredPosition(_content->AnchoredPosition() + move);
}

void ScrollView::OnLateUpdate() {
  if (!_content) return;
  auto seconds = float(FrameLoop::Main().Delta(Clock::Unscaled));
  if (seconds > 0 && _dragging) {
    constexpr float kFollow = 10;  // how fast the speed follows the finger, a second
    vec2 place = _content->AnchoredPosition(), speed = (place - _contentBefore) / seconds;
    // Smooths out jerks of the finger: a frame of 0.02 seconds takes over a fifth of the new
    // speed, one of 0.1 or longer all of it.
    if (_inertia) _velocity = glm::mix(_velocity, speed, std::min(1.f, seconds * kFollow));
    _contentBefore = place;
  } else if (seconds > 0) {
    Glide(seconds);
  }
  auto sight = See();
  if (_seen == sight) return;
  // The first sight is only noted, without an event.
  if (_seen) {
    Changed(NormalizedPosition());
    // Listeners may move or remove the content; looking again keeps their own move from raising
    // the event in the next frame.
    if (_content) sight = See();
  }
  _seen = sight;
}

void ScrollView::OnDisabled() { StopMovement(); }

void ScrollView::Describe(Fields<ScrollView>& f) {
  f("content", &ScrollView::_content);
  f("viewport", &ScrollView::_viewport);
  f("horizontal", &ScrollView::_horizontal);
  f("vertical", &ScrollView::_vertical);
  f("movement", &ScrollView::_movement);
  f("inertia", &ScrollView::_inertia);
  f("elasticity", &ScrollView::_elasticity);
  f("slowdown", &ScrollView::_slowdown);
  f("wheelStep", &ScrollView::_wheelStep);
}

}  // namespace Engine
