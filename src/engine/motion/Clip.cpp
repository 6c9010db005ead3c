/*
 * Plays clips on the fields of nodes and components. A BoundClip looks up the field behind each
 * track once and keeps its address; Sample works out the value for a time, and Write stores it and
 * tells a node at once, but only notes a component for TellWritten. ClipRun carries the time,
 * samples the clip it holds and answers the names of the events it passed, which CallOperation can
 * turn into calls. Original is taken at binding and From by Start, so Start has to come before a
 * mix or a Leave.
 */
#include "engine/motion/Clip.h"

#include <cstring>

#include "base/FrameLoop.h"
#include "base/Task.h"

namespace Engine {

// ---- values

KeyValue::KeyValue(float number) : Numbers(number, 0, 0, 0), Json(ToJson(number)) {}
KeyValue::KeyValue(vec3 numbers) : Numbers(numbers, 0), Json(ToJson(numbers)) {}

KeyValue::KeyValue(std::string json) : Json(std::move(json)) {
  // "[1, 2]" gives 1, 2, 0, 0: at the "]" strtof reads nothing and stays there, so the rest become
  // 0. Any other text goes the same way and is of use only through Json.
  const char* at = Json.c_str() + Json.starts_with('[');
  for (int i = 0; i < 4; ++i) {
    char* end;
    Numbers[i] = std::strtof(at, &end);
    at = end;
    while (*at == ' ' || *at == ',') ++at;
  }
}

// ---- binding

BoundClip::BoundClip(Ref<const Clip> clip, Node& top) : _clip(std::move(clip)), _top(top) {
  _targets.reserve(_clip->Tracks.size());
  // Targets point to the tracks and keys instead of copying them; _clip keeps those alive.
  for (auto& track : _clip->Tracks) Bind(track, top);
}

static Component* FindPart(const Node& node, std::string_view name) {
  for (auto& part : node.Components()) {
    auto& type = part->Type().Name;
    if (type == name || ShortName(type) == name) return part.get();
  }
  return nullptr;
}

// "position", "position.x" or "_margin.Left" for a field of a record.
static const TypeInfo* FindField(const ClassInfo& info, std::string_view path, void*& value, int& first, int& count) {
  auto dot = path.find('.');
  auto* field = info.Find(path.substr(0, dot));
  if (!field) return nullptr;
  // value comes in as the address of the record and goes out as that of the field. It is changed
  // even if the rest of the path then fails, so after a null answer it must not be used.
  value = field->Of(value);
  auto& type = *field->Type;
  if (dot == path.npos) {
    first = 0;
    count = type.Floats;
    return &type;
  }
  auto rest = path.substr(dot + 1);
  if (type.Class && !type.Element) return FindField(type.Class(), rest, value, first, count);
  // "b" is found at 6, and 6 % 4 = 2, the same number as "z". On a field of three floats "w" is 3
  // and is refused.
  auto channel = std::string_view("xyzwrgba").find(rest);
  if (rest.size() != 1 || channel == rest.npos || int(channel % 4) >= type.Floats) return nullptr;
  first = int(channel % 4);
  count = 1;
  return &type;
}

// A track that finds no node, component, field or key returns before the push, so each target in
// _targets has a field and at least one key, which Sample and Leave rely on.
void BoundClip::Bind(const ClipTrack& track, Node& top) {
  Target target{&track};
  auto* node = top.Find(track.Node);
  if (!node || track.Keys.empty()) return;
  const ClassInfo* info = &ClassOf<Node>();
  if (track.Part.empty()) {
    target.OfNode = node;
    target.Value = node;
    target.Alive = *node;
  } else {
    target.OfPart = FindPart(*node, track.Part);
    if (!target.OfPart) return;
    info = &target.OfPart->Type().Fields;
    target.Value = target.OfPart->Type().Whole(*target.OfPart);
    target.Alive = *target.OfPart;
  }
  target.Type = FindField(*info, track.Field, target.Value, target.First, target.Count);
  if (!target.Type) return;
  if (target.Count) {
    target.Original = target.From = Read(target);
  } else {
    // Write reads this text back with the same top as context.
    FieldContext context{top};
    JsonWriter writer;
    writer.Context = &context;
    target.Type->WriteValue(writer, target.Value);
    target.OriginalJson = writer.Take();
  }
  _targets.push_back(std::move(target));
}

// ---- reading and writing

vec4 BoundClip::Read(const Target& target) {
  vec4 numbers(0);
  // For "position.y" First is 1 and Count 1, so y lands in the first number and the other three
  // stay 0.
  std::memcpy(&numbers, static_cast<float*>(target.Value) + target.First, size_t(target.Count) * sizeof(float));
  return numbers;
}

void BoundClip::Write(Target& target, vec4 numbers) {
  // Compares all four numbers, so those past Count must be 0, as Read leaves them. A value that is
  // there already is not announced again.
  if (Read(target) == numbers) return;
  std::memcpy(static_cast<float*>(target.Value) + target.First, &numbers, size_t(target.Count) * sizeof(float));
  if (target.OfNode) {
    target.OfNode->FieldWritten(target.Value);
  } else {
    _written.push_back(target.OfPart);
  }
}

void BoundClip::Write(Target& target, const std::string& json) {
  auto* top = _top.Get();
  if (!top) return;
  FieldContext context{*top};
  ReadJson(json, [&](JsonReader& reader) { target.Type->ReadValue(reader, target.Value); }, &context);
  if (target.OfNode) {
    target.OfNode->FieldWritten(target.Value);
  } else {
    _written.push_back(target.OfPart);
  }
}

// Each component once, after all its fields. It may start another clip.
void BoundClip::TellWritten() {
  if (_written.empty()) return;
  // The list is emptied before anyone is told: a component may write through this clip again,
  // which would otherwise change the list under the loop.
  auto written = std::exchange(_written, {});
  std::ranges::sort(written);
  written.erase(std::unique(written.begin(), written.end()), written.end());
  for (auto* part : written) part->FieldsApplied();
  if (_written.empty()) {
    written.clear();
    _written = std::move(written);  // keeps its memory
  }
}

void BoundClip::Start() {
  for (auto& target : _targets) {
    // Without this, a whole value would not be written again when the clip starts anew on the key
    // it was last on.
    target.Last = nullptr;
    if (target.Count && target.Alive.IsAlive()) target.From = Read(target);
  }
}

void BoundClip::Sample(float time, float mix) {
  for (auto& target : _targets) {
    if (!target.Alive.IsAlive()) continue;
    auto& keys = target.Track->Keys;
    // Finds the last key whose time has come, so keys must stand in rising order of At. Before the
    // first key its value already holds.
    size_t i = 0;
    while (i + 1 < keys.size() && keys[i + 1].At <= time) ++i;
    auto& key = keys[i];
    if (!target.Count) {
      // Whole values are written in full at any mix, and only when another key is reached.
      if (std::exchange(target.Last, &key) != &key) Write(target, key.Value.Json);
      continue;
    }
    vec4 value = key.Value.Numbers;
    // The search stopped because the next key is later than time, so the divisor is above zero.
    // From 0 at 0 to 40 at 0.4, linear, time 0.1 gives 40 * 0.25 = 10.
    if (i + 1 < keys.size() && time > key.At && !keys[i + 1].Hold) {
      auto& next = keys[i + 1];
      value += (next.Value.Numbers - value) * Evaluate(next.By, (time - key.At) / (next.At - key.At));
    }
    if (mix < 1) value = target.From + (value - target.From) * mix;
    // Clears what the key or the mix left in the unused numbers, or the comparison in Write would
    // find a difference each time.
    for (int c = target.Count; c < 4; ++c) value[c] = 0;
    Write(target, value);
  }
  TellWritten();
}

void BoundClip::Restore() {
  for (auto& target : _targets) {
    if (!target.Alive.IsAlive()) continue;
    if (target.Count) {
      Write(target, target.Original);
    } else {
      Write(target, target.OriginalJson);
    }
  }
  TellWritten();
}

void BoundClip::Leave(const BoundClip& next, float mix) {
  for (auto& target : _targets) {
    auto isSame = [&](const Target& other) {
      // All three must match: "position" and "position.x" begin at the same address but count as
      // different.
      return other.Value == target.Value && other.First == target.First && other.Count == target.Count;
    };
    if (!target.Alive.IsAlive() || std::ranges::any_of(next._targets, isSame)) continue;
    if (target.Count) {
      Write(target, mix < 1 ? glm::mix(target.From, target.Original, mix) : target.Original);
    } else if (!std::exchange(target.Last, &target.Track->Keys.front())) {  // once
      Write(target, target.OriginalJson);
    }
  }
  TellWritten();
}

void Restore(std::vector<Ref<BoundClip>> clips) {
  // Backwards, since a later clip may have been bound to values that an earlier one wrote. With x
  // at 7, then 20 by the first clip, the second remembers 20: undoing it first ends at 7, the
  // other order at 20.
  for (auto& clip : clips | std::views::reverse) clip->Restore();
}

// ---- the way through time

void ClipRun::Start(Ref<BoundClip> clip, float length, bool loops, std::vector<ClipEvent> events, float from) {
  Bound = std::move(clip);
  Length = length;
  Loops = loops;
  // from is a share: 0.5 of a length of 0.4 starts at 0.2 seconds.
  Time = from * length;
  _isNew = true;
  _events.clear();
  for (auto& event : events) {  // by their times, equal ones in their order
    _events.insert(std::ranges::upper_bound(_events, event.At, {}, &ClipEvent::At), std::move(event));
  }
  if (Bound) Bound->Start();
}

std::vector<std::string> ClipRun::Advance(double seconds) {
  double before = Time;
  Time += seconds;
  bool isNew = std::exchange(_isNew, false);
  std::vector<std::string> due;
  // With a length of 0.2, going from 0.15 to 0.55 covers loops 0 to 2, and an event at 0.1 is due
  // twice, at 0.3 and 0.5. Without loops there is just loop 0, whose events come even if they lie
  // after the end.
  int first = Loops && Length > 0 ? int(before / Length) : 0, last = Loops && Length > 0 ? int(Time / Length) : 0;
  // Begins one loop early, since an event at the very end of a loop falls at the time when the
  // next has begun.
  for (int loop = std::max(0, first - 1); !_events.empty() && loop <= last; ++loop) {
    for (auto& event : _events) {
      double at = double(loop) * Length + event.At;
      // An event that is ahead by no more than the rounding comes now, and the same margin on the
      // lower bound keeps it from coming again in the next call. Just after Start the lower bound
      // is included, so an event at 0 isn't missed.
      if (at <= Time + Deadline::kRounding && (isNew ? at >= before : at > before + Deadline::kRounding))
        due.push_back(event.Name);
    }
  }
  return due;
}

float ClipRun::TimeInClip() const {
  // At exactly its length a looping clip is back at 0, while one that doesn't loop stays on its
  // end.
  return float(Loops && Length > 0 ? std::fmod(Time, Length) : std::min<double>(Time, Length));
}

void ClipRun::Sample(float mix) {
  auto keep = Bound;  // what it writes may start another clip
  if (keep) keep->Sample(TimeInClip(), mix);
}

// ---- operations

static void EachOperation(std::span<const Link<Component>> listeners, auto&& visit) {
  // Goes through a copy, because a called operation may change the list; each link is asked only
  // when its turn comes, as its component may have gone by then.
  for (auto& listener : std::vector(listeners.begin(), listeners.end())) {
    auto* part = listener.Get();
    if (!part) continue;
    for (auto& operation : part->Type().Fields.Operations) visit(*part, operation);
  }
}

void CallOperation(std::span<const Link<Component>> listeners, std::string_view name) {
  EachOperation(listeners, [&](Component& part, const OperationInfo& operation) {
    if (operation.Name != name) return;
    // One that throws is reported, and the listeners after it are still called.
    try {
      operation.Call(part.Type().Whole(part));
    } catch (...) {
      TaskDetail::ReportUnobserved(std::current_exception());
    }
  });
}

std::vector<ClipEvent> DeclaredEvents(std::span<const Link<Component>> listeners, std::string_view state,
                                      float length) {
  std::vector<ClipEvent> events;
  EachOperation(listeners, [&](Component&, const OperationInfo& operation) {
    if (operation.State != state) return;
    // One event per name is enough, since CallOperation reaches every listener with that name; a
    // second would call them all twice. The first one found sets the time.
    bool isKnown = std::ranges::any_of(events, [&](auto& event) { return event.Name == operation.Name; });
    if (!isKnown) events.push_back({operation.At * length, std::string(operation.Name)});
  });
  return events;
}

// ---- as texts

void ClipKey::Describe(Fields<ClipKey>& f) {
  f("at", &ClipKey::At);
  f("value", &ClipKey::Value);
  f("by", &ClipKey::By);
  f("hold", &ClipKey::Hold, Write::NotZero);
}

void ClipTrack::Describe(Fields<ClipTrack>& f) {
  f("node", &ClipTrack::Node);
  f("part", &ClipTrack::Part, Write::NotZero);
  f("field", &ClipTrack::Field);
  f("keys", &ClipTrack::Keys);
}

void ClipEvent::Describe(Fields<ClipEvent>& f) {
  f("at", &ClipEvent::At);
  f("name", &ClipEvent::Name);
}

void Clip::Describe(Fields<Clip>& f) {
  f("name", &Clip::Name);
  f("length", &Clip::Length);
  f("loops", &Clip::Loops, Write::NotZero);
  f("tracks", &Clip::Tracks, Write::NotZero);
  f("events", &Clip::Events, Write::NotZero);
}

}  // namespace Engine

const TypeInfo& TypeOf<Engine::KeyValue>::Info() {
  using Engine::KeyValue;
  static const TypeInfo info = [] {
    TypeInfo made;
    // The raw text is kept because a key doesn't know the type of its field before a clip is
    // bound.
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      *static_cast<KeyValue*>(value) = KeyValue(reader.Raw());
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      // Writes Json and not Numbers, so whoever changes one must change the other.
      writer.Raw(static_cast<const KeyValue*>(value)->Json);
    };
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<KeyValue*>(to) = *static_cast<const KeyValue*>(from);
    };
    return made;
  }();
  return info;
}
