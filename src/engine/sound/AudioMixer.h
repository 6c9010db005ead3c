#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "base/Fields.h"
#include "engine/content/AssetData.h"

namespace Engine {

/// Groups of sounds with volumes in decibels, which add up from a group to those above it. Read from a content file.
class AudioMixer : public Object {
 public:
  static constexpr float kSilent = -80;

  static Ref<AudioMixer> Read(std::string_view json);

  /// How loud the group is, as a factor.
  float Gain(std::string_view group) const;

  /// The player's or the game's own setting of a group, beside what the snapshots say. False: there is none.
  bool SetParameter(std::string_view name, float decibels);
  float Parameter(std::string_view name) const;  ///< 0 when there is none

  bool HasSnapshot(std::string_view name) const;
  /// Moves the groups to the snapshot's volumes, in real seconds of the game. False: there is none.
  bool TransitionTo(std::string_view snapshot, double seconds);

  static void Describe(Fields<AudioMixer>& f);

 private:
  struct Group {
    std::string Name, Parent;
    std::string Parameter;  // its name; empty: it has none
    float Volume = 0;       // now, as the snapshots want it
    float Setting = 0, From = 0, To = 0;
    static void Describe(Fields<Group>& f);
  };
  struct Snapshot {
    std::string Name;
    std::map<std::string, float> Volumes;  // by group; missing ones are at 0
    static void Describe(Fields<Snapshot>& f);
  };
  const Group* Find(std::string_view name) const;
  void Move();

  std::vector<Group> _groups;
  std::vector<Snapshot> _snapshots;
  double _began = 0, _length = 0;
  Subscription _moving;
};

template <>
struct AssetReader<AudioMixer> {
  static Ref<AudioMixer> Read(const AssetData& asset) {
    return AudioMixer::Read(AssetReader<FileData>::Read(asset)->Text);
  }
};

}  // namespace Engine
