#pragma once
#include "common/player/configs/SegmentedConfig.h"

namespace Common {

/// A configuration as the server sent it. Holders of the object see the variant that is in force.
class RawSegmentedConfig : public ISegmentConfig {
 public:
  enum class UpdateState { Undefined, UpdateRequested, UpdateAndUnstickRequested };

  RawSegmentedConfig() = default;
  explicit RawSegmentedConfig(std::string name) : Name(std::move(name)) {}
  const std::string& GetName() const override { return Name; }
  const JsonText* GetRawValue() const override { return Value == JsonText() ? nullptr : &Value; }
  const std::string& GetHash() const override { return ConfigHash; }
  double GetStartTimestamp() const override { return StartTimestamp; }
  double GetEndTimestamp() const override { return EndTimestamp; }
  void RequestUpdateState() override { State = UpdateState::UpdateRequested; }
  void RequestUpdateAndUnstickState() override { State = UpdateState::UpdateAndUnstickRequested; }

  /// Only the name, the user and what is requested stay.
  void Reset();
  /// Takes over the variant, not what is requested.
  void UpdateFrom(const RawSegmentedConfig& variant);
  static void Describe(Fields<RawSegmentedConfig>& f);

  std::string Name, UserId;
  JsonText Value;
  std::string ConfigHash;
  double StartTimestamp = 0, EndTimestamp = 0;
  std::string QueueHash;
  UpdateState State = UpdateState::Undefined;
};

/// The variants of a configuration that are active now or later.
struct RawSegmentedConfigContainer {
  std::vector<RawSegmentedConfig> Queue;
  const RawSegmentedConfig* GetActiveOrFuture(double now) const;
  /// When a variant begins or ends next; -1: none does.
  double GetNearestChangeTime(double now) const;
  static void Describe(Fields<RawSegmentedConfigContainer>& f);
};

// ---- the call to the server; its times are milliseconds

struct SimpleVariationSegmentedConfigRequest {
  std::string ConfigName;
  bool IsUnstickConfig = false;
  std::optional<std::string> QueueHash;
  static void Describe(Fields<SimpleVariationSegmentedConfigRequest>& f);
};
struct SegmentedConfigsRequest {
  std::vector<SimpleVariationSegmentedConfigRequest> SimpleVariations;
  JsonText CompositeVariations;  ///< never asked for
  static void Describe(Fields<SegmentedConfigsRequest>& f);
};
struct RawConfigResponse {
  JsonText Value;
  double StartTimestamp = 0, EndTimestamp = 0;
  std::string ConfigHash;
  static void Describe(Fields<RawConfigResponse>& f);
};
struct SegmentedConfigQueueResponse {
  std::optional<std::vector<RawConfigResponse>> Queue;
  std::string QueueHash;
  bool IsModified = false;  ///< since the queue that the request named
  bool IsValid() const { return !QueueHash.empty() && (!IsModified || (Queue && !Queue->empty())); }
  static void Describe(Fields<SegmentedConfigQueueResponse>& f);
};
using SegmentedConfigAnswers = std::map<std::string, SegmentedConfigQueueResponse>;
struct SegmentedConfigsResponse {
  SegmentedConfigAnswers SimpleVariations;
  static void Describe(Fields<SegmentedConfigsResponse>& f);
};

}  // namespace Common
