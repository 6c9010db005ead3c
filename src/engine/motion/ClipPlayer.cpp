/*
 * Finds clips by name in a shared set and runs one at a time on the owner's node. Play picks the
 * clip and starts _run; OnMove advances that run, shows it and then calls the events that came
 * due. _plays counts the starts, so OnMove and PlayAsync can tell when another play has taken
 * over.
 */
#include "engine/motion/ClipPlayer.h"

#include "base/FrameLoop.h"

namespace Engine {
constexpr float kStandInClipLength = 0.3f;

void ClipSet::Describe(Fields<ClipSet>& f) { f("clips", &ClipSet::Clips); }

const Clip* ClipSet::Find(std::string_view name) const {
  auto found = std::ranges::find(Clips, name, &Clip::Name);
  return found == Clips.end() ? nullptr : &*found;
}

void ClipPlayer::Describe(Fields<ClipPlayer>& f) {
  f.Base<Moving>();
  f("clips", &ClipPlayer::_clips);
  f("playsAtOnce", &ClipPlayer::_playsAtOnce);
}

Ref<BoundClip> ClipPlayer::BoundTo(const Clip& clip) {
  auto known = std::ranges::find(_bound, &clip, [](auto& bound) { return bound->Source().get(); });
  if (known != _bound.end()) return *known;
  // The reference points at the clip but shares ownership of the whole set, so the clip lives as
  // long as its binding.
  return _bound.emplace_back(std::make_shared<BoundClip>(Ref<const Clip>(_clips, &clip), Owner()));
}

bool ClipPlayer::Play(std::string_view name) {
  const Clip* clip = nullptr;
  if (_clips && !_clips->Clips.empty()) {
    clip = name.empty() ? &_clips->Clips[0] : _clips->Find(name);
    // Nothing has changed yet, so a name that isn't found leaves running what plays.
    if (!clip) return false;
    name = clip->Name;
  }
  ++_plays;
  _begun = FrameLoop::Main().Frame();
  _name = name.empty() ? "clip" : name;
  float length = clip ? clip->Length : kStandInClipLength;
  auto events = clip ? clip->Events : DeclaredEvents(Listeners(), name, length);
  _run.Start(clip ? BoundTo(*clip) : nullptr, length, clip && clip->Loops, std::move(events));
  return true;
}

void ClipPlayer::Sample(std::string_view name, float time) {
  if (auto* clip = _clips ? _clips->Find(name) : nullptr) BoundTo(*clip)->Sample(time);
}

float ClipPlayer::LengthOf(std::string_view name) const {
  if (!_clips) return kStandInClipLength;
  auto* clip = _clips->Find(name);
  return clip ? clip->Length : 0;
}

void ClipPlayer::OnEnabled() {
  Moving::OnEnabled();
  if (_playsAtOnce && _name.empty() && _clips && !_clips->Clips.empty()) Play();
}

void ClipPlayer::OnMove(double seconds) {
  if (!IsPlaying()) return;
  int play = _plays;
  // In the frame of its start the run advances by 0, so its first moment is shown.
  auto due = _run.Advance(_begun == FrameLoop::Main().Frame() ? 0 : seconds);
  _run.Sample();
  // Stops before the events are called, so a handler that calls Play isn't undone; the count
  // covers a Play made while sampling.
  if (!_run.Loops && _run.HasPlayed() && play == _plays) Stop();
  auto listeners = due.empty() ? std::vector<Link<Component>>() : Listeners();
  for (auto& name : due) CallOperation(listeners, name);
}

Task<> ClipPlayer::PlayAsync(std::string name, CancellationToken token) {
  if (!Play(name)) co_return;
  for (int play = _plays; play == _plays && IsPlaying() && !_run.HasPlayed();) {
    co_await NextFrame(token, FramePoint::PostLateUpdate);
  }
}

}  // namespace Engine
