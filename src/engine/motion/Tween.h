#pragma once
#include "base/CompletionSource.h"
#include "base/FrameLoop.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace Engine {

/// What becomes of a tween whose wait is cancelled, and how the wait ends.
enum class OnCancel {
  KillAndCancel,     ///< it stops where it is; the wait is cancelled
  KillAndEnd,        ///< it stops where it is; the wait ends normally
  CompleteAndEnd,    ///< it jumps to its end and says so; the wait ends normally
  FinalValueAndEnd,  ///< it is stopped, then the final value is set; the wait ends normally
};
enum class LoopKind : std::uint8_t { Restart, Yoyo };
inline constexpr int kEndless = -1;

/// The way of a tween or sequence through time. Its users see Tween.
class TweenCore : public Object {
 public:
  /// Makes everything be as it is after this time, delay included. The start value is read when the delay first ends.
  void Seek(double time);
  void Advance(double seconds);
  void Complete();
  void Kill();
  void Fail(std::exception_ptr failure);
  void SetFinal() { Seek(Length()); }
  bool IsGone() const { return Target.IsSet() && !Target.IsAlive(); }
  double Length() const { return Delay + Duration * std::max(Loops, 1); }  ///< of an endless one: with its first loop

  AnyLink Target;
  double Time = 0, Delay = 0, Duration = 0;
  int Loops = 1;
  float Speed = 1, Overshoot = 1.70158f, Period = 0;
  Ease By = Ease::Unset;
  LoopKind Kind = LoopKind::Restart;
  Clock On = Clock::Scaled;
  bool IsRelative = false, IsSnapping = false;
  bool IsOver = false, IsPaused = false;
  bool IsOwned = false;  // by a sequence
  long Born = 0;         // the frame

  struct Extra {  // what few have
    std::function<float(float)> Ease;
    std::function<void()> Stepped, Completed;
    std::optional<CompletionSource<>> Ended;
  };
  Extra& More() { return _extra ? *_extra : *(_extra = std::make_shared<Extra>()); }
  /// Calls one of its callbacks, which may end this tween and its owner.
  void Call(std::function<void()> Extra::* callback) {
    if (auto extra = _extra; extra && extra.get()->*callback) (extra.get()->*callback)();
  }
  bool HasBegun() const { return _begun; }

 protected:
  virtual void Begin() {}
  /// This share of the time of that loop has passed.
  virtual void Put(double time, int loop) = 0;
  bool HasEase() const { return By != Ease::Unset || (_extra && _extra->Ease); }
  float Eased(float time) const;

 private:
  void End(std::exception_ptr failure);
  bool _begun = false;
  Ref<Extra> _extra;
};

/// A change that runs by itself from the next frame on, whether somebody holds it or not. Ends when its target does.
///
///   co_await MoveTo(card, place, 0.3f).By(Ease::InOutSine).After(0.1f).Await(token);
///
/// Main thread only.
class Tween {
 public:
  Tween() = default;
  explicit Tween(Ref<TweenCore> core) : _core(std::move(core)) {}

  // ---- before it runs
  Tween& By(Ease ease, float overshoot = 1.70158f, float period = 0) {
    return _core->By = ease, _core->Overshoot = overshoot, _core->Period = period, *this;
  }
  Tween& By(std::function<float(float)> ease) { return _core->More().Ease = std::move(ease), *this; }  ///< or a Curve
  /// Waits; only then it reads where it starts.
  Tween& After(float seconds) { return _core->Delay = seconds, *this; }
  Tween& Loop(int times, LoopKind kind = LoopKind::Restart) { return _core->Loops = times, _core->Kind = kind, *this; }
  Tween& Relative() { return _core->IsRelative = true, *this; }  ///< the end is counted from the start
  Tween& Snap() { return _core->IsSnapping = true, *this; }      ///< only whole values
  Tween& On(Clock clock) { return _core->On = clock, *this; }
  /// Found, killed and ended with this node or component in place of the one that it changes.
  Tween& For(const AnyLink& target) { return _core->Target = target, *this; }
  Tween& OnStep(std::function<void()> call) { return _core->More().Stepped = std::move(call), *this; }
  Tween& OnComplete(std::function<void()> call) { return _core->More().Completed = std::move(call), *this; }

  /// Waits for its end; a tween killed by somebody else has ended too. One whose target goes ends as cancelled.
  Task<> Await(CancellationToken token, OnCancel how = OnCancel::KillAndCancel) const;

  // ---- while it runs
  bool IsActive() const { return _core && !_core->IsOver; }
  void Kill() const {
    if (_core) _core->Kill();
  }
  void Complete() const {
    if (_core) _core->Complete();
  }
  void Pause() const { _core->IsPaused = true; }
  void Play() const { _core->IsPaused = false; }
  void GoTo(double seconds) const { _core->Seek(_core->Delay + seconds); }
  void SetSpeed(float speed) const { _core->Speed = speed; }
  double Elapsed() const { return std::max(0., _core->Time - _core->Delay); }  ///< loops included, delay not

  const Ref<TweenCore>& Core() const { return _core; }

 protected:
  Ref<TweenCore> _core;
};

/// Runs a new tween.
Tween StartTween(Ref<TweenCore> core);
/// The tweens of a node or component, in the order in which they began.
std::vector<Tween> TweensOf(const AnyLink& target);
void KillTweens(const AnyLink& target);
void CompleteTweens(const AnyLink& target);

/// Tweens in a row. It reads each one's start when its turn comes.
class Sequence : public Tween {
 public:
  Sequence();
  Sequence& Append(const Tween& tween);  ///< after all that is there
  Sequence& Join(const Tween& tween);    ///< together with the one appended last
  Sequence& Insert(double at, const Tween& tween);
  Sequence& Wait(double seconds);
  Sequence& Call(std::function<void()> call);
};

// ---- what changes

namespace TweenDetail {
template <class V>
V Mix(const V& a, const V& b, float share) {
  if constexpr (std::is_integral_v<V>) return V(std::nearbyint(a + double(b - a) * share));
  return V(a + (b - a) * share);
}
template <class V>
V Whole(const V& value) {
  if constexpr (std::is_arithmetic_v<V>)
    return V(std::nearbyint(value));
  else
    return glm::roundEven(value);
}

template <class T, class Get, class Set, class V>
class ValueTween final : public TweenCore {
 public:
  ValueTween(T& target, Get get, Set set, V to)
      : _on(&target), _get(std::move(get)), _set(std::move(set)), _from(to), _to(to) {}

 protected:
  void Begin() override {
    _from = std::invoke(_get, *_on);
    if (IsRelative) _to = _from + _to;
  }
  void Put(double time, int) override {
    float share = Eased(float(time));
    V value = share == 1 ? _to : Mix(_from, _to, share);
    if (IsSnapping) value = Whole(value);
    std::invoke(_set, *_on, value);
  }

 private:
  T* _on;  // lives as long as Target
  [[no_unique_address]] Get _get;
  [[no_unique_address]] Set _set;
  V _from, _to;
};
}  // namespace TweenDetail

/// Changes any value of a node or component:
///   TweenTo(slider, &Slider::Value, &Slider::SetValue, 0.5f, 1);
template <class T, class Get, class Set, class V>
Tween TweenTo(T& target, Get get, Set set, V to, float seconds) {
  auto core = std::make_shared<TweenDetail::ValueTween<T, Get, Set, V>>(target, get, set, to);
  core->Target = Link<T>(target);
  core->Duration = seconds;
  return StartTween(std::move(core));
}
/// Calls this with the values between two; the target only says how long that may go on.
template <class T, class V>
Tween TweenValue(T& target, V from, V to, float seconds, std::type_identity_t<std::function<void(V)>> set) {
  return TweenTo(target, [from](T&) { return from; }, [set](T&, V value) { set(value); }, to, seconds);
}

enum class Along : std::uint8_t { X, Y, Z };
enum class Turning : std::uint8_t {
  Shortest,  ///< the short way round to where the angles point
  Full,      ///< from the present angles to the given ones, however many turns that is
};

Tween MoveTo(Node& node, vec3 to, float seconds);
Tween MoveTo(Node& node, Along axis, float to, float seconds);
Tween MoveWorldTo(Node& node, vec3 to, float seconds);
Tween MoveWorldTo(Node& node, Along axis, float to, float seconds);
Tween MoveAnchoredTo(Node& node, vec2 to, float seconds);
Tween MoveAnchoredTo(Node& node, Along axis, float to, float seconds);
Tween ScaleTo(Node& node, vec3 to, float seconds);
Tween ScaleTo(Node& node, float to, float seconds);
Tween ScaleTo(Node& node, Along axis, float to, float seconds);
Tween TurnTo(Node& node, vec3 degrees, float seconds, Turning how = Turning::Shortest);
Tween TurnTo(Node& node, Along axis, float degrees, float seconds, Turning how = Turning::Shortest);
Tween ResizeTo(Node& node, vec2 sizeDelta, float seconds);

template <class T>
Tween ColorTo(T& graphic, vec4 to, float seconds) {
  return TweenTo(graphic, &T::Color, &T::SetColor, to, seconds);
}
/// The alpha of a graphic or a canvas group.
template <class T>
Tween FadeTo(T& target, float to, float seconds) {
  if constexpr (requires { target.SetAlpha(target.Alpha()); }) {
    return TweenTo(target, [](T& t) { return t.Alpha(); }, [](T& t, float alpha) { t.SetAlpha(alpha); }, to, seconds);
  } else {
    return TweenTo(
        target, [](T& t) { return t.Color().a; }, [](T& t, float alpha) { t.SetColor(vec4(vec3(t.Color()), alpha)); },
        to, seconds);
  }
}

}  // namespace Engine
