/*
 * Ties the field names used by the collectibles services to the members of the records. Each
 * Describe calls the visitor f with a key and a member pointer, whose type tells the visitor what
 * kind of value belongs there. Nested records are covered by their own Describe, so a full
 * collectible leads on to its sets, their items and the reward bundles. A member without a line
 * here keeps the default from its declaration.
 */
#include "events/album/clients/CollectiblesRecords.h"

namespace Zeb::Collectibles {

void MultiplierDetails::Describe(Fields<MultiplierDetails>& f) {
  f("multiplierName", &MultiplierDetails::MultiplierName);
  f("multiplierValue", &MultiplierDetails::MultiplierValue);
  f("expireTs", &MultiplierDetails::ExpireTs);
}
void SkuUnit::Describe(Fields<SkuUnit>& f) {
  f("skuId", &SkuUnit::SkuId);
  f("data", &SkuUnit::Data);
  f("multiplier", &SkuUnit::Multiplier);
  // A list of records that MultiplierDetails::Describe covers. It stands beside the single number
  // in multiplier, and nothing here derives one from the other.
  f("multiplierDetails", &SkuUnit::MultiplierDetails);
}
void RewardBundle::Describe(Fields<RewardBundle>& f) {
  f("name", &RewardBundle::Name);
  f("skuUnits", &RewardBundle::SkuUnits);
}
void BriefCollectible::Describe(Fields<BriefCollectible>& f) {
  f("userId", &BriefCollectible::UserId);
  f("collectibleId", &BriefCollectible::CollectibleId);
  f("configId", &BriefCollectible::ConfigId);
  f("name", &BriefCollectible::Name);
  f("description", &BriefCollectible::Description);
  f("type", &BriefCollectible::Type);
  f("startTs", &BriefCollectible::StartTs);
  f("endTs", &BriefCollectible::EndTs);
  // After the class name, RewardBundle is the member and not the type of the same name.
  f("rewardBundle", &BriefCollectible::RewardBundle);
  // The amounts are all 32-bit integers, so two swapped member pointers would compile and show one
  // count as another.
  f("amountOfSets", &BriefCollectible::AmountOfSets);
  f("amountOfCollectibleItems", &BriefCollectible::AmountOfCollectibleItems);
  f("amountOfUniqueOwnedCollectibleItems", &BriefCollectible::AmountOfUniqueOwnedCollectibleItems);
  f("amountOfTotalOwnedCollectibleItems", &BriefCollectible::AmountOfTotalOwnedCollectibleItems);
  f("responseTs", &BriefCollectible::ResponseTs);
  f("amountOfUnviewedItems", &BriefCollectible::AmountOfUnviewedItems);
  // The values are JsonText here, while the full records below take customFields as plain strings.
  // The same key thus has two types, and code for one map doesn't fit the other.
  f("customFields", &BriefCollectible::CustomFields);
}
void BriefCollectiblesResponse::Describe(Fields<BriefCollectiblesResponse>& f) {
  f("collectibles", &BriefCollectiblesResponse::Collectibles);
}
void UserFullCollectibleItem::Describe(Fields<UserFullCollectibleItem>& f) {
  // Items and sets carry their own id under "id", while the collectible at the top of the tree
  // uses "collectibleId".
  f("id", &UserFullCollectibleItem::Id);
  f("configId", &UserFullCollectibleItem::ConfigId);
  f("name", &UserFullCollectibleItem::Name);
  f("description", &UserFullCollectibleItem::Description);
  f("type", &UserFullCollectibleItem::Type);
  f("rareness", &UserFullCollectibleItem::Rareness);
  f("tradable", &UserFullCollectibleItem::Tradable);
  f("amount", &UserFullCollectibleItem::Amount);
  f("viewedTs", &UserFullCollectibleItem::ViewedTs);
  f("customFields", &UserFullCollectibleItem::CustomFields);
}
void UserFullCollectibleSet::Describe(Fields<UserFullCollectibleSet>& f) {
  f("id", &UserFullCollectibleSet::Id);
  f("configId", &UserFullCollectibleSet::ConfigId);
  f("name", &UserFullCollectibleSet::Name);
  f("description", &UserFullCollectibleSet::Description);
  f("type", &UserFullCollectibleSet::Type);
  f("startTs", &UserFullCollectibleSet::StartTs);
  f("endTs", &UserFullCollectibleSet::EndTs);
  f("rewardBundle", &UserFullCollectibleSet::RewardBundle);
  // The elements are covered by UserFullCollectibleItem::Describe, so a new item field needs a
  // line there and none here.
  f("collectibleItems", &UserFullCollectibleSet::CollectibleItems);
  f("customFields", &UserFullCollectibleSet::CustomFields);
}
void UserFullCollectible::Describe(Fields<UserFullCollectible>& f) {
  f("userId", &UserFullCollectible::UserId);
  f("collectibleId", &UserFullCollectible::CollectibleId);
  f("configId", &UserFullCollectible::ConfigId);
  f("name", &UserFullCollectible::Name);
  f("description", &UserFullCollectible::Description);
  f("type", &UserFullCollectible::Type);
  f("startTs", &UserFullCollectible::StartTs);
  f("endTs", &UserFullCollectible::EndTs);
  f("rewardBundle", &UserFullCollectible::RewardBundle);
  // The full record has no ready counts as the brief one does. They have to come from walking the
  // sets and adding up each item's Amount: two items with amounts 1 and 3 make 4 owned, 2 of them
  // distinct.
  f("collectibleSets", &UserFullCollectible::CollectibleSets);
  f("responseTs", &UserFullCollectible::ResponseTs);
  f("customFields", &UserFullCollectible::CustomFields);
}
// Goes out rather than coming in, as part of the body that PostAsync sends, for example
// {"itemIds":["a","b"],"collectibleId":"c"}.
void PostViewCollectibleItems::Describe(Fields<PostViewCollectibleItems>& f) {
  f("itemIds", &PostViewCollectibleItems::ItemIds);
  f("collectibleId", &PostViewCollectibleItems::CollectibleId);
}
void PostViewsRequest::Describe(Fields<PostViewsRequest>& f) {
  // The one key here that isn't the member's name with a small first letter. Items can be renamed
  // freely, but a changed key changes what the server gets.
  f("postViewCollectibleItems", &PostViewsRequest::Items);
}
void RarenessRule::Describe(Fields<RarenessRule>& f) {
  f("rarenessFrom", &RarenessRule::RarenessFrom);
  f("rarenessTo", &RarenessRule::RarenessTo);
  f("missingPoolPossibility", &RarenessRule::MissingPoolPossibility);
  f("itemsAmount", &RarenessRule::ItemsAmount);
  f("probabilityNormalized", &RarenessRule::ProbabilityNormalized);
}
void ItemStatistics::Describe(Fields<ItemStatistics>& f) {
  f("itemType", &ItemStatistics::ItemType);
  // The keys of this object are data rather than fixed names: {"3":12} gives RarityToAmount["3"] =
  // 12.
  f("rarityToAmount", &ItemStatistics::RarityToAmount);
}
void PublicLootBoxResponse::Describe(Fields<PublicLootBoxResponse>& f) {
  f("lootBoxId", &PublicLootBoxResponse::LootBoxId);
  f("lootBoxType", &PublicLootBoxResponse::LootBoxType);
  f("description", &PublicLootBoxResponse::Description);
  // Loot boxes come both in PublicLootBoxesResponse and inside a pack, so a change to this
  // Describe affects both answers.
  f("rarenessRules", &PublicLootBoxResponse::RarenessRules);
}
void PublicLootBoxesResponse::Describe(Fields<PublicLootBoxesResponse>& f) {
  f("lootBoxes", &PublicLootBoxesResponse::LootBoxes);
}
void PublicPackResponse::Describe(Fields<PublicPackResponse>& f) {
  f("packId", &PublicPackResponse::PackId);
  f("packType", &PublicPackResponse::PackType);
  f("description", &PublicPackResponse::Description);
  f("lootBoxes", &PublicPackResponse::LootBoxes);
  f("statsByItemType", &PublicPackResponse::StatsByItemType);
}
void PublicPacksResponse::Describe(Fields<PublicPacksResponse>& f) { f("packs", &PublicPacksResponse::Packs); }
void PublicRuleConfig::Describe(Fields<PublicRuleConfig>& f) {
  f("conditionPreview", &PublicRuleConfig::ConditionPreview);
  // Optional as in RarenessRule, so a missing probability can be told from a probability of 0.
  f("probabilityNormalized", &PublicRuleConfig::ProbabilityNormalized);
  f("rewardBundle", &PublicRuleConfig::RewardBundle);
  f("probabilityContext", &PublicRuleConfig::ProbabilityContext);
}
void PublicRewardRuleResponse::Describe(Fields<PublicRewardRuleResponse>& f) {
  f("name", &PublicRewardRuleResponse::Name);
  f("type", &PublicRewardRuleResponse::Type);
  // The three times share one type, so the compiler won't notice a key tied to the wrong one.
  f("startTs", &PublicRewardRuleResponse::StartTs);
  f("endTs", &PublicRewardRuleResponse::EndTs);
  f("sentTs", &PublicRewardRuleResponse::SentTs);
  f("configurations", &PublicRewardRuleResponse::Configurations);
}
void PublicRewardRulesResponse::Describe(Fields<PublicRewardRulesResponse>& f) {
  f("rewardRules", &PublicRewardRulesResponse::RewardRules);
}

}  // namespace Zeb::Collectibles
