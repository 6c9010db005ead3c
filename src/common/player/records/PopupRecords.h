/*
 * Holds the data of two nested structures: popups made of positioned components, and pinata
 * packages made of bundles that carry a probability and rewards. The lists keep their elements by
 * value, while the rewards of a bundle hang on a Ref. Each record's static Describe supplies the
 * keys for its JSON form.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

namespace Common {

// Values count up from 0, so UNKNOWN is what a component has until a type is read. A name inserted
// in the middle shifts all later numbers; LINK is 9.
enum class DynamicPopupComponentType {
  UNKNOWN,
  TEXT,
  BUTTON,
  CLOSE_BUTTON,
  PROGRESS_BAR,
  BACKGROUND_AREA,
  INPUT_TEXT,
  PARAMETERIZED_LABEL,
  LABEL,
  LINK,
};
enum class DynamicPopupComponentAction {
  NONE,
  CLOSE,
  OPEN_SHOP,
  OPEN_VIP,
  OPEN_GOLDEN_GLADE,
  OPEN_INVENTORY,
  OPEN_URL,
  OPEN_LEGACY_SALES,
  OPEN_LEGACY_EVENT,
  OPEN_ON_DEMAND,
  EXIT,
  POPUP_PIGGY,
  OPEN_DICE_QUEST,
  SEND_EMAIL,
  COLLECT_RETARGETING_REWARDS,
};

struct DynamicPopupComponentData : JsonData {
  DynamicPopupComponentType type{};
  std::string text;
  double posX = 0, posY = 0, width = 0, height = 0;
  std::int64_t textSize = 0;
  std::string font;
  double angle = 0;
  std::string align, alignY;
  double endTs = 0;
  DynamicPopupComponentAction action{};
  std::string actionData;
  static void Describe(Fields<DynamicPopupComponentData>& f);
};
/// A popup that a server put together.
struct DynamicPopupData : JsonData {
  std::string background;
  std::vector<DynamicPopupComponentData> components;
  static void Describe(Fields<DynamicPopupData>& f);
};
struct PinataBundleData : JsonData {
  std::int64_t BundleId = 0;
  double Probability = 0;
  Ref<RewardsData> Rewards;
  static void Describe(Fields<PinataBundleData>& f);
};
struct PinataPackageData : JsonData {
  std::vector<PinataBundleData> Bundles;
  static void Describe(Fields<PinataPackageData>& f);
};

}  // namespace Common
