/*
 * Reads, writes and copies objects by walking tables, so that a class needs no JSON code of its
 * own. ReadMembers, WriteMembers and CopyMembers go through a class's field rows and pass each
 * member's address to the functions in its TypeInfo. Records, lists, maps and nullables call on in
 * the same way for what they hold, so nesting is plain recursion. Values travel as void pointers:
 * the offset and the TypeInfo in a row must match the real member, as nothing here checks them.
 */
#include "base/Fields.h"

#include <cstring>

static bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
  return std::ranges::equal(a, b, {}, lower, lower);
}

// Starts at the expected row, wraps round to the rows before it, and ignores case only when no
// exact name fits. With expected at 2 of 5 rows it tries 2, 3, 4, 0, 1. Members that come in table
// order are thus found at the first comparison.
const FieldInfo* ClassInfo::Find(std::string_view name, size_t expected) const {
  for (size_t i = expected; i < Fields.size(); ++i) {
    if (Fields[i].Name == name) return &Fields[i];
  }
  for (size_t i = 0; i < expected && i < Fields.size(); ++i) {
    if (Fields[i].Name == name) return &Fields[i];
  }
  for (auto& field : Fields) {
    if (EqualIgnoringCase(field.Name, name)) return &field;
  }
  return nullptr;
}

static AdditionalFieldMap* AdditionalOf(void* object, const ClassInfo& info) {
  if (info.AdditionalFields < 0) return nullptr;
  return reinterpret_cast<AdditionalFieldMap*>(static_cast<char*>(object) + info.AdditionalFields);
}

void ReadMembers(JsonReader& reader, void* object, const ClassInfo& info) {
  size_t next = 0;  // members mostly come in the table's order
  reader.Members([&](JsonReader& value, std::string_view name) {
    // Rows that are only copied have no Read function, so the test for Never keeps ReadValue from
    // calling a null pointer. A member with such a name is treated as undeclared.
    if (auto* field = info.Find(name, next); field && field->When != Write::Never) {
      next = size_t(field - info.Fields.data()) + 1;
      field->Type->ReadValue(value, field->Of(object));
    } else if (auto* kept = AdditionalOf(object, info)) {
      std::string key(name);  // the name stands in the parser's buffer, which reading the value may change
      (*kept)[std::move(key)] = value.Raw();
    }
  });
}

void WriteMembers(JsonWriter& writer, const void* object, const ClassInfo& info) {
  for (auto& field : info.Fields) {
    auto* value = field.Of(object);
    // NotNull spares types that can't be null: a number 0 is still written, while NotZero leaves
    // it out. A type without IsZero, such as a record, is written in both cases.
    bool skip = field.When == Write::Never || (field.When == Write::NotZero && field.Type->IsZeroValue(value)) ||
                (field.When == Write::NotNull && field.Type->CanBeNull && field.Type->IsZeroValue(value));
    if (skip) continue;
    writer.KnownName(field.Name);
    field.Type->WriteValue(writer, value);
  }
  if (auto* kept = AdditionalOf(const_cast<void*>(object), info)) {
    for (auto& [name, json] : *kept) {
      writer.Name(name);
      writer.Raw(json);
    }
  }
}

void WriteObject(JsonWriter& writer, const void* object, const ClassInfo& info) {
  writer.BeginObject();
  WriteMembers(writer, object, info);
  writer.EndObject();
}

// Never bars a member from JSON, not from being copied, so this goes through all rows without
// looking at When.
void CopyMembers(Copier& copier, void* to, const void* from, const ClassInfo& info) {
  for (auto& field : info.Fields) field.Type->CopyValue(copier, field.Of(to), field.Of(from));
  // Both objects share one table, so the target has such a map whenever the source has.
  if (auto* kept = AdditionalOf(const_cast<void*>(from), info)) *AdditionalOf(to, info) = *kept;
}

namespace FieldTypes {
namespace {
template <class T>
const T& In(const void* value) {
  return *static_cast<const T*>(value);
}
template <class T>
T& In(void* value) {
  return *static_cast<T*>(value);
}

// Get and Put are template arguments because the lambdas become plain function pointers, which
// can't carry captures.
template <class T, auto Get, auto Put>
constexpr TypeInfo MakePlain() {
  TypeInfo info;
  info.Read = [](const TypeInfo&, JsonReader& reader, void* value) { In<T>(value) = T((reader.*Get)()); };
  info.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) { (writer.*Put)(In<T>(value)); };
  info.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) { In<T>(to) = In<T>(from); };
  info.IsZero = [](const TypeInfo&, const void* value) { return In<T>(value) == T(); };
  return info;
}

// Whole numbers of any size are moved as 64 bits.
std::int64_t Load(const TypeInfo& type, const void* value) {
  // Size and sign decide how the bytes are widened: 0xFF gives -1 when signed and 255 when not.
  // Eight bytes are taken as signed, so a large unsigned value comes out negative, which is why
  // ReadNumber and WriteNumber treat that type apart.
  switch (type.Size) {
    case 1: return type.IsSigned ? In<std::int8_t>(value) : In<std::uint8_t>(value);
    case 2: return type.IsSigned ? In<std::int16_t>(value) : In<std::uint16_t>(value);
    // Without the cast both branches would become unsigned 32-bit, and a signed -1 would load as
    // 4294967295.
    case 4: return type.IsSigned ? In<std::int32_t>(value) : std::int64_t(In<std::uint32_t>(value));
    default: return In<std::int64_t>(value);
  }
}
void Store(const TypeInfo& type, void* value, std::int64_t number) {
  // Stores first and reads back to see whether the number fits: 300 in an unsigned byte leaves 44,
  // which differs, so it throws. The member has been overwritten by then.
  std::memcpy(value, &number, type.Size);  // little-endian
  if (Load(type, value) != number) throw JsonError("the number is out of range");
}
bool IsZeroBytes(const TypeInfo& type, const void* value) { return Load(type, value) == 0; }
void CopyBytes(const TypeInfo& type, Copier&, void* to, const void* from) { std::memcpy(to, from, type.Size); }

bool IsUnsigned64(const TypeInfo& type) { return type.Size == 8 && !type.IsSigned; }
void ReadNumber(const TypeInfo& type, JsonReader& reader, void* value) {
  if (IsUnsigned64(type)) {
    In<std::uint64_t>(value) = reader.Unsigned();
  } else {
    Store(type, value, reader.Integer());
  }
}
void WriteNumber(const TypeInfo& type, JsonWriter& writer, const void* value) {
  IsUnsigned64(type) ? writer.Unsigned(In<std::uint64_t>(value)) : writer.Integer(Load(type, value));
}

void ReadEnum(const TypeInfo& type, JsonReader& reader, void* value) {
  if (reader.Kind() == JsonKind::Number) return ReadNumber(type, reader, value);
  std::string text = reader.Text();
  // Digits in quotes are accepted too, as EnumValue tries a number when no name matches.
  auto number = EnumValue(type.Names(), text);
  if (!number) throw JsonError("there is no value \"" + text + "\"");
  Store(type, value, *number);
}

// More has no type of its own: this is only for a TypeInfo made by Nullable, and MapOf only for
// one made by Map.
const NullableAccess& NullableOf(const TypeInfo& type) { return *static_cast<const NullableAccess*>(type.More); }
const MapAccess& MapOf(const TypeInfo& type) { return *static_cast<const MapAccess*>(type.More); }
}  // namespace

const TypeInfo kBool = MakePlain<bool, &JsonReader::Bool, &JsonWriter::Bool>();
const TypeInfo kString = [] {
  auto info = MakePlain<std::string, &JsonReader::Text, &JsonWriter::Text>();
  info.CanBeNull = true;
  return info;
}();
const TypeInfo kFloat = [] {
  auto info = MakePlain<float, &JsonReader::Number, static_cast<void (JsonWriter::*)(float)>(&JsonWriter::Number)>();
  info.Floats = 1;
  return info;
}();
const TypeInfo kDouble =
    MakePlain<double, &JsonReader::Number, static_cast<void (JsonWriter::*)(double)>(&JsonWriter::Number)>();
const TypeInfo kJsonText = [] {
  TypeInfo info;
  info.Read = [](const TypeInfo&, JsonReader& reader, void* value) { In<JsonText>(value).Text = reader.Raw(); };
  info.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) { writer.Raw(In<JsonText>(value).Text); };
  info.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) { In<JsonText>(to) = In<JsonText>(from); };
  info.IsZero = [](const TypeInfo&, const void* value) { return In<JsonText>(value) == JsonText(); };
  info.CanBeNull = true;
  return info;
}();

// A vector of bool packs its elements into bits, so they have no addresses that the shared list
// functions could pass on.
const TypeInfo kBoolList = [] {
  TypeInfo info;
  info.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
    if (reader.IsNull()) return In<std::vector<bool>>(value).clear();
    reader.Elements([&](JsonReader& each) { In<std::vector<bool>>(value).push_back(each.Bool()); });
  };
  info.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
    writer.BeginList();
    for (bool each : In<std::vector<bool>>(value)) writer.Bool(each);
    writer.EndList();
  };
  info.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
    In<std::vector<bool>>(to) = In<std::vector<bool>>(from);
  };
  info.IsZero = [](const TypeInfo&, const void* value) { return In<std::vector<bool>>(value).empty(); };
  info.CanBeNull = true;
  return info;
}();

// The size must be 1, 2, 4 or 8, as Load takes any other for eight bytes.
TypeInfo Number(size_t size, bool isSigned) {
  TypeInfo info;
  info.Read = ReadNumber;
  info.Write = WriteNumber;
  info.Copy = CopyBytes;
  info.IsZero = IsZeroBytes;
  info.Size = std::uint8_t(size);
  info.IsSigned = isSigned;
  return info;
}

TypeInfo Enum(size_t size, bool isSigned, const EnumTable& (*names)()) {
  TypeInfo info = Number(size, isSigned);
  info.Read = ReadEnum;
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    writer.NamesEnums ? WriteName(type, writer, value) : WriteNumber(type, writer, value);
  };
  info.Names = names;
  return info;
}

// A value without a declared name becomes its digits as a text, which ReadEnum can read back.
void WriteName(const TypeInfo& type, JsonWriter& writer, const void* value) {
  writer.Text(EnumText(type.Names(), Load(type, value)));
}

TypeInfo Record(const ClassInfo& (*classInfo)(), void (*reset)(void*)) {
  TypeInfo info;
  info.Read = [](const TypeInfo& type, JsonReader& reader, void* value) {
    reader.IsNull() ? type.Reset(value) : ReadMembers(reader, value, type.Class());
  };
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    WriteObject(writer, value, type.Class());
  };
  info.Copy = [](const TypeInfo& type, Copier& copier, void* to, const void* from) {
    CopyMembers(copier, to, from, type.Class());
  };
  // Kept as a function and called only on use. Building a class's table asks for the TypeInfo of
  // its members, so a class that holds a list of itself would otherwise need its own table before
  // it is finished.
  info.Class = classInfo;
  info.Reset = reset;
  return info;
}

TypeInfo Nullable(const TypeInfo& (*element)(), const NullableAccess* access) {
  TypeInfo info;
  info.Read = [](const TypeInfo& type, JsonReader& reader, void* value) {
    auto& access = NullableOf(type);
    if (reader.IsNull()) return access.Clear(value);
    void* there = access.Get(value);
    // An element that exists is read onto, so members missing in the text keep their values; Make
    // would start afresh.
    type.Element().ReadValue(reader, there ? there : access.Make(value));
  };
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    void* there = NullableOf(type).Get(value);
    there ? type.Element().WriteValue(writer, there) : writer.Null();
  };
  info.Copy = [](const TypeInfo& type, Copier& copier, void* to, const void* from) {
    auto& access = NullableOf(type);
    void* there = access.Get(from);
    // Make gives the target a new element, so a copied Ref doesn't share its object with the
    // source.
    there ? type.Element().CopyValue(copier, access.Make(to), there) : access.Clear(to);
  };
  info.IsZero = [](const TypeInfo& type, const void* value) { return !NullableOf(type).Get(value); };
  info.CanBeNull = true;
  info.Element = element;
  info.More = access;
  return info;
}

TypeInfo List(const TypeInfo& (*element)(), const ListAccess* access) {
  TypeInfo info;
  info.Read = [](const TypeInfo& type, JsonReader& reader, void* value) {
    if (reader.IsNull()) return type.List->Resize(value, 0);
    auto& element = type.Element();
    // Comparing addresses is enough, since TypeOf<float> hands out kFloat itself. This path saves
    // four calls through pointers for each number.
    if (&element == &kFloat) {  // drawings have ten thousands of them
      return reader.Elements([&](JsonReader& each) { In<std::vector<float>>(value).push_back(float(each.Number())); });
    }
    reader.Elements([&](JsonReader& each) {
      // Counted anew for each element, so new ones follow what the list already held: with 2
      // there, the first goes to index 2. The address is taken after the resize, which may move
      // the elements.
      size_t count = type.List->Count(value);
      type.List->Resize(value, count + 1);
      element.ReadValue(each, type.List->At(value, count));
    });
  };
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    auto& element = type.Element();
    writer.BeginList();
    for (size_t i = 0, n = type.List->Count(value); i < n; ++i) {
      element.WriteValue(writer, type.List->At(const_cast<void*>(value), i));
    }
    writer.EndList();
  };
  info.Copy = [](const TypeInfo& type, Copier& copier, void* to, const void* from) {
    auto& element = type.Element();
    size_t count = type.List->Count(from);
    // Emptied first so that no element keeps anything from before. The two lists must be different
    // ones, or this would empty the source.
    type.List->Resize(to, 0);
    type.List->Resize(to, count);
    for (size_t i = 0; i < count; ++i) {
      element.CopyValue(copier, type.List->At(to, i), type.List->At(const_cast<void*>(from), i));
    }
  };
  info.IsZero = [](const TypeInfo& type, const void* value) { return type.List->Count(value) == 0; };
  info.CanBeNull = true;
  info.Element = element;
  info.List = access;
  return info;
}

TypeInfo Map(const TypeInfo& (*element)(), const MapAccess* access) {
  TypeInfo info;
  info.Read = [](const TypeInfo& type, JsonReader& reader, void* value) {
    if (reader.IsNull()) return MapOf(type).Clear(value);
    auto& element = type.Element();
    reader.Members(
        [&](JsonReader& each, std::string_view key) { element.ReadValue(each, MapOf(type).At(value, key)); });
  };
  info.Write = [](const TypeInfo& type, JsonWriter& writer, const void* value) {
    auto& element = type.Element();
    writer.BeginObject();
    // The key may be a temporary text made from a number or an enumeration, so it must not be kept
    // after the call.
    MapOf(type).Each(value, [&](std::string_view key, const void* each) {
      writer.Name(key);
      element.WriteValue(writer, each);
    });
    writer.EndObject();
  };
  info.Copy = [](const TypeInfo& type, Copier& copier, void* to, const void* from) {
    auto& element = type.Element();
    MapOf(type).Clear(to);
    MapOf(type).Each(from, [&](std::string_view key, const void* each) {
      element.CopyValue(copier, MapOf(type).At(to, key), each);
    });
  };
  info.IsZero = [](const TypeInfo& type, const void* value) {
    bool isEmpty = true;
    // MapAccess offers no count, so even a full map is walked to its end.
    MapOf(type).Each(value, [&](std::string_view, const void*) { isEmpty = false; });
    return isEmpty;
  };
  info.CanBeNull = true;
  info.Element = element;
  info.More = access;
  return info;
}

std::int64_t ParseKey(std::string_view text) {
  // With an empty table no name can match, so only a number passes: "12" gives 12 and "12a"
  // throws.
  auto value = EnumValue({}, text);
  if (!value) throw JsonError("\"" + std::string(text) + "\" is no whole number");
  return *value;
}
}  // namespace FieldTypes
