/*
 * Runs one state at a time as a clip over the nodes, and moves between states by triggers,
 * parameters and names asked for directly. Each Advance moves the running clip, takes at most one
 * transition, samples the pose and then calls the operations of the events that came due. Enter is
 * the one place where a state changes: it binds the clip, collects the events and restarts the
 * run. Begin has to come before the first state and Restore undoes it, so that the next Advance
 * begins anew.
 */
#include "engine/motion/Animator.h"

#include "base/FrameLoop.h"

namespace Engine {
namespace {
constexpr float kStandInLength = 0.3f;

// "ShowPopup" and "show_popup" begin with the word "show".
bool HasWord(std::string_view name, std::initializer_list<std::string_view> words) {
  // A word begins at the start, after a sign that is no letter, or at a capital after a small
  // letter, and ends where no small letter follows. So "show" is in "ShowPopup" but not in
  // "Shown". The words must be given in small letters, as only the name is lowered.
  for (size_t i = 0; i < name.size(); ++i) {
    bool begins = i == 0 || !std::isalpha(name[i - 1]) || (std::isupper(name[i]) && std::islower(name[i - 1]));
    if (!begins) continue;
    for (auto word : words) {
      auto part = name.substr(i, word.size());
      bool ends = i + word.size() >= name.size() || !std::islower(name[i + word.size()]);
      bool isSame = std::ranges::equal(part, word, [](char a, char b) { return std::tolower(a) == b; });
      if (isSame && ends) return true;
    }
  }
  return false;
}

// What stands in for animations that nobody has made yet.
Ref<const Clip> StandIn(std::string_view state) {
  static const auto fade = [](float from, float to) {
    return std::make_shared<const Clip>(Clip{
        "", kStandInLength, false, {{".", "CanvasGroup", "alpha", {{0, from}, {kStandInLength, to, Ease::OutQuad}}}}});
  };
  static const Ref<const Clip> shows = fade(0, 1), hides = fade(1, 0),
                               rests = std::make_shared<const Clip>(Clip{"", kStandInLength});
  // Hiding is asked first: a name with words of both kinds, like "ShowOut", hides.
  if (HasWord(state, {"hide", "close", "disappear", "out"})) return hides;
  return HasWord(state, {"show", "open", "appear", "in"}) ? shows : rests;
}
}  // namespace

void Animator::Describe(Fields<Animator>& f) {
  f.Base<Moving>();
  f("controller", &Animator::_controller);
  f("speed", &Animator::Speed);
}

// ---- parameters

void Animator::Set(std::string_view name, float value) {
  auto found = _values.find(name);
  if (found == _values.end()) found = _values.emplace(name, 0).first;
  // Without a controller only a change to a value other than 0 asks for a state. Setting true
  // twice enters it once, and setting false enters nothing.
  bool changed = std::exchange(found->second, value) != value;
  if (changed && value != 0 && !_controller) _asked = name;
}

void Animator::SetBool(std::string_view name, bool value) { Set(name, value); }
void Animator::SetInt(std::string_view name, int value) { Set(name, float(value)); }

void Animator::SetFloat(std::string_view name, float value) {
  if (_controller) return Set(name, value);
  // Without a controller a float is just stored; unlike a bool or an int it never asks for a
  // state.
  _values.insert_or_assign(std::string(name), value);
}

// A trigger that the controller uses waits until a transition takes it. Another name is entered as
// a state at the next Advance if it is known, and is dropped otherwise.
void Animator::SetTrigger(std::string_view name) {
  if (_controller && _controller->Uses(name)) {
    _triggers.emplace_back(name);
  } else if (Knows(name)) {
    _asked = name;
  }
}

void Animator::ResetTrigger(std::string_view name) {
  std::erase(_triggers, name);
  if (_asked == name) _asked.clear();
}

float Animator::Parameter(std::string_view name) const {
  auto found = _values.find(name);
  return found == _values.end() ? 0 : found->second;
}

std::span<const AnimatorParameter> Animator::Parameters() const {
  return _controller ? std::span(_controller->Parameters) : std::span<const AnimatorParameter>();
}

// ---- states

void Animator::Begin() {
  // Set before Enter, whose StateEntered may reach a handler that calls Play, which would begin
  // again.
  _hasBegun = true;
  // Values and triggers set earlier are lost here; the declared defaults take their place.
  _values.clear();
  _triggers.clear();
  for (auto& parameter : Parameters()) _values[parameter.Name] = parameter.Default;
  std::string first;
  if (_controller && !_controller->States.empty()) {
    first = _controller->States[0].Name;
  } else if (_controller && !_controller->Clips.empty()) {
    first = _controller->Clips[0].Name;
  }
  Enter(first, 0, 0, Entry::First);
}

void Animator::Play(std::string_view state, float from) {
  // Otherwise the next Advance would begin and replace this state with the first one.
  if (!_hasBegun) Begin();
  Enter(std::string(state), 0, from);
}

void Animator::Restore() {
  _hasBegun = false;
  // Qualified, because the member of the same name hides the function.
  Engine::Restore(_bound);
}

void Animator::Rebind() {
  Restore();
  Advance(0);
}

void Animator::SetController(Ref<const AnimatorController> controller) {
  if (controller == _controller) return;
  // Comes before the bindings are cleared, since it puts the nodes back through them. The new
  // controller begins at the next Advance.
  Restore();
  _controller = std::move(controller);
  _bound.clear();
}

bool Animator::Knows(std::string_view state) const {
  return !_controller || _controller->FindState(state) || _controller->FindClip(state) ||
         !DeclaredEvents(Listeners(), state, 0).empty();
}

Ref<const Clip> Animator::ClipOf(const std::string& state) const {
  if (!_controller) return StandIn(state);
  auto* known = _controller->FindState(state);
  // The pointer is to the clip but shares ownership of the controller, so a bound clip keeps its
  // controller alive. It is null when no clip is found. A state without a clip name looks for a
  // clip called like itself.
  return {_controller, _controller->FindClip(known && !known->Clip.empty() ? known->Clip : state)};
}

// What no clip raises is raised where the component's table says, or a flow would wait for ever.
std::vector<ClipEvent> Animator::EventsOf(const Clip* clip, const std::string& state, float length, Entry how) const {
  auto listeners = Listeners();
  auto events = DeclaredEvents(listeners, state, length);
  if (how == Entry::First && !state.empty())
    std::ranges::copy(DeclaredEvents(listeners, "", length), std::back_inserter(events));
  if (_controller) {
    // A declared event goes if any clip of the controller raises it, not just this one; otherwise
    // its operation could be called at two different times.
    std::erase_if(events, [&](auto& event) {
      return std::ranges::any_of(_controller->Clips, [&](auto& any) {
        return std::ranges::find(any.Events, event.Name, &ClipEvent::Name) != any.Events.end();
      });
    });
  }
  if (clip) std::ranges::copy(clip->Events, std::back_inserter(events));
  return events;
}

// The order matters at both ends: the name asked for is cleared early, and StateEntered is raised
// last, so that a handler that plays another state finds this one complete and isn't overwritten.
void Animator::Enter(const std::string& state, float mix, float from, Entry how) {
  _entered = FrameLoop::Main().Frame();
  _asked.clear();
  _state = state;
  _mix = mix;
  _mixed = 0;
  auto clip = ClipOf(state);
  Ref<BoundClip> bound;
  if (clip) {
    auto known = std::ranges::find(_bound, clip, &BoundClip::Source);
    bound = known != _bound.end() ? *known : _bound.emplace_back(std::make_shared<BoundClip>(clip, Owner()));
  }
  float length = clip ? clip->Length : 0;
  _run.Start(bound, length, clip && clip->Loops, EventsOf(clip.get(), state, length, how), from);
  StateEntered(state);
}

bool Animator::Holds(const AnimatorCondition& condition) const {
  using Test = AnimatorCondition::Test;
  float value = Parameter(condition.Parameter);
  // A waiting trigger counts as set, but the comparisons below see only the value, which is 0 for
  // a name that has none.
  bool isSet = value != 0 || std::ranges::find(_triggers, condition.Parameter) != _triggers.end();
  switch (condition.Is) {
    case Test::Set: return isSet;
    case Test::NotSet: return !isSet;
    case Test::Equal: return value == condition.Value;
    case Test::NotEqual: return value != condition.Value;
    case Test::Greater: return value > condition.Value;
    case Test::Less: return value < condition.Value;
  }
  return false;
}

bool Animator::TakeTransition(const std::vector<AnimatorTransition>& transitions) {
  for (auto& transition : transitions) {
    // A negative After means no waiting. The small allowance keeps rounding from delaying a
    // transition by a frame.
    if (transition.After >= 0 && _run.Share() < transition.After - 1e-5f) continue;
    if (!std::ranges::all_of(transition.If, [&](auto& condition) { return Holds(condition); })) continue;
    // Uses up the triggers named in the conditions, including repeated ones, so that they don't
    // fire a further transition.
    for (auto& condition : transition.If) std::erase(_triggers, condition.Parameter);
    if (transition.After >= 0) _run.Sample(1);  // a long frame may pass the whole clip: what it leaves behind stays
    Enter(transition.To, transition.Mix);
    return true;
  }
  return false;
}

bool Animator::TakeTransition() {
  if (!_asked.empty()) {
    // The copy is needed: Enter takes a reference and clears the asked name before it stores the
    // state.
    Enter(std::string(_asked));
    return true;
  }
  // A name asked for breaks into a running mix, but the controller's own transitions wait until it
  // is over.
  if (!_controller || IsInTransition()) return false;
  // Held here because a handler of StateEntered may set another controller while names and
  // transitions of this one are still in use.
  auto controller = _controller;
  auto* state = controller->FindState(_state);
  return TakeTransition(controller->FromAny) || (state && TakeTransition(state->Next));
}

// ---- time

float Animator::SpeedNow() const {
  auto* state = _controller ? _controller->FindState(_state) : nullptr;
  if (!state) return Speed;
  // A speed of 2, a state's speed of 0.5 and a parameter of 3 make 3. Mixing runs at this speed
  // too.
  return Speed * state->Speed * (state->SpeedBy.empty() ? 1 : Parameter(state->SpeedBy));
}

void Animator::Advance(double seconds) {
  if (!_hasBegun) Begin();
  seconds *= SpeedNow();
  _mixed += float(seconds);
  // Taken before the transition, which restarts the run: events passed in this step are still
  // raised below, after the new state has been entered.
  auto due = _run.Advance(seconds);
  if (TakeTransition()) {
    _run.Sample(_mix > 0 ? 0 : 1);
  } else {
    // The share of the new pose: 0.1 of 0.4 seconds gives 0.25, and without a mix it is whole.
    _run.Sample(IsInTransition() ? _mixed / _mix : 1);
  }
  auto listeners = due.empty() ? std::vector<Link<Component>>() : Listeners();
  for (auto& name : due) {
    CallOperation(listeners, name);
    Raised(name);
  }
}

// A state that was entered since the last picture is first shown as it begins.
void Animator::OnMove(double seconds) { Advance(_entered == FrameLoop::Main().Frame() ? 0 : seconds); }

void Animator::OnEnabled() {
  Moving::OnEnabled();
  if (!_hasBegun) Begin();
}

// Switched off it stays as it is; with its node it begins anew.
void Animator::OnDisabled() {
  // Clears the begun mark as well, which makes OnEnabled start at the first state.
  if (!Owner().IsActiveInTree()) Restore();
}

std::vector<Animator::Playing> Animator::PlayingClips() const {
  if (!_run.Bound) return {};
  auto& name = _run.Bound->Source()->Name;
  return {{name.empty() ? _state : name, _run.Loops}};
}

float Animator::LengthOf(std::string_view clip) const {
  if (!_controller) return kStandInLength;
  auto* found = _controller->FindClip(clip);
  return found ? found->Length : 0;
}

Task<> Animator::WaitForChain(CancellationToken token) {
  // Waits for a frame before the first look, so that a trigger set just now can be taken up.
  // Switching the component off ends the wait too.
  do {
    co_await NextFrame(token, FramePoint::PostLateUpdate);
  } while (IsActiveAndEnabled() && (!_asked.empty() || IsInTransition() || !_run.HasPlayed()));
}

}  // namespace Engine
