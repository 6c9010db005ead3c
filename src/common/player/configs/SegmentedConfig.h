#pragma once
#include <string>

#include "common/data/JsonData.h"

namespace Common {

/// A configuration that the server chose for this player, with the time in which it holds. Times are Unix seconds; 0:
/// no such time.
class ISegmentConfig {
 public:
  virtual ~ISegmentConfig() = default;
  virtual const std::string& GetName() const = 0;
  /// The configuration as it was received; none without one.
  virtual const JsonText* GetRawValue() const = 0;
  virtual const std::string& GetHash() const = 0;
  virtual double GetStartTimestamp() const = 0;
  virtual double GetEndTimestamp() const = 0;
  /// It is asked for at the next request; "unstick" lets the server choose anew.
  virtual void RequestUpdateState() = 0;
  virtual void RequestUpdateAndUnstickState() = 0;

  bool IsLimitedByTime() const { return GetStartTimestamp() > 0 && GetEndTimestamp() > 0; }
  bool IsInFuture(double now) const { return IsLimitedByTime() && now < GetStartTimestamp(); }
  bool IsExpired(double now) const { return IsLimitedByTime() && GetEndTimestamp() < now; }
  bool IsActive(double now) const { return !IsInFuture(now) && !IsExpired(now); }
  double GetTimeTillFinish(double now) const {
    return IsLimitedByTime() && now <= GetEndTimestamp() ? GetEndTimestamp() - now : 0;
  }
};

/// Base of every typed configuration. Its class names the configuration: `static constexpr auto ConfigId =
/// "video_ads";` Whether it is active now tells Raw.
struct SegmentedConfig : JsonData {
  Ref<ISegmentConfig> Raw;  ///< none where the built-in default holds without a server's word

  bool IsLimitedByTime() const { return Raw && Raw->IsLimitedByTime(); }
  bool IsActive(double now) const { return Raw && Raw->IsActive(now); }
  bool IsInFuture(double now) const { return Raw && Raw->IsInFuture(now); }
  bool IsExpired(double now) const { return Raw && Raw->IsExpired(now); }
  double GetTimeTillFinish(double now) const { return Raw ? Raw->GetTimeTillFinish(now) : 0; }
  std::string GetHash() const { return Raw ? Raw->GetHash() : std::string(); }
};

}  // namespace Common
