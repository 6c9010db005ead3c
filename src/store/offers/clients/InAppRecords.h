#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

// The records of the messages service. Their tables give the names under which they are stored and pushed.

namespace Zeb::InApps {

struct SkuUnit {
  std::int64_t Id = 0;  ///< an SkuId
  JsonText AdditionalData;
  static void Describe(Fields<SkuUnit>& f);
};

struct Bonus {
  std::int64_t Id = 0;
  std::string IdempotenceId;
  std::int64_t Type = 0, ActiveFrom = 0, Expiration = 0, Created = 0;
  JsonText AdditionalData;
  std::vector<SkuUnit> SkuUnits;
  static void Describe(Fields<Bonus>& f);
};

struct InApp {
  std::int32_t Action = 0;
  std::map<std::string, std::map<std::string, Bonus>> Bonuses;  ///< by the action that earns them, then by a key
  std::int64_t ContentType = 0;
  std::int32_t Event = 0;
  std::int64_t Expiration = 0;  ///< Unix milliseconds
  std::int32_t Group = 0;
  std::int64_t Id = 0;
  std::int32_t Priority = 0, Trigger = 0, Type = 0, ViewCount = 0;
  JsonText DataJson;  ///< what the message says and does
  static void Describe(Fields<InApp>& f);
};

struct Reward {
  std::int64_t SkuId = 0, StatusCode = 0;
  std::string Status;
  JsonText Result;
  static void Describe(Fields<Reward>& f);
};

struct ActionResult {
  InApps::Bonus Bonus;
  std::vector<Reward> Rewards;
};

}  // namespace Zeb::InApps
