#pragma once

/// This game's pages in the stores; a release puts its own here.
namespace Common::ProjectConstants {
inline constexpr const char* AppleUrl = "https://store.example.com/farm-cards";
inline constexpr const char* AndroidUrl = "market://details?id=com.example.farmcards";
inline constexpr const char* AmazonUrl = "com.example.farmcards";  ///< the listing's id
inline constexpr const char* PackageId = "com.example.farmcards";
}  // namespace Common::ProjectConstants
