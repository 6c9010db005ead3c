/*
 * Keeps the steps of the start as a tree, finds them by name, sums the idle time between them and
 * writes the tree as JSON. A name that comes again is filed below its first node, and FindOpen
 * looks there for the run to close. The gap sums rely on children standing in the order in which
 * they began.
 */
#include "app/funnel/FunnelNode.h"

#include "base/Json.h"

namespace Common {

// The division drops the rest: 25'000 ticks are written as 2.
static constexpr std::int64_t kTicksInMillisecond = 10'000;

FunnelNode* FunnelNode::Child(const std::string& name) const {
  auto found = std::ranges::find(Nodes, name, [](auto& node) -> auto& { return node->NodeName; });
  return found == Nodes.end() ? nullptr : found->get();
}

FunnelNode* FunnelNode::Find(const std::string& name) const {
  if (auto* child = Child(name)) return child;
  for (auto& node : Nodes) {
    if (auto* found = node->Find(name)) return found;
  }
  return nullptr;
}

FunnelNode& FunnelNode::Add(const std::string& name, std::int64_t now) {
  if (auto* former = Child(name)) {
    // The count is read before it is raised, so the first repeat of A is 0_A and the next 1_A.
    auto& repeat = former->Add(std::to_string(former->RepeatCount) + "_" + name, now);
    ++former->RepeatCount;
    return repeat;
  }
  auto& node = *Nodes.emplace_back(std::make_unique<FunnelNode>());
  node.NodeName = name;
  node.ParentNodeName = NodeName;
  node.Start = now;
  return node;
}

FunnelNode* FunnelNode::FindOpen(const std::string& name) const {
  auto* found = Find(name);
  if (!found || !found->RepeatCount) return found;
  for (auto& node : found->Nodes) {
    if (!node->Duration) return node.get();
  }
  return nullptr;
}

static std::int64_t GapBetween(const FunnelNode& first, const FunnelNode& next) {
  // Steps that overlap count as no gap: 150 to 250 followed by a start at 200 gives 0, not -50.
  return std::max<std::int64_t>(0, next.Start - (first.Start + first.Duration));
}

std::int64_t FunnelNode::RootGaps() const {
  std::int64_t sum = 0;
  for (size_t i = 1; i < Nodes.size(); ++i) sum += GapBetween(*Nodes[i - 1], *Nodes[i]);
  return sum;
}

std::int64_t FunnelNode::AllGaps() const {
  std::int64_t sum = RootGaps();
  for (auto& node : Nodes) {
    // A first child counts only if it began after its parent had ended: an end at 100 and a start
    // at 120 add 20.
    if (!node->Nodes.empty()) sum += GapBetween(*node, *node->Nodes.front()) + node->AllGaps();
  }
  return sum;
}

static void WriteNode(JsonWriter& writer, const FunnelNode& node) {
  writer.BeginObject();
  writer.KnownName("Start");
  writer.Integer(node.Start / kTicksInMillisecond);
  writer.KnownName("Duration");
  writer.Integer(node.Duration / kTicksInMillisecond);
  if (!node.Nodes.empty()) {
    writer.KnownName("Nodes");
    writer.BeginObject();
    for (auto& child : node.Nodes) {
      writer.Name(child->NodeName);
      WriteNode(writer, *child);
    }
    writer.EndObject();
  }
  writer.EndObject();
}

std::string FunnelNode::ToJson() const {
  JsonWriter writer;
  WriteNode(writer, *this);
  return writer.Take();
}

}  // namespace Common
