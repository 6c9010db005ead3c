#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/Object.h"
#include "common/analytics/Event.h"

namespace Common {

/// What every event tells about player and session. What isn't known yet is sent as null.
struct CommonEventFacts {
  std::optional<std::string> ClientSessionId, UserId;
  std::optional<std::int32_t> LatestLevel;  ///< counted from 0
  std::optional<std::int64_t> Credits;
  bool IsOnline = false;
};

/// Makes events with the fields that all of them have.
class CommonEventFactory : public Object {
 public:
  explicit CommonEventFactory(std::function<CommonEventFacts()> readFacts) : _readFacts(std::move(readFacts)) {}
  EventStream::Event Create(const std::string& eventType) const;  ///< with a new identifier
  EventStream::Event Create(const std::string& eventType, std::string eventUid) const;

  // ---- the player saw, clicked or was taught something
  EventStream::Event CreateImpression(const std::string& feature, const std::string& impression) const;
  EventStream::Event CreateImpressionClick(const std::string& feature, const std::string& impression) const;
  EventStream::Event CreateImpressionTutorial(const std::string& feature, const std::string& impression) const;

 private:
  std::function<CommonEventFacts()> _readFacts;
};

}  // namespace Common
