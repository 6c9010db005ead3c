#pragma once
#include <map>

#include "base/Task.h"
#include "engine/motion/TimelineDirector.h"

namespace Common {

/// The node that plays each stream, by the name of the stream.
using StreamActors = std::map<std::string, Engine::Link<Engine::Node>>;

/// Plays the director's timeline to its end; stops it when it is no longer wanted.
Task<> PlayAsync(Engine::Link<Engine::TimelineDirector> director, StreamActors actors = {},
                 CancellationToken token = {});
/// Plays these one after the other.
Task<> PlayAsync(Engine::Link<Engine::TimelineDirector> director, std::vector<Ref<const Engine::Timeline>> timelines,
                 StreamActors actors = {}, CancellationToken token = {});

}  // namespace Common
