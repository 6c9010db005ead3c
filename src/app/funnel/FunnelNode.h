#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Common {

/// A step of the start with the steps in it. Times are ticks of the loading-funnel timer.
struct FunnelNode {
  std::string NodeName, ParentNodeName;  ///< both empty for the root; its children have no parent's name
  std::int64_t Start = 0;
  std::int64_t Duration = 0;  ///< 0 while it runs
  int RepeatCount = 0;
  std::vector<std::unique_ptr<FunnelNode>> Nodes;  ///< in the order in which they began

  FunnelNode* Child(const std::string& name) const;
  /// Searches the whole tree below: the nearest level first, then branch by branch.
  FunnelNode* Find(const std::string& name) const;
  /// A step that begins again is noted below its first time, as "0_NAME", "1_NAME" and so on.
  FunnelNode& Add(const std::string& name, std::int64_t now);
  /// The step that a finish of this name closes; of a repeated one the first that is open. None: there is none.
  FunnelNode* FindOpen(const std::string& name) const;

  std::int64_t RootGaps() const;  ///< between its children
  std::int64_t AllGaps() const;   ///< at every level
  std::string ToJson() const;     ///< in milliseconds
};

}  // namespace Common
