/*
 * Works out the loudness of a group by adding decibels along its chain of parents, and moves
 * volumes over time towards a snapshot. Reading refuses chains that go round, because the walk in
 * Gain ends only if they don't. A group's level is Volume, which snapshots move, plus Setting,
 * which SetParameter changes, so neither overwrites the other. After a change of either, the
 * playing sources are told to work out their gain anew.
 */
#include "engine/sound/AudioMixer.h"

#include "base/FrameLoop.h"
#include "engine/sound/AudioSource.h"

namespace Engine {

Ref<AudioMixer> AudioMixer::Read(std::string_view json) {
  auto mixer = std::make_shared<AudioMixer>();
  Populate(json, *mixer);
  for (auto& group : mixer->_groups) {
    int depth = 0;
    for (const Group* above = &group; above && !above->Parent.empty(); above = mixer->Find(above->Parent)) {
      // A chain that ends has no more steps than there are groups. A single group that names
      // itself throws at the second step.
      if (++depth > int(mixer->_groups.size())) throw JsonError("The group " + group.Name + " stands above itself");
    }
  }
  return mixer;
}

const AudioMixer::Group* AudioMixer::Find(std::string_view name) const {
  auto found = std::ranges::find(_groups, name, &Group::Name);
  return found == _groups.end() ? nullptr : &*found;
}

float AudioMixer::Gain(std::string_view name) const {
  float decibels = 0;
  for (auto* group = Find(name); group; group = group->Parent.empty() ? nullptr : Find(group->Parent)) {
    float own = group->Volume + group->Setting;
    // One group this low silences the whole chain, where -80 as a factor would still leave 0.0001.
    if (own <= kSilent) return 0;
    decibels += own;
  }
  // Every 20 decibels are a factor of ten: -14 and -20 make -34, about 0.02. An unknown group
  // gives 1.
  return std::pow(10.f, decibels / 20);
}

bool AudioMixer::SetParameter(std::string_view name, float decibels) {
  auto found = std::ranges::find(_groups, name, &Group::Parameter);
  // An empty name would match the first group that has no parameter.
  if (name.empty() || found == _groups.end()) return false;
  found->Setting = decibels;
  AudioSource::ApplyGains();
  return true;
}

float AudioMixer::Parameter(std::string_view name) const {
  auto found = std::ranges::find(_groups, name, &Group::Parameter);
  return found == _groups.end() ? 0 : found->Setting;
}

bool AudioMixer::HasSnapshot(std::string_view name) const {
  return std::ranges::find(_snapshots, name, &Snapshot::Name) != _snapshots.end();
}

bool AudioMixer::TransitionTo(std::string_view name, double seconds) {
  auto snapshot = std::ranges::find(_snapshots, name, &Snapshot::Name);
  if (snapshot == _snapshots.end()) return false;
  for (auto& group : _groups) {
    auto volume = snapshot->Volumes.find(group.Name);
    // Starts from the present volume, so a transition that interrupts another goes on without a
    // jump.
    group.From = group.Volume;
    group.To = volume == snapshot->Volumes.end() ? 0 : volume->second;
  }
  _began = FrameLoop::Main().Now(Clock::Unscaled);
  _length = seconds;
  _moving = FrameLoop::Main().Attach(FramePoint::Update, [this] { Move(); });
  // Comes after Attach, because with a length of 0 this call already finishes and disposes of the
  // subscription.
  Move();
  return true;
}

void AudioMixer::Move() {
  double passed = FrameLoop::Main().Now(Clock::Unscaled) - _began;
  float share = _length > 0 ? float(std::min(1., passed / _length)) : 1;
  for (auto& group : _groups) group.Volume = std::lerp(group.From, group.To, share);
  AudioSource::ApplyGains();
  if (share == 1) _moving.Dispose();
}

void AudioMixer::Describe(Fields<AudioMixer>& f) {
  f("groups", &AudioMixer::_groups);
  f("snapshots", &AudioMixer::_snapshots);
}
void AudioMixer::Group::Describe(Fields<Group>& f) {
  f("name", &Group::Name);
  f("parent", &Group::Parent);
  f("parameter", &Group::Parameter);
  f("volume", &Group::Volume);
}
void AudioMixer::Snapshot::Describe(Fields<Snapshot>& f) {
  f("name", &Snapshot::Name);
  f("volumes", &Snapshot::Volumes);
}

}  // namespace Engine
