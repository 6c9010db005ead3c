/*
 * Reads and writes card values as JSON text, with a special form for faces: number cards go by
 * their pips, the others by name. Reading tries pips first, because the general conversion would
 * take the same digits as enum numbers.
 */
#include "common/player/records/Cards.h"

namespace Features::Playfield::Data::Cards {

namespace {
std::optional<CardFaceType> FaceOfPips(std::string_view text) {
  auto pips = EnumValue({}, text);
  // Comparing with the number's own text refuses other spellings, such as "02".
  if (!pips || *pips < 2 || *pips > 10 || text != std::to_string(*pips)) return std::nullopt;
  // ACE is 0, so "2" gives 1, which is TWO, and "10" gives 9, which is TEN.
  return CardFaceType(*pips - 1);
}

void ReadFace(const TypeInfo&, JsonReader& reader, void* value) {
  // A null leaves the face that the value already has.
  if (reader.IsNull()) return;
  std::string text = reader.Text();
  auto face = FaceOfPips(text);
  if (!face) face = FromText<CardFaceType>(text);
  if (!face) throw JsonError("Cannot read type CardFaceType");
  *static_cast<CardFaceType*>(value) = *face;
}
void WriteFace(const TypeInfo&, JsonWriter& writer, const void* value) {
  auto face = *static_cast<const CardFaceType*>(value);
  bool hasPips = face >= CardFaceType::TWO && face <= CardFaceType::TEN;
  writer.Text(hasPips ? std::to_string(int(face) + 1) : ToText(face));
}
}  // namespace

const TypeInfo& CardFaceText() {
  static const TypeInfo info = [] {
    // A copy is changed, so other fields of this enum keep the usual conversion.
    TypeInfo made = TypeOf<CardFaceType>::Info();
    made.Read = ReadFace;
    made.Write = WriteFace;
    return made;
  }();
  return info;
}

void CardValue::Describe(Fields<CardValue>& f) {
  f("CardColor", &CardValue::CardColor).As(FieldTypes::ByName<CardSuitColorType>());
  f("CardSuit", &CardValue::CardSuit).As(FieldTypes::ByName<CardSuitType>());
  f("CardFace", &CardValue::CardFace).As(CardFaceText());
}

}  // namespace Features::Playfield::Data::Cards
