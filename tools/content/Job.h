#pragma once
#include <filesystem>
#include <functional>

#include "engine/content/BundleFormat.h"

/// Something that becomes one or more assets.
struct Job {
  using Blocks = std::vector<Engine::PackedBlock>;
  std::vector<std::string> Keys;
  Engine::AssetKind Kind = Engine::AssetKind::File;
  std::uint64_t Inputs = 0;                   // a hash of all it is made from; the same hash, the same assets
  std::function<std::vector<Blocks>()> Make;  // the blocks of each key; runs beside other jobs
  std::string Folder;                         // its feature; names the bundle when no rule does
};

inline std::uint64_t Hash(std::string_view text) { return Engine::HashBytes(text.data(), text.size()); }

/// A job of one asset.
Job MakeJob(std::string key, Engine::AssetKind kind, std::string folder, std::uint64_t inputs,
            std::function<Job::Blocks()> make);
/// An asset that holds this text as it is.
Job TextJob(std::string key, std::string folder, std::string text);
