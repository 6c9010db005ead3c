#pragma once

/// Where the game's services and its pages in the stores are; a release puts its own here.
namespace Common::ProjectConstants {
inline constexpr const char* ServicesUrl = "https://services.example.com/";
inline constexpr const char* AppleUrl = "https://store.example.com/farm-cards";
inline constexpr const char* AndroidUrl = "market://details?id=com.example.farmcards";
inline constexpr const char* AmazonUrl = "com.example.farmcards";  ///< the listing's id
inline constexpr const char* PackageId = "com.example.farmcards";
}  // namespace Common::ProjectConstants
