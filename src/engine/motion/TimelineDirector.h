#pragma once
#include "base/Event.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Moving.h"
#include "engine/scene/SharedField.h"

namespace Engine {

/// A scene played by several actors, each found by the name of its stream. The events are signals.
struct Timeline {
  struct Stream {
    std::string Name;
    std::vector<ClipTrack> Tracks;  ///< paths count from the node that is bound to it
    static void Describe(Fields<Stream>& f);
  };
  std::string Name;
  float Length = 1;
  bool Loops = false;
  std::vector<Stream> Streams;
  std::vector<ClipEvent> Signals;
  static void Describe(Fields<Timeline>& f);
};

/// Plays timelines. Signals call the declared operations of what listens. Without a timeline it plays for a moment and
/// calls all operations that are declared for the state "timeline", because flows wait for them.
class TimelineDirector : public Moving {
 public:
  static void Describe(Fields<TimelineDirector>& f);

  void SetTimeline(Ref<const Timeline> timeline);
  const Ref<const Timeline>& Current() const { return _timeline; }
  /// Binds the node that plays the stream of this name; a component stands for its node. Bound streams stay bound for
  /// other timelines.
  void Bind(const std::string& stream, Link<Node> actor) { _actors[stream] = actor; }
  void Bind(const std::string& stream, Component& actor) { Bind(stream, actor.OwnerLink()); }

  void Play();  ///< from the start
  void Stop() { _isPlaying = false; }
  bool IsPlaying() const { return IsActiveAndEnabled() && _isPlaying; }
  double Time() const { return _run.Time; }
  Event<const std::string&> Signalled;

 protected:
  void OnEnabled() override;
  void OnMove(double seconds) override;

 private:
  Ref<const Timeline> _timeline;
  bool _playsAtOnce = false, _isPlaying = false;
  std::map<std::string, Link<Node>> _actors;
  std::vector<Ref<BoundClip>> _streams;
  ClipRun _run;
  long _begun = -1;  // the frame
};

}  // namespace Engine
