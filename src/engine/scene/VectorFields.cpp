/*
 * Reads, writes, copies and tests for zero the glm vectors of two, three and four floats, all as
 * plain arrays of floats. One builder makes the record for each size, and its lambdas capture
 * nothing: they learn the size from the record they are handed, so Floats must match the vector.
 */
#include "engine/scene/VectorFields.h"

#include <charconv>
#include <cstring>

static TypeInfo MakeVector(int floats) {
  TypeInfo info;
  info.Read = [](const TypeInfo& type, JsonReader& reader, void* value) {
    auto* numbers = static_cast<float*>(value);
    int count = 0;
    reader.Elements([&](JsonReader& element) {
      // Comes before the store, so too long a list throws instead of writing past the vector.
      if (count == type.Floats) throw JsonError(std::to_string(type.Floats) + " numbers are wanted");
      numbers[count++] = float(element.Number());
    });
    // Too short a list throws as well: [1, 2] for a vec3 leaves count at 2.
    if (count != type.Floats) throw JsonError(std::to_string(type.Floats) + " numbers are wanted");
  };
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    std::string text;  // in one line, also where the rest is indented
    for (int i = 0; i < type.Floats; ++i) {
      char number[32];
      // Gives the shortest text that reads back as the same float.
      auto end = std::to_chars(number, std::end(number), static_cast<const float*>(value)[i]).ptr;
      text += (i ? ", " : "[") + std::string(number, end);
    }
    writer.Raw(text + "]");
  };
  info.Copy = [](const TypeInfo& type, Copier&, void* to, const void* from) {
    std::memcpy(to, from, type.Floats * sizeof(float));
  };
  info.IsZero = [](const TypeInfo& type, const void* value) {
    auto* numbers = static_cast<const float*>(value);
    return std::all_of(numbers, numbers + type.Floats, [](float number) { return number == 0; });
  };
  info.Floats = std::uint8_t(floats);
  return info;
}

const TypeInfo& TypeOf<glm::vec2>::Info() {
  static const TypeInfo info = MakeVector(2);
  return info;
}
const TypeInfo& TypeOf<glm::vec3>::Info() {
  static const TypeInfo info = MakeVector(3);
  return info;
}
const TypeInfo& TypeOf<glm::vec4>::Info() {
  static const TypeInfo info = MakeVector(4);
  return info;
}
