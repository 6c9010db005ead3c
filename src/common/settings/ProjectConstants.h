#pragma once

/// What a release is called, and where its services and its pages in the stores are: it puts its own here.
namespace Common::ProjectConstants {
inline constexpr const char* Version = "1.28.0";
inline constexpr const char* ServicesUrl = "https://services.example.com/";
inline constexpr const char* PrivacyNoticeUrl = "document:privacy-notice";
inline constexpr const char* TermsOfServiceUrl = "document:terms-of-service";
inline constexpr const char* SupportFormUrl = "document:help?";  ///< ends with "?"
inline constexpr const char* ResponsibleGamingUrl = "document:responsible-gaming";
inline constexpr const char* AppleUrl = "https://store.example.com/farm-cards";
inline constexpr const char* AndroidUrl = "market://details?id=com.example.farmcards";
inline constexpr const char* AmazonUrl = "com.example.farmcards";  ///< the listing's id
inline constexpr const char* PackageId = "com.example.farmcards";
}  // namespace Common::ProjectConstants
