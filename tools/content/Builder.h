#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <set>

#include "engine/content/BundleFormat.h"

/// Something that becomes one or more assets.
struct Job {
  using Blocks = std::vector<Engine::PackedBlock>;
  std::vector<std::string> Keys;
  Engine::AssetKind Kind = Engine::AssetKind::File;
  std::uint64_t Inputs = 0;                   // a hash of all it is made from; the same hash, the same assets
  std::function<std::vector<Blocks>()> Make;  // the blocks of each key; runs beside other jobs
  std::string Folder;                         // of content/; names the bundle when no rule does
};

/// Puts assets into bundles. What was built before and hasn't changed is taken from the old ones.
class Builder {
 public:
  /// Rules: bundles.txt. The tool's own hash keeps it from reusing what an older tool made.
  Builder(std::filesystem::path out, const std::string& rules, std::uint64_t tool);
  void Add(Job job) { _jobs.push_back(std::move(job)); }
  /// Returns how many assets had to be made.
  int Build();

 private:
  struct Rule {
    std::string Bundle, Label;
    std::vector<std::string> Keys;
    bool IsRemote = false;
  };
  struct BundlePlan {
    const Rule* By = nullptr;  // none: named after its assets' folder
    std::filesystem::path File;
    std::filesystem::path List;                              // of what its assets were made from
    std::vector<std::pair<const Job*, std::size_t>> Assets;  // a job and which of its keys
  };
  /// An asset of an earlier build.
  struct Old {
    std::uint64_t Inputs = 0;
    Job::Blocks Blocks;
  };
  const Rule* RuleFor(const std::string& key) const;
  void SortIntoBundles();
  bool IsStale(const BundlePlan& bundle);
  void Write(const BundlePlan& bundle) const;
  void WriteList() const;
  void RemoveStrangers() const;

  std::filesystem::path _out;
  std::uint64_t _tool;
  std::vector<Rule> _rules;
  std::vector<Job> _jobs;
  std::map<std::string, BundlePlan> _bundles;
  std::map<std::string, Old> _old;
  std::map<const Job*, std::vector<Job::Blocks>> _made;  // by this build
};

/// Calls it for every index, on all cores. The first failure is thrown.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& work);
