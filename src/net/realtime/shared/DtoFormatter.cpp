#include "net/realtime/shared/DtoFormatter.h"

#include "net/realtime/shared/Logging.h"

namespace Corvane {

/// Whether both types are of one kind, such as optionals or maps: those share their functions.
template <class Example>
static bool IsOfKind(const TypeInfo& type) {
  return type.Read == TypeOf<Example>::Info().Read;
}

/// Copies a value without white space, and as a text wherever the type has one. Without a type it is only copied.
static void CopyAs(const TypeInfo* type, JsonReader& reader, JsonWriter& writer, int depth = 0) {
  constexpr int kDeepest = 64;
  if (depth > kDeepest) throw JsonError("the value is nested too deeply");
  while (type && IsOfKind<std::optional<int>>(*type)) type = &type->Element();
  auto kind = reader.Kind();
  bool wantsText = type && IsOfKind<std::string>(*type);
  auto* element = type && type->Element ? &type->Element() : nullptr;

  if (wantsText && kind == JsonKind::Bool) return writer.Text(Logging::Shown(reader.Bool()));
  if (kind != JsonKind::List && kind != JsonKind::Object) return writer.Raw(reader.Raw());
  if (wantsText) {
    JsonWriter nested;
    CopyAs(nullptr, reader, nested, depth);
    return writer.Text(nested.Take());
  }
  if (kind == JsonKind::List) {
    writer.BeginList();
    reader.Elements([&](JsonReader& each) { CopyAs(element, each, writer, depth + 1); });
    return writer.EndList();
  }
  writer.BeginObject();
  reader.Members([&](JsonReader& member, std::string_view name) {
    auto* field = type && type->Class ? type->Class().Find(name) : nullptr;
    writer.Name(name);
    CopyAs(field ? field->Type : element, member, writer, depth + 1);
  });
  writer.EndObject();
}

std::string NestedJsonDtoFormatter::Serialize(const DtoType& type, const void* value) const {
  try {
    JsonWriter writer;
    type.Info->WriteValue(writer, value);
    return writer.Take();
  } catch (const std::exception&) {
    throw DtoFormatterException("Failed to encode", std::current_exception());
  }
}

Ref<void> NestedJsonDtoFormatter::Deserialize(const DtoType& type, std::string_view text) const {
  try {
    JsonWriter fitted;
    ReadJson(text, [&](JsonReader& reader) { CopyAs(type.Info, reader, fitted); });
    auto value = type.Make();
    ReadJson(fitted.Take(), [&](JsonReader& reader) { type.Info->ReadValue(reader, value.get()); });
    return value;
  } catch (const std::exception&) {
    throw DtoFormatterException(Format("Failed to deserialize string '{}' to type {}", MaskedText(text), type.Name),
                                std::current_exception());
  }
}

std::string MaskedText(std::string_view text) { return Format("<{} bytes>", text.size()); }

}  // namespace Corvane
