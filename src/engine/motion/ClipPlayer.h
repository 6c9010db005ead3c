#pragma once
#include "base/Task.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Moving.h"
#include "engine/scene/SharedField.h"

namespace Engine {

/// Clips that several components play.
struct ClipSet {
  std::vector<Clip> Clips;
  static void Describe(Fields<ClipSet>& f);
  const Clip* Find(std::string_view name) const;
};

/// Plays single clips by name, without states. Without any clips each name stands for a short rest.
class ClipPlayer : public Moving {
 public:
  static void Describe(Fields<ClipPlayer>& f);

  /// Plays the clip from its start; without a name the first one. False: there is none of this name.
  bool Play(std::string_view name = {});
  void Stop() { _name.clear(); }  ///< everything stays where it is
  bool IsPlaying() const { return IsActiveAndEnabled() && !_name.empty(); }
  bool IsPlaying(std::string_view name) const { return IsPlaying() && _name == name; }
  /// Shows a moment of a clip, in seconds from its start.
  void Sample(std::string_view name, float time);
  float LengthOf(std::string_view name) const;  ///< 0 when there is none
  /// Ends when the clip has played through, or at once when there is none or another one takes its place.
  Task<> PlayAsync(std::string name, CancellationToken token);

 protected:
  void OnEnabled() override;
  void OnMove(double seconds) override;

 private:
  Ref<BoundClip> BoundTo(const Clip& clip);

  Ref<const ClipSet> _clips;
  bool _playsAtOnce = true;
  std::vector<Ref<BoundClip>> _bound;
  std::string _name;  // of the one that plays
  ClipRun _run;
  long _begun = -1;  // the frame
  int _plays = 0;
};

}  // namespace Engine
