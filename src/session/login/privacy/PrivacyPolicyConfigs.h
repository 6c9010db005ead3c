/*
 * Defines the configurable parts of the privacy policy: whether updates are asked for, the current
 * version and the links to the documents. Each config has an id, a default that holds until a
 * value is read, and a description that maps the field "value" to its member. The link configs
 * share one template and differ only in id and fallback.
 */
#pragma once
#include "common/player/configs/SegmentedConfig.h"
#include "common/settings/ProjectConstants.h"

namespace Features::Privacy {

/// The version that is built into the game. The server can only raise it.
inline constexpr std::int32_t kEmbeddedPolicyVersion = 4;
/// Stands in the player's record.
inline constexpr std::int32_t kNeverAccepted = -1;

/// Whether a player who has accepted an older version is asked again.
struct PrivacyPolicyUpdateEnabledConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "gdpr_popup_v2_enabled";
  bool IsEnabled = true;
  static void Describe(Fields<PrivacyPolicyUpdateEnabledConfig>& f) {
    f("value", &PrivacyPolicyUpdateEnabledConfig::IsEnabled);
  }
};

struct PrivacyPolicyVersionConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "gdpr_version";
  // The default lies below the embedded version, so without a configured value the embedded one
  // counts.
  std::int32_t Version = 0;
  static void Describe(Fields<PrivacyPolicyVersionConfig>& f) { f("value", &PrivacyPolicyVersionConfig::Version); }
};

// TConfig is the derived config itself, which supplies kFallback.
template <class TConfig>
struct PrivacyPolicyLinkConfig : Common::SegmentedConfig {
  // TConfig is still incomplete when this base is instantiated. The initializer is instantiated
  // only when a constructor needs it, and by then kFallback is known.
  std::string Link = TConfig::kFallback;
  static void Describe(Fields<TConfig>& f) { f("value", &PrivacyPolicyLinkConfig::Link); }
};
struct EnglishPrivacyPolicyLinkConfig : PrivacyPolicyLinkConfig<EnglishPrivacyPolicyLinkConfig> {
  // One auto deduces both, so the constant must have the same type as the id, const char*, or this
  // doesn't compile.
  static constexpr auto ConfigId = "privacy_policy_link_en", kFallback = Common::ProjectConstants::PrivacyNoticeUrl;
};
// Has the same fallback as the English notice, so the languages differ only once a link is
// configured.
struct DeutschPrivacyPolicyLinkConfig : PrivacyPolicyLinkConfig<DeutschPrivacyPolicyLinkConfig> {
  static constexpr auto ConfigId = "privacy_policy_link_de", kFallback = Common::ProjectConstants::PrivacyNoticeUrl;
};
struct EnglishTermsOfServiceLinkConfig : PrivacyPolicyLinkConfig<EnglishTermsOfServiceLinkConfig> {
  static constexpr auto ConfigId = "terms_of_service_link_en", kFallback = Common::ProjectConstants::TermsOfServiceUrl;
};
struct DeutschTermsOfServiceLinkConfig : PrivacyPolicyLinkConfig<DeutschTermsOfServiceLinkConfig> {
  static constexpr auto ConfigId = "terms_of_service_link_de", kFallback = Common::ProjectConstants::TermsOfServiceUrl;
};

}  // namespace Features::Privacy
