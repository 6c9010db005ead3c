#pragma once
#include <string>
#include <vector>

#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace Engine {

/// The value of a field at a moment of a clip: a number, a list of up to four, or anything else that stands in a text.
struct KeyValue {
  KeyValue(float number = 0);
  KeyValue(vec3 numbers);
  explicit KeyValue(std::string json);
  vec4 Numbers{0};
  std::string Json;
};

struct ClipKey {
  float At = 0;  ///< seconds from the clip's start
  KeyValue Value;
  Ease By = Ease::Linear;  ///< how it comes here from the key before
  bool Hold = false;       ///< the value before stays until here
  static void Describe(Fields<ClipKey>& f);
};

/// Changes one field over time.
struct ClipTrack {
  std::string Node = ".";  ///< its path from the top
  std::string Part;        ///< a component's class; empty: the node itself
  std::string Field;       ///< "scale", or "scale.x" for one number of it
  std::vector<ClipKey> Keys;
  static void Describe(Fields<ClipTrack>& f);
};

/// Calls the operation of this name of the components that listen.
struct ClipEvent {
  float At = 0;
  std::string Name;
  static void Describe(Fields<ClipEvent>& f);
};

/// Tracks over fields by name, with events: what animators, timelines and figures play.
struct Clip {
  std::string Name;
  float Length = 0.3f;
  bool Loops = false;
  std::vector<ClipTrack> Tracks;
  std::vector<ClipEvent> Events;
  static void Describe(Fields<Clip>& f);
};

/// A clip on the nodes below a top. Tracks without a node or field there are left out, and so are those whose node has
/// gone since.
class BoundClip {
 public:
  BoundClip(Ref<const Clip> clip, Node& top);

  const Ref<const Clip>& Source() const { return _clip; }
  /// Takes the present values as those that Sample mixes from.
  void Start();
  /// Writes the fields as they are at this moment; mix says how far the way from the values at the start has got.
  void Sample(float time, float mix = 1);
  /// Writes the values that the fields had when the clip was bound.
  void Restore();
  /// Brings the fields that the next clip has no track for that far on the way from Start back to those values.
  void Leave(const BoundClip& next, float mix);

 private:
  struct Target {
    const ClipTrack* Track;
    AnyLink Alive;
    Node* OfNode = nullptr;  // or
    Component* OfPart = nullptr;
    void* Value = nullptr;
    const TypeInfo* Type = nullptr;
    int First = 0, Count = 0;  // the numbers that the track writes; no Count: whole values that can't be mixed
    vec4 Original{0}, From{0};
    std::string OriginalJson;
    const ClipKey* Last = nullptr;  // the whole value written last
  };
  void Bind(const ClipTrack& track, Node& top);
  static vec4 Read(const Target& target);
  void Write(Target& target, vec4 numbers);
  void Write(Target& target, const std::string& json);
  void TellWritten();

  Ref<const Clip> _clip;
  Link<Node> _top;
  std::vector<Target> _targets;
  std::vector<Component*> _written;
};

/// Brings back what was there before any of these clips, given in the order in which they were bound.
void Restore(std::vector<Ref<BoundClip>> clips);

/// A clip on its way. Time goes on after the end of one that doesn't loop, but nothing moves any more.
class ClipRun {
 public:
  Ref<BoundClip> Bound;  ///< none: time passes and events come, nothing is written
  float Length = 0;
  bool Loops = false;
  double Time = 0;

  void Start(Ref<BoundClip> clip, float length, bool loops, std::vector<ClipEvent> events, float from = 0);
  /// Answers the events that were passed, in their order.
  std::vector<std::string> Advance(double seconds);
  void Sample(float mix = 1);
  float TimeInClip() const;  ///< within the present loop, or where it rests
  /// How many times it has been played through, with the part of the present time.
  float Share() const { return Length > 0 ? float(Time / Length) : 1; }
  bool HasPlayed() const { return Time >= Length - 1e-6; }

 private:
  std::vector<ClipEvent> _events;
  bool _isNew = false;
};

/// Calls this operation of every component that has it.
void CallOperation(std::span<const Link<Component>> listeners, std::string_view name);
/// The operations that their tables want to be called in this state, as events.
std::vector<ClipEvent> DeclaredEvents(std::span<const Link<Component>> listeners, std::string_view state, float length);

}  // namespace Engine

template <>
struct TypeOf<Engine::KeyValue> {
  static const TypeInfo& Info();
};
