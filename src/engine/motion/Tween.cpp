/*
 * Runs tweens and sequences. StartTween enters a core in Runner, whose Tick advances it in the
 * frames that follow; Advance adds the time, Seek turns it into a loop and a share of that loop,
 * and Put writes the value. A sequence is a tween too: its Put travels over its items and seeks
 * the tweens it has taken over, which Runner then leaves alone. Finishing goes through End, which
 * marks the core as over and wakes whoever awaits it.
 */
#include "engine/motion/Tween.h"

namespace Engine {
namespace {

/// All that run. Those of sequences are moved by them.
class Runner {
 public:
  static Runner& Get() {
    static Runner runner;
    return runner;
  }
  std::vector<Ref<TweenCore>> All;
  bool HasEnded = false;  // some of them

 private:
  Runner() : _subscription(FrameLoop::Main().Attach(FramePoint::Update, [this] { Tick(); })) {}

  void Tick() {
    auto& loop = FrameLoop::Main();
    double scaled = loop.Delta(), real = loop.Delta(Clock::Unscaled);
    // Only the sweep below erases from All, so the pointer to a tween holds while callbacks add
    // new ones; these lie behind count and wait for the next frame.
    for (size_t i = 0, count = All.size(); i < count; ++i) {
      auto* tween = All[i].get();
      // Works in two stages: a tween is fetched eight rounds ahead, so that four rounds later its
      // Target can be read without a wait to fetch the node.
      if (i + 2 * kAhead < count) Fetch(All[i + 2 * kAhead].get());
      if (i + kAhead < count) Fetch(All[i + kAhead]->Target.Address());
      // A tween started earlier in this frame would otherwise be charged for the whole frame's
      // time.
      if (tween->IsOver || tween->IsOwned || tween->Born == loop.Frame()) continue;
      try {
        tween->Advance(tween->On == Clock::Scaled ? scaled : real);
      } catch (...) {
        tween->Fail(std::current_exception());
      }
    }
    if (std::exchange(HasEnded, false)) std::erase_if(All, [](auto& t) { return t->IsOver || t->IsOwned; });
  }

  // The work is small, so the time goes into fetching tweens and nodes from memory.
  static constexpr size_t kAhead = 4;
  static void Fetch(const void* object) {
    if (!object) return;
    for (size_t line : {0, 64, 128}) __builtin_prefetch(static_cast<const char*>(object) + line);
  }

  Subscription _subscription;
};

struct SequenceItem {
  double At, Length;
  Ref<TweenCore> Tween;  // or
  std::function<void()> Call;
  bool Passed = false;
};

class SequenceCore final : public TweenCore {
 public:
  void Add(double at, const Tween& tween, std::function<void()> call) {
    auto core = tween.Core();
    // Marks the tween as moved by the sequence and has the next sweep take it out of All.
    if (core) core->IsOwned = Runner::Get().HasEnded = true;
    double length = core ? core->Length() : 0;
    _lastAt = at;
    // Items with the same time stay in the order in which they were added.
    auto after = std::ranges::upper_bound(_items, at, {}, &SequenceItem::At);
    _items.insert(after, {at, length, std::move(core), std::move(call)});
    Duration = std::max(Duration, at + length);
  }
  double LastAt() const { return _lastAt; }

 protected:
  // The time is a share of the loop, already mirrored by Seek for the odd loops of a yoyo. Without
  // yoyo, going from loop 0 to 2 in one step travels to the end, jumps to 0, does both again and
  // then travels on to the time, so the items between get their turn.
  void Put(double time, int loop) override {
    if (HasEase()) time = Eased(float(time));
    bool yoyo = Kind == LoopKind::Yoyo;
    while (_loop != loop && !IsOver) {  // to the end of each loop between, then on from there
      bool forth = loop > _loop;
      // A yoyo runs its odd loops backwards, so going forth they end at 0.
      Travel((yoyo && _loop % 2) != forth ? Duration : 0);
      _loop += forth ? 1 : -1;
      if (!yoyo) Jump(forth ? 0 : Duration);
    }
    Travel(time * Duration);
  }

 private:
  // Visits the items touched on the way from the old position to the new one, in reverse order
  // when going back. Passed keeps calls from repeating: a call at 1 is made on the way from 0.9 to
  // 1, and the step from 1 to 1.1 touches it again but crosses nothing. On the way back over 1 it
  // is made once more.
  void Travel(double to) {
    double from = std::exchange(_position, to), low = std::min(from, to), high = std::max(from, to);
    for (size_t i = 0; i < _items.size() && !IsOver; ++i) {
      auto& item = _items[to >= from ? i : _items.size() - 1 - i];
      double end = item.At + item.Length;
      if (item.At > high || end < low) continue;
      bool passed = to >= end - Deadline::kRounding, crosses = std::exchange(item.Passed, passed) != passed;
      // A callback can add to the sequence and so move the vector under item; that is why the
      // tween and the function are copied before they run.
      if (auto tween = item.Tween) {
        tween->Seek(std::clamp(to - item.At, 0., item.Length));
        tween->Call(&Extra::Stepped);
        if (crosses && passed) tween->Call(&Extra::Completed);
      } else if (crosses) {
        std::function(item.Call)();
      }
    }
  }
  // The next loop starts over: nobody is told.
  void Jump(double to) {
    _position = to;
    for (size_t i = 0; i < _items.size(); ++i) {
      // Going to 0, later items are reset first, so where several move the same thing the start of
      // the earliest wins. A tween that hasn't begun is left out, since Seek could make it begin
      // too early.
      auto& item = _items[to == 0 ? _items.size() - 1 - i : i];
      item.Passed = to != 0;
      if (item.Tween && item.Tween->HasBegun()) item.Tween->Seek(to == 0 ? 0 : item.Length);
    }
  }

  std::vector<SequenceItem> _items;  // by their times
  double _position = 0, _lastAt = 0;
  int _loop = 0;
};

// Valid only for a tween whose core is a SequenceCore, as the constructor of Sequence makes it;
// the cast isn't checked.
SequenceCore& CoreOf(const Tween& sequence) { return static_cast<SequenceCore&>(*sequence.Core()); }

void Apply(TweenCore& tween, OnCancel how) {
  // The first two act alike here; WaitFor tells them apart by throwing for KillAndCancel.
  // FinalValueAndEnd leaves out the Completed callback that CompleteAndEnd calls.
  switch (how) {
    case OnCancel::KillAndCancel:
    case OnCancel::KillAndEnd: return tween.Kill();
    case OnCancel::CompleteAndEnd: return tween.Complete();
    case OnCancel::FinalValueAndEnd:
      if (!tween.IsOver) tween.SetFinal();
      return tween.Kill();
  }
}

Task<> WaitFor(Ref<TweenCore> tween, CancellationToken token, OnCancel how) {
  if (!tween->IsOver) {
    // The first to wait creates Ended and later ones share it. The copy below is needed because
    // End takes _extra away.
    if (!tween->More().Ended) tween->More().Ended.emplace();
    auto ended = *tween->More().Ended;
    bool cancelled = false;
    auto registration = token.Register([tween, how, &cancelled] {
      cancelled = true;
      Apply(*tween, how);
    });
    co_await ended;
    if (!cancelled) co_return;
  }
  if (how == OnCancel::KillAndCancel) token.ThrowIfCancelled();
}
}  // namespace

// ---- the way through time

float TweenCore::Eased(float time) const {
  if (_extra && _extra->Ease) return _extra->Ease(time);
  // Gives the exact end instead of a rounded one. Flashes are left out, since OutFlash, for one,
  // ends at 0.
  if (time >= 1 && By < Ease::Flash) return 1;
  return Evaluate(By, time, Overshoot, Period);
}

void TweenCore::Seek(double time) {
  if (IsGone()) return;
  bool endless = Loops == kEndless;
  Time = std::max(0., endless ? time : std::min(time, Length()));
  double passed = Time - Delay;
  // Begin waits until the delay has passed, so a tween that reads its start there sees the value
  // of that moment.
  if (!_begun) {
    if (passed < 0) return;
    _begun = true;
    Begin();
  }
  if (passed < Duration - Deadline::kRounding) return Put(std::max(0., passed) / Duration, 0);
  // A yoyo with an even number of loops ends back at 0. kRounding is there for sums of frame times
  // that fall just short, as ten times 0.1 does of 1.
  if (!endless && Time >= Length() - Deadline::kRounding)
    return Put(Kind == LoopKind::Yoyo && Loops % 2 == 0 ? 0 : 1, Loops - 1);
  // With Duration 1, a passed time of 1.25 is loop 1 with a share of 0.25, which a yoyo shows as
  // 0.75.
  double loops = Duration > 0 ? passed / Duration : 0;
  int loop = int(loops);
  Put(Kind == LoopKind::Yoyo && loop % 2 ? 1 - (loops - loop) : loops - loop, loop);
}

void TweenCore::Advance(double seconds) {
  // Whoever awaits a tween that is gone gets a cancellation, not a normal end.
  if (IsGone()) return End(std::make_exception_ptr(OperationCanceled()));
  seconds *= Speed;
  if (IsPaused || seconds == 0) return;
  Seek(Time + seconds);
  if (!_extra && Time < Length() - Deadline::kRounding) return;  // nearly always
  if (!IsOver && Time >= Delay) Call(&Extra::Stepped);
  // Asked again, because Stepped may have ended the tween or set it back.
  if (IsOver || Loops == kEndless || Time < Length() - Deadline::kRounding) return;
  // Must come before End, which takes the callbacks away.
  Call(&Extra::Completed);
  End(nullptr);
}

void TweenCore::Complete() {
  if (IsOver) return;
  SetFinal();
  // SetFinal can run code of others, such as the calls in a sequence, and that may already have
  // ended it.
  if (IsOver) return;
  Call(&Extra::Completed);
  End(nullptr);
}

void TweenCore::Kill() { End(nullptr); }

void TweenCore::Fail(std::exception_ptr failure) {
  // With someone waiting, End hands the failure to them; without, it is reported here or would be
  // lost.
  if (!_extra || !_extra->Ended) TaskDetail::ReportUnobserved(failure);
  End(failure);
}

void TweenCore::End(std::exception_ptr failure) {
  // Only the first end counts. IsOver is set before anything else runs, so a call back into End
  // returns at once.
  if (std::exchange(IsOver, true)) return;
  Runner::Get().HasEnded = true;
  auto extra = std::move(_extra);  // what it calls may hold it
  if (!extra || !extra->Ended) return;
  auto ended = *extra->Ended;
  extra = nullptr;
  if (failure) {
    ended.TrySetException(failure);
  } else {
    ended.TrySetResult();
  }
}

// ---- tweens

Task<> Tween::Await(CancellationToken token, OnCancel how) const { return WaitFor(_core, std::move(token), how); }

Tween StartTween(Ref<TweenCore> core) {
  core->Born = FrameLoop::Main().Frame();
  Runner::Get().All.push_back(core);
  return Tween(std::move(core));
}

// Tweens taken over by a sequence aren't found. The result is a list of its own, so callers can
// end tweens while All changes.
std::vector<Tween> TweensOf(const AnyLink& target) {
  std::vector<Tween> found;
  for (auto& tween : Runner::Get().All) {
    if (!tween->IsOver && !tween->IsOwned && tween->Target == target) found.emplace_back(tween);
  }
  return found;
}

void KillTweens(const AnyLink& target) {
  for (auto& tween : TweensOf(target)) tween.Kill();
}

void CompleteTweens(const AnyLink& target) {
  for (auto& tween : TweensOf(target)) tween.Complete();
}

// ---- sequences

Sequence::Sequence() : Tween(StartTween(std::make_shared<SequenceCore>())) {}

// With Duration at 1, appending 2 seconds starts them at 1 and makes it 3; a Join after that
// starts at 1 too.
Sequence& Sequence::Append(const Tween& tween) { return Insert(_core->Duration, tween); }
Sequence& Sequence::Join(const Tween& tween) { return Insert(CoreOf(*this).LastAt(), tween); }
Sequence& Sequence::Insert(double at, const Tween& tween) { return CoreOf(*this).Add(at, tween, nullptr), *this; }
// Moves only the end: a Join after it still takes the start of the last item.
Sequence& Sequence::Wait(double seconds) { return _core->Duration += seconds, *this; }
Sequence& Sequence::Call(std::function<void()> call) {
  return CoreOf(*this).Add(_core->Duration, {}, std::move(call)), *this;
}

// ---- places

namespace {
template <vec3 (Node::*Get)() const, void (Node::*Set)(vec3)>
Tween OneOf(Node& node, Along axis, float to, float seconds) {
  return TweenTo(
      node, [axis](Node& n) { return (n.*Get)()[int(axis)]; },
      [axis](Node& n, float value) {
        // The other axes are read afresh at each step, so a tween for x and one for y can run on
        // the same node together.
        vec3 all = (n.*Get)();
        all[int(axis)] = value;
        (n.*Set)(all);
      },
      to, seconds);
}

// From where it stands now the short way to where the angles point: the end is known only at the start.
class TurnTween final : public TweenCore {
 public:
  TurnTween(Node& node, vec3 to, vec3 counts, Turning how) : _node(&node), _to(to), _counts(counts), _how(how) {}

 protected:
  void Begin() override {
    _from = _node->Euler();
    if (IsRelative) {
      _to += _from;
    } else if (_how == Turning::Shortest) {
      // From 350 to 10 the difference is -340, which rounds to one turn back; the way becomes 20
      // and _to 370.
      _to = _from + (_to - _from - 360.f * glm::round((_to - _from) / 360.f));
    }
  }
  void Put(double time, int) override {
    vec3 now = _node->Euler();
    // Where _counts is 0, mix keeps the present angle, so the other axes stay free to be turned by
    // something else.
    _node->SetEuler(glm::mix(now, _from + (_to - _from) * Eased(float(time)), _counts));
  }

 private:
  Node* _node;
  vec3 _from{0}, _to, _counts;  // 1 for each axis that turns
  Turning _how;
};

Tween Turn(Node& node, vec3 to, vec3 counts, float seconds, Turning how) {
  auto core = std::make_shared<TurnTween>(node, to, counts, how);
  core->Target = Link<Node>(node);
  core->Duration = seconds;
  return StartTween(std::move(core));
}
}  // namespace

Tween MoveTo(Node& node, vec3 to, float seconds) {
  return TweenTo(node, &Node::Position, &Node::SetPosition, to, seconds);
}
Tween MoveTo(Node& node, Along axis, float to, float seconds) {
  return OneOf<&Node::Position, &Node::SetPosition>(node, axis, to, seconds);
}
Tween MoveWorldTo(Node& node, vec3 to, float seconds) {
  return TweenTo(node, &Node::WorldPosition, &Node::SetWorldPosition, to, seconds);
}
Tween MoveWorldTo(Node& node, Along axis, float to, float seconds) {
  return OneOf<&Node::WorldPosition, &Node::SetWorldPosition>(node, axis, to, seconds);
}
Tween MoveAnchoredTo(Node& node, vec2 to, float seconds) {
  return TweenTo(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, to, seconds);
}
Tween MoveAnchoredTo(Node& node, Along axis, float to, float seconds) {
  return TweenTo(
      node, [axis](Node& n) { return n.AnchoredPosition()[int(axis)]; },
      [axis](Node& n, float value) {
        vec2 all = n.AnchoredPosition();
        all[int(axis)] = value;
        n.SetAnchoredPosition(all);
      },
      to, seconds);
}
Tween ScaleTo(Node& node, vec3 to, float seconds) { return TweenTo(node, &Node::Scale, &Node::SetScale, to, seconds); }
Tween ScaleTo(Node& node, float to, float seconds) { return ScaleTo(node, vec3(to), seconds); }
Tween ScaleTo(Node& node, Along axis, float to, float seconds) {
  return OneOf<&Node::Scale, &Node::SetScale>(node, axis, to, seconds);
}
Tween TurnTo(Node& node, vec3 degrees, float seconds, Turning how) {
  return Turn(node, degrees, vec3(1), seconds, how);
}
Tween TurnTo(Node& node, Along axis, float degrees, float seconds, Turning how) {
  vec3 to(0), counts(0);
  to[int(axis)] = degrees;
  // Only this axis counts; the zeros that stand in "to" for the others are not shown.
  counts[int(axis)] = 1;
  return Turn(node, to, counts, seconds, how);
}
Tween ResizeTo(Node& node, vec2 sizeDelta, float seconds) {
  return TweenTo(node, &Node::SizeDelta, &Node::SetSizeDelta, sizeDelta, seconds);
}

}  // namespace Engine
