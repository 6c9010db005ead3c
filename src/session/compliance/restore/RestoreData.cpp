/*
 * Reads the support's additional data into typed parts and writes a weighed restore back out as
 * event fields. The Describe functions tie JSON keys to fields, and Build uses them for each part
 * that is an object, while it checks the loose numbers and the batch id by hand. The popup's
 * visibility depends on both the data read here and the rewards weighed later, so it is asked of
 * RestoreData, and WithRestoreFields reports it too.
 */
#include "session/compliance/restore/RestoreData.h"

#include <algorithm>

#include "base/Utf8.h"

namespace Features::Compliance {

// The strings are the keys that the support's JSON uses; a key that is absent leaves the field at
// its initial value.
void RestoreBonusMessageText::Describe(Fields<RestoreBonusMessageText>& f) {
  f("customMessageBody", &RestoreBonusMessageText::MessageBody);
  f("hideInfoMessage", &RestoreBonusMessageText::HideInfoMessage);
}

void RestoreBonusCredits::Describe(Fields<RestoreBonusCredits>& f) {
  f("addCredits", &RestoreBonusCredits::AddCredits);
  f("setCredits", &RestoreBonusCredits::SetCredits);
}

void RestoreBonusTurboHarvest::Describe(Fields<RestoreBonusTurboHarvest>& f) {
  f("add", &RestoreBonusTurboHarvest::AddTurboHarvest);
}

void RestoreBonusVip::Describe(Fields<RestoreBonusVip>& f) {
  // The key differs from the field here, so renaming the field must not touch the string.
  f("setExtra", &RestoreBonusVip::SetPoints);
  f("addExtra", &RestoreBonusVip::AddPoints);
}

void RestoreBonusInGames::Describe(Fields<RestoreBonusInGames>& f) {
  f("addUndos", &RestoreBonusInGames::AddUndos);
  f("addFreeLevels", &RestoreBonusInGames::AddFreeLevels);
  f("addPlus5", &RestoreBonusInGames::AddPlus5);
  f("addWilds", &RestoreBonusInGames::AddWilds);
}

void RestoreBonusBoosters::Describe(Fields<RestoreBonusBoosters>& f) {
  f("cardsAtStart", &RestoreBonusBoosters::CardsAtStart);
  f("clearPlayables", &RestoreBonusBoosters::ClearPlayables);
  f("wildDrop", &RestoreBonusBoosters::WildDrop);
  f("codeBreaker", &RestoreBonusBoosters::CodeBreaker);
  f("suicide", &RestoreBonusBoosters::Suicide);
  f("valueChanger", &RestoreBonusBoosters::ValueChanger);
}

void RestoreBonusCropMaster::Describe(Fields<RestoreBonusCropMaster>& f) {
  f("addExtraPicks", &RestoreBonusCropMaster::AddExtraPicks);
}

void RestoreBonusDiceQuest::Describe(Fields<RestoreBonusDiceQuest>& f) {
  f("addExtraDice", &RestoreBonusDiceQuest::AddExtraDice);
}

void RestoreBonusMyFarm::Describe(Fields<RestoreBonusMyFarm>& f) {
  f("addGems", &RestoreBonusMyFarm::AddGems);
  f("setGems", &RestoreBonusMyFarm::SetGems);
  f("decoItemId", &RestoreBonusMyFarm::DecoItemId);
  f("decoCouponId", &RestoreBonusMyFarm::DecoCouponId);
  f("addDecoCurrency", &RestoreBonusMyFarm::AddDecoCurrency);
  f("setDecoCurrency", &RestoreBonusMyFarm::SetDecoCurrency);
}

void RestoreBonusFarmerPassData::Describe(Fields<RestoreBonusFarmerPassData>& f) {
  f("addMissionPoints", &RestoreBonusFarmerPassData::AdditionalMissionPoints);
  // Fills the total that FileFarmerPass prefers over a milestone; -1 stays when the key is absent.
  f("setMissionPoints", &RestoreBonusFarmerPassData::MissionPointsTotal);
  f("setMilestone", &RestoreBonusFarmerPassData::CurrentMilestone);
  f("addGoldenTicket", &RestoreBonusFarmerPassData::AddGoldenTicket);
}

RestoreBonusAdditionalData RestoreBonusAdditionalData::Build(
    const std::map<std::string, JsonText, std::less<>>& additionalData) {
  // Gives an empty view for a missing key. The views point into additionalData, so they must not
  // be kept beyond this call.
  auto textOf = [&](std::string_view key) -> std::string_view {
    auto found = additionalData.find(key);
    return found == additionalData.end() ? std::string_view() : found->second.Text;
  };
  auto readPart = [&]<class T>(std::string_view key, T& part) {
    // Only an object is parsed. A missing part, null or a bare number such as 5 leaves the
    // defaults, and an optional part stays empty. A wrong value inside an object still throws.
    if (textOf(key).starts_with('{')) part = ParseJson<T>(textOf(key));
  };
  auto integerOf = [&](const std::string& key) -> std::int64_t {
    auto text = textOf(key);
    // Looks at the characters before parsing, so null, a quoted "3", 1.5 and 1e3 all fail with an
    // error that names the key.
    if (text.find_first_not_of("-0123456789 \t\r\n") != text.npos) throw JsonError(key + ": a whole number is wanted");
    // A missing key becomes -1, the mark for "not given".
    return text.empty() ? -1 : ParseJson<std::int64_t>(text);
  };

  RestoreBonusAdditionalData data;
  readPart("credits", data.Credits);
  readPart("messageText", data.MessageText);
  readPart("turboHarvest", data.TurboHarvest);
  data.HelpingHandLevels = integerOf("helpingHandLevels");
  // Clamped rather than cast directly: 4294967295 would otherwise wrap to -1 and pass for a level
  // that wasn't given. It becomes 2147483647 instead.
  data.SetToProgressionLevel =
      std::int32_t(std::clamp<std::int64_t>(integerOf("setToProgressionLevel"), INT32_MIN, INT32_MAX));
  readPart("vip", data.Vip);
  readPart("inGames", data.InGames);
  readPart("boosters", data.Boosters);
  readPart("cropMaster", data.CropMaster);
  readPart("diceQuest", data.DiceQuest);
  readPart("myFarm", data.MyFarm);
  readPart("farmerPass", data.FarmerPassData);
  // A missing or null batch id leaves the text empty; a number such as 4 is refused.
  if (auto batch = textOf("batchId"); batch.starts_with('"')) {
    data.BatchId = ParseJson<std::string>(batch);
  } else if (!batch.empty() && !batch.starts_with("null")) {
    throw JsonError("batchId: a text is wanted");
  }
  return data;
}

bool RestoreData::IsPopupHidden() const {
  // A message that isn't blank shows the popup whatever the flag says. Without one, either the
  // flag or an empty list hides it.
  return IsBlank(CustomMessage()) && (Data.MessageText.HideInfoMessage || RewardsToShow.empty());
}

bool RestoreData::IsAvailableToShow(Common::RewardSkuId kind) const {
  // Looks at the kind alone, so a booster that is taken away, listed with a negative amount,
  // counts as well.
  return std::ranges::any_of(RewardsToShow, [=](auto& reward) { return reward->Kind == kind; });
}

EventStream::Event WithRestoreFields(EventStream::Event event, const RestoreData& restore) {
  auto& data = restore.Data;
  // Each says whether it has added the field.
  auto addIf = [&](bool isDue, const char* name, std::int64_t value) {
    // The comma adds the field and then yields true; when isDue is false, With isn't called.
    return isDue && (event.With(name, value), true);
  };
  auto addGiven = [&](const char* name, std::int64_t value) { return addIf(value != -1, name, value); };
  // Losses leave no field: an add of -2 undos isn't reported.
  auto addGain = [&](const char* name, std::int64_t value) { return addIf(value > 0, name, value); };

  event.With("hide_info_message", restore.IsPopupHidden() ? "true" : "false");
  // A set value replaces the added one in the event: set 7 with add 3 reports only set_credits.
  // Unlike ChangeOf, this doesn't look at the balance.
  if (!addGiven("set_credits", data.Credits.SetCredits)) addGain("add_credits", data.Credits.AddCredits);
  // Reported whenever the part was given, even with 0 or negative hours.
  if (data.TurboHarvest) event.With("add_turbo_harvest", data.TurboHarvest->AddTurboHarvest);
  addGiven("set_to_level", data.SetToProgressionLevel);
  addGiven("helping_hand_levels", data.HelpingHandLevels);
  // Unlike credits, both VIP fields can appear together.
  addGain("add_vip_points", data.Vip.AddPoints);
  addGiven("set_vip_points", data.Vip.SetPoints);
  addGain("add_free_rounds", data.InGames.AddFreeLevels);
  addGain("add_free_wilds", data.InGames.AddWilds);
  addGain("add_free_plus5", data.InGames.AddPlus5);
  addGain("add_free_undos", data.InGames.AddUndos);
  addGain("add_remove_cards_at_start", data.Boosters.CardsAtStart);
  addGain("add_clear_playables", data.Boosters.ClearPlayables);
  addGain("add_wild_drop", data.Boosters.WildDrop);
  addGain("add_remove_code_breaker", data.Boosters.CodeBreaker);
  addGain("add_remove_suicide", data.Boosters.Suicide);
  addGain("add_remove_value_changer", data.Boosters.ValueChanger);
  auto& pass = data.FarmerPassData;
  // Reports only the first that was asked for, in the order FileFarmerPass uses: added points,
  // which may be negative, then the total, then the milestone. A total or milestone of 0 counts as
  // given.
  if (!addIf(pass.AdditionalMissionPoints != 0, "add_mission_points", pass.AdditionalMissionPoints) &&
      !addIf(pass.MissionPointsTotal >= 0, "set_mission_points", pass.MissionPointsTotal)) {
    addIf(pass.CurrentMilestone >= 0, "set_milestone", pass.CurrentMilestone);
  }
  event.With("restore_type", 1).With("zeb_bonus_id", restore.BonusId);
  if (!IsBlank(data.BatchId)) event.With("zeb_batch_id", data.BatchId);
  return event;
}

}  // namespace Features::Compliance
