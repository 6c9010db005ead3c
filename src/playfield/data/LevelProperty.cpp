/*
 * Defines how a level is stored, read and copied. Describe registers the members of one deal, and
 * both the JSON code and CopyFrom work from that list. A whole level needs its own reader and
 * writer, because the keys of the original deal share one object with the list of alternatives.
 * TypeOf hands these functions to the general machinery, so parsing, writing or deep copying a
 * level ends up here.
 */
#include "playfield/data/LevelProperty.h"

#include "playfield/data/LevelText.h"
#include "playfield/data/PlayfieldConstants.h"

namespace Features::Playfield::Data {

// What is neither stored nor remembered here stays out of copies too.
void LevelPropertyBase::Describe(Fields<LevelPropertyBase>& f) {
  using T = LevelPropertyBase;
  f("Name", &T::Name);
  f("UUID", &T::UUID);
  f("LevelIndex", &T::LevelIndex);
  f("Playfield", &T::Playfield);
  f("Stack", &T::Stack);
  f("CodeBreakers", &T::CodeBreakers);
  f("DealDuration", &T::DealDuration);
  f("DealStackDuration", &T::DealStackDuration);
  // Stored under another name than the member. The pool that the generator uses up is a separate
  // member, registered below without a key.
  f("Distribution", &T::DefaultAvailableCardsForGeneration);
  AddByName(f, "UnfoldType", &T::UnfoldType);
  f("UnfoldCenter", &T::UnfoldCenter).As(PositionText());
  f("UnfoldDuration", &T::UnfoldDuration);
  f("Groups", &T::Groups);
  f("Streaks", &T::Streaks);
  f("BoneRewards", &T::BoneRewards);
  f("BoundStack", &T::SimulateBoundStack);
  f("BoundPlayfield", &T::SimulateBoundPlayfield);
  f("SimulateAlternativePlayfieldOffset", &T::SimulateAlternativePlayfieldOffset);
  f("StarProbs", &T::StarProbs);
  f("StarLimits", &T::StarLimits);
  f("StarLimitsManual", &T::StarLimitsManual);
  f("UsesAlternativeLevel", &T::UsesAlternativeLevel);
  AddByName(f, "GladeDifficulty", &T::GladeDifficulty);
  f("RestoredBoneRewards", &T::RestoredBoneRewards);
  f("FrogProperty", &T::FrogProperty);
  f("SurpriseCards", &T::SurpriseCards);
  f("Challenge", &T::Challenge);
  // From here on members have no key: they travel with copies but do not appear in JSON.
  f.Memory(&T::CurrentAvailableCardsForGeneration);
  f.Memory(&T::GlobalOffset);
  f.Memory(&T::LastFaceType);
  f.Memory(&T::LastFaceCounter);
  f.Memory(&T::LevelExportIndex);
  f.Memory(&T::HasCornerWildCard);
  f.Memory(&T::HasPlus5);
  f.Memory(&T::HasUndo);
  f.Memory(&T::HasLootCard);
  f.Memory(&T::CarrotCardsAmount);
  f.Memory(&T::StreakCarrotsAmount);
  f.Memory(&T::WinStreakProgress);
  f.Memory(&T::HasWinStreak);
}

int LevelPropertyBase::MaxVisibleCardsCount() const {
  return Constants::PlayfieldConstants::MaxVisibleCardsCountDefault - CarrotCardsAmount;
}

void LevelPropertyBase::CopyFrom(const LevelPropertyBase& from) {
  Copier copier;
  // Walks the registered members only, so a new member of the deal is not copied until Describe
  // names it.
  CopyMembers(copier, this, &from, ClassOf<LevelPropertyBase>());
}
void LevelProperty::CopyFrom(const LevelProperty& from) {
  // Goes through CopyFrom so that the unregistered members of this deal survive; the alternatives
  // are replaced as a whole instead.
  Original.CopyFrom(from.Original);
  Alternatives = DeepCopy(from.Alternatives);
}

namespace {
constexpr std::string_view kAlternatives = "Alternatives";

void ReadLevel(const TypeInfo& type, JsonReader& reader, void* value) {
  auto& level = *static_cast<LevelProperty*>(value);
  // Clearing first means that keys absent from the JSON get their defaults instead of old values,
  // and that null yields an empty level.
  level = {};
  if (reader.IsNull()) return;
  if (reader.Kind() == JsonKind::Text) {
    // The text holds JSON of its own, so a second reader is opened on it and the same function
    // fills the same level.
    return ReadJson(reader.Text(), [&](JsonReader& inner) { ReadLevel(type, inner, value); });
  }
  reader.Members([&](JsonReader& member, std::string_view key) {
    // Must be handled before the lookup, since this key is no member of a deal and would be
    // refused as unknown.
    if (key == kAlternatives)
      return TypeOf<decltype(level.Alternatives)>::Info().ReadValue(member, &level.Alternatives);
    auto* field = ClassOf<LevelPropertyBase>().Find(key);
    // The name is compared again after the lookup, so only an exact match passes. Fields that are
    // never written are refused as input too.
    if (!field || field->Name != key || field->When == Write::Never)
      throw JsonError("Missed property processing " + std::string(key));
    field->Type->ReadValue(member, field->Of(&level.Original));
  });
}

void WriteLevel(const TypeInfo&, JsonWriter& writer, const void* value) {
  auto& level = *static_cast<const LevelProperty*>(value);
  std::string text = ToJson(level.Original);
  // Removes the closing brace of the deal's object so that one more member can follow, and the
  // next line closes it again. This relies on the brace being the very last character and on at
  // least one member before the comma.
  text.pop_back();
  text += ", \"Alternatives\":" + ToJson(level.Alternatives) + " }";
  writer.Text(text);
}
}  // namespace

}  // namespace Features::Playfield::Data

using Features::Playfield::Data::LevelProperty;

const TypeInfo& TypeOf<LevelProperty>::Info() {
  // Built once, on the first call, and shared afterwards, so the returned reference stays valid.
  static const TypeInfo info = [] {
    TypeInfo made;
    made.Read = Features::Playfield::Data::ReadLevel;
    made.Write = Features::Playfield::Data::WriteLevel;
    // Uses CopyFrom and not plain assignment, so that copied levels get their own alternatives and
    // follow the same rules as a direct call.
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      static_cast<LevelProperty*>(to)->CopyFrom(*static_cast<const LevelProperty*>(from));
    };
    return made;
  }();
  return info;
}
