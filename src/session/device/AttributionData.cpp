/*
 * Reads the attribution kit's JSON into QuillfenData. Both readers parse the text into entries
 * first and share the step for coupon code and deep link; the conversion reader adds the
 * first-launch mark and the campaign fields.
 */
#include "session/device/AttributionData.h"

#include "net/http/Uri.h"
#include "session/device/KitEvents.h"

namespace Features::Device {

using AttributionEntries = Common::OrderedMap<std::string, JsonText>;

/// Empty where the entry is missing or no text.
static std::string GetStringFromJsonValue(const std::string& key, const AttributionEntries& entries) {
  auto* value = entries.Find(key);
  return value && value->Text.starts_with('"') ? TextFormOf(*value) : "";
}

static void CheckCouponCodeAndDeepLink(const AttributionEntries& entries, QuillfenData& data) {
  if (auto code = GetStringFromJsonValue("af_coupon_code", entries); !code.empty()) data.SetCouponCode(code);

  auto link = GetStringFromJsonValue("af_dp", entries);
  if (link.empty()) return;
  // The other entries become the link's query: af_dp "shop" with pid "x" and c "y" gives
  // shop?pid=x&c=y. The separator is '?' once and '&' from then on.
  char separator = '?';
  for (auto& [key, value] : entries) {
    if (key != "af_dp" && key != "link") link += std::exchange(separator, '&') + key + "=" + TextFormOf(value);
  }
  data.SetDeepLink(link);

  constexpr std::string_view kCodeMark = "af_coupon_code=";
  auto mark = link.find(kCodeMark);
  if (mark == link.npos) return;
  // A code in the link replaces the one set above. It ends at the next '&' or at the link's end:
  // shop?af_coupon_code=AB12&pid=x gives AB12.
  auto code = link.substr(mark + kCodeMark.size());
  data.SetCouponCode(code.substr(0, code.find('&')));
}

void DeserializeAttributionData(std::string_view json, QuillfenData& data) {
  CheckCouponCodeAndDeepLink(ParseJson<AttributionEntries>(json), data);
}

void DeserializeConversionData(std::string_view json, QuillfenData& data) {
  auto entries = ParseJson<AttributionEntries>(json);
  auto text = [&](const char* key) { return GetStringFromJsonValue(key, entries); };

  auto firstLaunch = Http::ToLowerAscii(text("is_first_launch"));
  // The second search runs on the text already cut at the front: " true " becomes "true ", then
  // "true". A text of spaces alone ends empty.
  firstLaunch.erase(0, firstLaunch.find_first_not_of(' ')).erase(firstLaunch.find_last_not_of(' ') + 1);
  if (firstLaunch == "true" || firstLaunch == "false") data.IsFirstLaunch = firstLaunch == "true";

  // Comes before the status check, so the link is kept even when the status is unknown.
  CheckCouponCodeAndDeepLink(entries, data);

  constexpr auto kOrganicKey = "Organic", kNonOrganicKey = "organic";
  if (auto status = text("af_status"); status == kOrganicKey) {
    data.IsOrganic = true;
  } else if (status == kNonOrganicKey) {
    data.IsOrganic = false;
    data.SourceId = text("media_source");
    data.CampaignId = text("campaign");
    data.ChannelId = text("af_channel");
    data.ReferrerCustomerId = text("af_referrer_customer_id");
  } else {
    data.IsStatusGetFailed = true;
  }
}

}  // namespace Features::Device
