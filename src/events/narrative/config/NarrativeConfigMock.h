/*
 * Parses a narrative config from JSON held in the code, and derives variants of it that lack one
 * member. The text is parsed again on each call, so a caller may change the config it receives
 * without affecting the next one. CreateConfigWithout depends on this: it takes a full config and
 * then clears one member.
 */
#pragma once
#include "events/narrative/config/NarrativeConfig.h"

/// A sample for development; the running game never loads it.
namespace Features::Narrative::NarrativeConfigMock {

inline NarrativeConfigDto DefaultMockConfig() {
  // The raw string ends at the first closing parenthesis followed directly by a quote, so no text
  // value in the JSON may end with a parenthesis. Rewards are keyed by an id in quotes, and the
  // entry under skuData holds an amount, a decoId or a duration.
  return ParseJson<NarrativeConfigDto>(R"({
    "eventName": "MockEvent", "narrativeAmount": 12, "assetKey": "NARRATIVES_tUSIfoWIkhyy", "eventType": "PUZZLE",
    "headlineEn": "Headline Mock", "headlineDe": "Headline Mock De",
    "descriptionEn": "Description Mock", "descriptionDe": "Description Mock De",
    "pieceRewards": [
      {"pieceId": 1, "rewards": {"0": {"skuData": {"amount": 999}}, "4200289": {"skuData": {"decoId": 390}},
                                 "4200267": {"skuData": {"amount": 1}}}},
      {"pieceId": 2, "rewards": {"0": {"skuData": {"amount": 9999}}}},
      {"pieceId": 3, "rewards": {"0": {"skuData": {"amount": 1000}}, "132": {"skuData": {"amount": 1}},
                                 "139": {"skuData": {"amount": 1}}, "130": {"skuData": {"amount": 1}},
                                 "4200267": {"skuData": {"amount": 10}}, "246": {"skuData": {"amount": 1}},
                                 "247": {"skuData": {"amount": 1}}}},
      {"pieceId": 4, "rewards": {"0": {"skuData": {"amount": 100000000}}, "4200267": {"skuData": {"amount": 11}}}},
      {"pieceId": 5, "rewards": {"0": {"skuData": {"amount": 111111111}}, "4200267": {"skuData": {"amount": 19}}}},
      {"pieceId": 6, "rewards": {"0": {"skuData": {"amount": 111111110}}}},
      {"pieceId": 7, "rewards": {"0": {"skuData": {"amount": 111111100}}, "4200267": {"skuData": {"amount": 19999}},
                                 "251": {"skuData": {"duration": 3600000}}}}],
    "finalRewards": {"0": {"skuData": {"amount": 1313}}, "4200267": {"skuData": {"amount": 9}},
                     "140": {"skuData": {"amount": 1}}, "4200273": {"skuData": {"decoId": 230}}}})");
}

/// The sample with one member emptied: CreateConfigWithout(&NarrativeConfigDto::AssetKey).
template <class T>
NarrativeConfigDto CreateConfigWithout(T NarrativeConfigDto::* member) {
  auto config = DefaultMockConfig();
  // Resets the member to its type's empty value after parsing: a string becomes empty, a number
  // that held 12 becomes 0. The parser itself still sees the complete text.
  config.*member = {};
  return config;
}

}  // namespace Features::Narrative::NarrativeConfigMock
