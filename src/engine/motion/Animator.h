#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/Moving.h"
#include "engine/scene/SharedField.h"

namespace Engine {

/// Plays states: clips over the nodes at and below its own. Their events call the declared operations of the components
/// on its node and of its listeners. An operation whose table names a state is called there even if no clip has such an
/// event, because flows wait for it.
///
/// Without a controller it takes every name as a state of a real length that shows or hides its node when the name says
/// so: what has no animation yet still runs. The state that it begins with has the empty name then.
class Animator : public Moving {
 public:
  static void Describe(Fields<Animator>& f);

  void SetTrigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  void SetInt(std::string_view name, int value);
  void SetFloat(std::string_view name, float value);
  float Parameter(std::string_view name) const;  ///< 0 when it has no value
  /// The parameters that its controller declares.
  std::span<const AnimatorParameter> Parameters() const;

  /// Enters the state now, from this share of its length. An unknown one has no length and ends at once.
  void Play(std::string_view state, float from = 0);
  /// Moves on by hand; by 0 it takes up triggers and shows where it stands.
  void Advance(double seconds);
  /// Back to the first pose and state, with the parameters as they were.
  void Rebind();

  struct State {
    std::string Name;
    float Time = 0;  ///< how many times it has been played; goes on after the end
    float Length = 0;
    bool Loops = false;
  };
  State Current() const { return {_state, _run.Share(), _run.Length, _run.Loops}; }
  bool IsInTransition() const { return _mixed < _mix; }
  struct Playing {
    std::string Name;
    bool Loops;
  };
  std::vector<Playing> PlayingClips() const;
  float LengthOf(std::string_view clip) const;  ///< 0 when there is none
  Event<const std::string&> StateEntered;
  /// Waits until the states that lead to each other have played: the last one has ended or loops.
  Task<> WaitForChain(CancellationToken token);

  float Speed = 1;
  /// Another one begins at its first state; none: any name is a state.
  void SetController(Ref<const AnimatorController> controller);
  const Ref<const AnimatorController>& Controller() const { return _controller; }

  Event<const std::string&> Raised;  ///< an event of a clip, after the declared operations were called

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnMove(double seconds) override;

 private:
  void Set(std::string_view name, float value);
  void Begin();
  void Restore();
  enum class Entry { Later, First };
  void Enter(const std::string& state, float mix = 0, float from = 0, Entry how = Entry::Later);
  bool TakeTransition();
  bool TakeTransition(const std::vector<AnimatorTransition>& transitions);
  bool Holds(const AnimatorCondition& condition) const;
  bool Knows(std::string_view state) const;
  Ref<const Clip> ClipOf(const std::string& state) const;
  std::vector<ClipEvent> EventsOf(const Clip* clip, const std::string& state, float length, Entry how) const;
  float SpeedNow() const;

  Ref<const AnimatorController> _controller;
  std::map<std::string, float, std::less<>> _values;
  std::vector<std::string> _triggers;
  std::string _asked;  // a name that no transition waits for: it is entered as a state
  std::vector<Ref<BoundClip>> _bound;
  std::string _state;
  ClipRun _run;
  float _mix = 0, _mixed = 0;  // seconds
  bool _hasBegun = false;
  long _entered = -1;  // the frame
};

}  // namespace Engine
