/*
 * Holds the data exchanged with the collectibles services as plain structs: the player's
 * collectibles in a brief and a full form, the notice of viewed items, the contents of packs and
 * loot boxes, and the reward rules. Structs own their parts by value, so a copy is deep, and a
 * type is declared above those that contain it. Plain numbers start at 0, and std::optional marks
 * those whose absence can be told from 0. Each struct's Describe ties its members to their keys.
 */
#pragma once
#include <map>

#include "base/Fields.h"

// What the collectibles services send. Times are milliseconds since 1970. A list or map that the server leaves out is
// empty.

namespace Zeb::Collectibles {

using CustomValues = std::map<std::string, JsonText, std::less<>>;
using CustomTexts = std::map<std::string, std::string, std::less<>>;

struct MultiplierDetails {
  std::string MultiplierName;
  double MultiplierValue = 0;
  std::int64_t ExpireTs = 0;
  static void Describe(Fields<MultiplierDetails>& f);
};
struct SkuUnit {
  // No id differs from id 0, so check for a value first. SkuResult among the pushed records has a
  // plain id instead.
  std::optional<std::int32_t> SkuId;
  CustomValues Data;
  std::optional<double> Multiplier;
  // The namespace is needed because the member takes over the name of its type inside this struct.
  std::vector<Zeb::Collectibles::MultiplierDetails> MultiplierDetails;
  static void Describe(Fields<SkuUnit>& f);
};
struct RewardBundle {
  std::string Name;
  std::vector<SkuUnit> SkuUnits;
  static void Describe(Fields<RewardBundle>& f);
};

// ---- the state of the player's collectibles: albums of sets of items

struct BriefCollectible {
  std::int64_t UserId = 0;
  std::string CollectibleId, ConfigId, Name, Description, Type;
  std::int64_t StartTs = 0, EndTs = 0;
  Zeb::Collectibles::RewardBundle RewardBundle;
  // The brief form has counts in place of the sets themselves, which UserFullCollectible holds.
  std::int32_t AmountOfSets = 0, AmountOfCollectibleItems = 0;
  std::int32_t AmountOfUniqueOwnedCollectibleItems = 0, AmountOfTotalOwnedCollectibleItems = 0;
  std::int64_t ResponseTs = 0;
  std::int32_t AmountOfUnviewedItems = 0;
  CustomValues CustomFields;
  static void Describe(Fields<BriefCollectible>& f);
};
struct BriefCollectiblesResponse {
  std::vector<BriefCollectible> Collectibles;
  static void Describe(Fields<BriefCollectiblesResponse>& f);
};

struct UserFullCollectibleItem {
  std::string Id, ConfigId, Name, Description, Type;
  std::int32_t Rareness = 0;
  bool Tradable = false;
  std::int32_t Amount = 0;               ///< that the player owns
  std::optional<std::int64_t> ViewedTs;  ///< when the player saw it
  CustomTexts CustomFields;
  static void Describe(Fields<UserFullCollectibleItem>& f);
};
struct UserFullCollectibleSet {
  std::string Id, ConfigId, Name, Description, Type;
  std::int64_t StartTs = 0, EndTs = 0;
  Zeb::Collectibles::RewardBundle RewardBundle;
  std::vector<UserFullCollectibleItem> CollectibleItems;
  CustomTexts CustomFields;
  static void Describe(Fields<UserFullCollectibleSet>& f);
};
struct UserFullCollectible {
  std::int64_t UserId = 0;
  std::string CollectibleId, ConfigId, Name, Description, Type;
  std::int64_t StartTs = 0, EndTs = 0;
  Zeb::Collectibles::RewardBundle RewardBundle;
  // The sets hold their items by value in turn. Pointers into this tree end with the record, or
  // when the vector they point into grows.
  std::vector<UserFullCollectibleSet> CollectibleSets;
  std::int64_t ResponseTs = 0;
  CustomTexts CustomFields;
  static void Describe(Fields<UserFullCollectible>& f);
};

struct PostViewCollectibleItems {
  // These ids belong to the one collectible named below. Items of another collectible need an
  // element of their own in PostViewsRequest.
  std::vector<std::string> ItemIds;
  std::string CollectibleId;
  static void Describe(Fields<PostViewCollectibleItems>& f);
};
struct PostViewsRequest {
  std::vector<PostViewCollectibleItems> Items;
  static void Describe(Fields<PostViewsRequest>& f);
};

// ---- what packs hold

struct RarenessRule {
  std::int32_t RarenessFrom = 0, RarenessTo = 0;
  bool MissingPoolPossibility = false;
  std::int32_t ItemsAmount = 0;
  std::optional<double> ProbabilityNormalized;
  static void Describe(Fields<RarenessRule>& f);
};
struct ItemStatistics {
  std::string ItemType;
  // Ordered as text, so "10" comes before "2", and a listing by number has to sort the keys
  // itself. With std::less<> a lookup can take a string_view without building a string.
  std::map<std::string, std::int64_t, std::less<>> RarityToAmount;
  static void Describe(Fields<ItemStatistics>& f);
};
struct PublicLootBoxResponse {
  std::string LootBoxId, LootBoxType, Description;
  std::vector<RarenessRule> RarenessRules;
  static void Describe(Fields<PublicLootBoxResponse>& f);
};
struct PublicLootBoxesResponse {
  std::vector<PublicLootBoxResponse> LootBoxes;
  static void Describe(Fields<PublicLootBoxesResponse>& f);
};
struct PublicPackResponse {
  std::string PackId, PackType, Description;
  std::vector<PublicLootBoxResponse> LootBoxes;
  std::vector<ItemStatistics> StatsByItemType;
  static void Describe(Fields<PublicPackResponse>& f);
};
struct PublicPacksResponse {
  std::vector<PublicPackResponse> Packs;
  static void Describe(Fields<PublicPacksResponse>& f);
};

// ---- what events are rewarded

struct PublicRuleConfig {
  std::string ConditionPreview;
  std::optional<double> ProbabilityNormalized;
  Zeb::Collectibles::RewardBundle RewardBundle;
  std::string ProbabilityContext;
  static void Describe(Fields<PublicRuleConfig>& f);
};
struct PublicRewardRuleResponse {
  std::string Name, Type;
  // A time that was not filled in stays 0 and reads as the start of 1970, not as absent.
  std::int64_t StartTs = 0, EndTs = 0, SentTs = 0;
  std::vector<PublicRuleConfig> Configurations;
  static void Describe(Fields<PublicRewardRuleResponse>& f);
};
struct PublicRewardRulesResponse {
  std::vector<PublicRewardRuleResponse> RewardRules;
  static void Describe(Fields<PublicRewardRulesResponse>& f);
};

}  // namespace Zeb::Collectibles
