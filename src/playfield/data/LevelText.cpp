/*
 * Supplies the descriptions by which the back and the position of a card are read from level
 * texts. Each copies the usual description of its type once, on first use, and replaces only its
 * Read function.
 */
#include "playfield/data/LevelText.h"

#include "playfield/data/Cards.h"

namespace Features::Playfield::Data {

using Cards::CardBackType;

namespace {
void ReadBack(const TypeInfo&, JsonReader& reader, void* value) {
  // Null leaves the value untouched, so what the member held before stays.
  if (reader.IsNull()) return;
  std::string text = reader.Text();
  auto back = text == "CHECKPOINT" ? CardBackType::WILD : FromText<CardBackType>(text);
  if (!back) throw JsonError("Cannot read type CardBackType");
  *static_cast<CardBackType*>(value) = *back;
}

void ReadPosition(const TypeInfo&, JsonReader& reader, void* value) {
  if (reader.IsNull()) return;
  glm::vec2 position(0);
  int count = 0;
  reader.Elements([&](JsonReader& element) {
    auto number = float(element.Number());
    // Further elements are still read as numbers, but not stored.
    if (count < 2) position[count++] = number;
  });
  *static_cast<glm::vec2*>(value) = position;
}
}  // namespace

const TypeInfo& CardBackText() {
  static const TypeInfo info = [] {
    TypeInfo made = FieldTypes::ByName<CardBackType>();
    made.Read = ReadBack;
    return made;
  }();
  return info;
}
const TypeInfo& PositionText() {
  static const TypeInfo info = [] {
    TypeInfo made = TypeOf<glm::vec2>::Info();
    made.Read = ReadPosition;
    return made;
  }();
  return info;
}

}  // namespace Features::Playfield::Data
