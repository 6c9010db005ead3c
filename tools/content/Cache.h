#pragma once
#include <atomic>

#include "Job.h"

/// What jobs have made before, by the hash of their inputs. All checkouts and presets of a user share it, also while
/// they build side by side: a job that another build is at is waited for.
class Cache {
 public:
  /// Lies in $CONTENT_CACHE, or else among the user's caches.
  Cache();
  /// Makes the job's assets unless they are there. Any thread.
  std::vector<Job::Blocks> Get(const Job& job);
  /// How many jobs had to run.
  int Made() const { return _made; }
  void RemoveUnused() const;

 private:
  std::filesystem::path _folder;
  std::atomic<int> _made = 0;
};
