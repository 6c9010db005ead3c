#pragma once
#include <map>
#include <set>
#include <source_location>

#include "Job.h"

/// Puts assets into bundles. Only bundles with a changed asset are written, and only assets that the Cache lacks made.
class Builder {
 public:
  /// Rules: bundles.txt.
  Builder(std::filesystem::path out, const std::string& rules);
  /// The calling source file, and every file of the tool that it includes, count among the job's inputs.
  void Add(Job job, std::source_location caller = std::source_location::current());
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
    std::filesystem::path List;                              // its hash, and what its assets were made from
    std::vector<std::pair<const Job*, std::size_t>> Assets;  // a job and which of its keys
  };
  const Rule* RuleFor(const std::string& key) const;
  void SortIntoBundles();
  static std::string InputsOf(const BundlePlan& bundle);
  static bool IsStale(const BundlePlan& bundle);
  void Write(const BundlePlan& bundle) const;
  void WriteList() const;
  void RemoveStrangers() const;

  std::filesystem::path _out;
  std::map<std::string, std::uint64_t> _sources;  // the hash of each file that adds jobs
  std::vector<Rule> _rules;
  std::vector<Job> _jobs;
  std::map<std::string, BundlePlan> _bundles;
  std::map<const Job*, std::vector<Job::Blocks>> _made;  // of the bundles that this build writes
};

/// Calls it for every index, on all cores. The first failure is thrown.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& work);
