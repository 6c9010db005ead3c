#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/EnumNames.h"
#include "base/Json.h"
#include "base/Object.h"
#include "base/TypeName.h"

// One table describes a class. Reading, writing, defaults, copies, templates and animated fields all use it:
//
//   void CropRecord::Describe(Fields<CropRecord>& f) {
//     f("crop_index", &CropRecord::CropIndex);
//     f("stars", &CropRecord::Stars, Write::NotNull);
//   }
//
// Declare Describe in the header and define it in the .cpp.

struct TypeInfo;

/// When a member is written. An empty text, list or map counts as null: where an empty one must not come back as the
/// constructor's, write it always.
enum class Write : std::uint8_t { Always, NotNull, NotZero, Never };

/// How something that needs one is made from a member and its name; the base layer only carries these.
struct FieldHints {
  const char* In = nullptr;    ///< stands below the node of that field
  const char* On = nullptr;    ///< stands on the same node as that field
  const char* Look = nullptr;  ///< a picture or kind for what has no template yet
  bool Hidden = false;         ///< its view shows it itself
};

struct FieldInfo {
  std::string_view Name;
  std::ptrdiff_t Offset;
  const TypeInfo* Type;
  Write When = Write::Always;
  FieldHints Hints;
  void* Of(void* object) const { return static_cast<char*>(object) + Offset; }
  const void* Of(const void* object) const { return static_cast<const char*>(object) + Offset; }
};

/// An operation that can be called by its name, as animations do.
struct OperationInfo {
  std::string_view Name;
  std::string_view State;  ///< the animation state that calls it
  float At;                ///< when, as a share of that state's length
  void (*Call)(void* object);
};

struct ClassInfo {
  std::string_view Name;
  std::vector<FieldInfo> Fields;
  std::vector<OperationInfo> Operations;
  std::ptrdiff_t AdditionalFields = -1;  ///< where undeclared members are kept; -1: they are ignored

  /// Looks for the exact name first, then ignores case.
  const FieldInfo* Find(std::string_view name, size_t expected = 0) const;
};

struct Copier {
  /// The code that starts the copying leaves here what some types need to be copied.
  void* Context = nullptr;
};

/// How a member's type is read, written, copied and tested. One for each type, shared by all classes; the work is done
/// by functions shared by all types of a kind.
struct TypeInfo {
  void (*Read)(const TypeInfo&, JsonReader&, void* value) = nullptr;
  void (*Write)(const TypeInfo&, JsonWriter&, const void* value) = nullptr;
  void (*Copy)(const TypeInfo&, Copier&, void* to, const void* from) = nullptr;
  bool (*IsZero)(const TypeInfo&, const void* value) = nullptr;  ///< none: it never counts as zero
  bool CanBeNull = false;
  std::uint8_t Size = 0;                    ///< numbers and enumerations
  bool IsSigned = false;                    ///< the same
  std::uint8_t Floats = 0;                  ///< how many animations may write; 0: none
  const EnumTable& (*Names)() = nullptr;    ///< enumerations, and maps with such keys
  const ClassInfo& (*Class)() = nullptr;    ///< records and references
  const TypeInfo& (*Element)() = nullptr;   ///< lists, maps, optionals and references
  const struct ListAccess* List = nullptr;  ///< lists
  void (*Reset)(void* record) = nullptr;    ///< records
  const void* More = nullptr;               ///< what a layer above needs to know

  void ReadValue(JsonReader& reader, void* value) const { Read(*this, reader, value); }
  void WriteValue(JsonWriter& writer, const void* value) const { Write(*this, writer, value); }
  void CopyValue(Copier& copier, void* to, const void* from) const { Copy(*this, copier, to, from); }
  bool IsZeroValue(const void* value) const { return IsZero && IsZero(*this, value); }
};

struct ListAccess {
  size_t (*Count)(const void* list);
  void* (*At)(void* list, size_t index);
  void (*Resize)(void* list, size_t count);
};

/// The TypeInfo of T. A layer that brings a type of its own specialises it.
template <class T>
struct TypeOf;

/// Undeclared members of a record that has a field `AdditionalFields` of this type are kept there, their values as they
/// stood, and written back.
using AdditionalFieldMap = std::map<std::string, std::string, std::less<>>;

namespace FieldTypes {
/// Only copied, as C++ does it.
template <class T>
const TypeInfo& Assigned() {
  static constexpr TypeInfo info{.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
  }};
  return info;
}
}  // namespace FieldTypes

template <class T>
class Fields {
 public:
  explicit Fields(ClassInfo& info) : _info(info) {}

  class Row {
   public:
    explicit Row(FieldInfo& field) : _field(field) {}
    Row& In(const char* field) { return _field.Hints.In = field, *this; }
    Row& On(const char* field) { return _field.Hints.On = field, *this; }
    Row& Look(const char* look) { return _field.Hints.Look = look, *this; }
    Row& Hidden() { return _field.Hints.Hidden = true, *this; }
    /// Read, written and copied in a way of its own.
    Row& As(const TypeInfo& type) { return _field.Type = &type, *this; }

   private:
    FieldInfo& _field;
  };

  template <class M, class B>
  Row operator()(std::string_view name, M B::* member, Write when = Write::Always) {
    M T::* mine = member;  // a member of a base, seen from T
    return Row(_info.Fields.emplace_back(name, std::bit_cast<std::ptrdiff_t>(mine), &TypeOf<M>::Info(), when));
  }

  /// Copied with the others, but neither read nor written.
  template <class M, class B>
  void Memory(M B::* member) {
    M T::* mine = member;
    _info.Fields.emplace_back("", std::bit_cast<std::ptrdiff_t>(mine), &FieldTypes::Assigned<M>(), Write::Never);
  }

  /// Takes over the rows of a base class.
  template <class B>
  void Base() {
    size_t fields = _info.Fields.size();
    Fields<B> base(_info);
    B::Describe(base);
    // Where B lies in T; any address but null will do.
    constexpr std::uintptr_t kAddress = 0x10000;
    auto* whole = reinterpret_cast<T*>(kAddress);
    std::ptrdiff_t shift = reinterpret_cast<char*>(static_cast<B*>(whole)) - reinterpret_cast<char*>(whole);
    for (; fields < _info.Fields.size(); ++fields) _info.Fields[fields].Offset += shift;
  }

  /// An animation calls this operation: in that state, when that share of it has passed.
  template <auto Operation>
  void Raises(std::string_view name, std::string_view state, float at = 1) {
    _info.Operations.push_back({name, state, at, [](void* object) { (static_cast<T*>(object)->*Operation)(); }});
  }

 private:
  ClassInfo& _info;
};

template <class T>
concept Described = requires(Fields<T>& f) { T::Describe(f); };

template <Described T>
const ClassInfo& ClassOf() {
  static const ClassInfo info = [] {
    ClassInfo made;
    made.Name = TypeName<T>;
    Fields<T> fields(made);
    T::Describe(fields);
    if constexpr (requires { static_cast<AdditionalFieldMap T::*>(&T::AdditionalFields); }) {
      made.AdditionalFields = std::bit_cast<std::ptrdiff_t>(static_cast<AdditionalFieldMap T::*>(&T::AdditionalFields));
    }
    return made;
  }();
  return info;
}

/// Reads an object's members onto what is there; members missing in the text keep their values.
void ReadMembers(JsonReader& reader, void* object, const ClassInfo& info);
void WriteMembers(JsonWriter& writer, const void* object, const ClassInfo& info);  ///< without the braces
void WriteObject(JsonWriter& writer, const void* object, const ClassInfo& info);
void CopyMembers(Copier& copier, void* to, const void* from, const ClassInfo& info);

/// Reads a text onto an existing record: nested records in place, list elements appended, map entries set by key, an
/// explicit null replaces. After a JsonError the record is half filled: throw it away.
template <Described T>
void Populate(std::string_view json, T& record) {
  ReadJson(json, [&](JsonReader& reader) { ReadMembers(reader, &record, ClassOf<T>()); });
}
template <class T>
T ParseJson(std::string_view json) {
  T value{};
  ReadJson(json, [&](JsonReader& reader) { TypeOf<T>::Info().ReadValue(reader, &value); });
  return value;
}
template <class T>
std::string ToJson(const T& value, bool indented = false) {
  JsonWriter writer(indented);
  TypeOf<T>::Info().WriteValue(writer, &value);
  return writer.Take();
}
template <class T>
T DeepCopy(const T& value) {
  T copy{};
  Copier copier;
  TypeOf<T>::Info().CopyValue(copier, &copy, &value);
  return copy;
}

// ---- the types that need no layer above

/// Any JSON value, kept as it was received.
struct JsonText {
  std::string Text = "null";
  bool operator==(const JsonText&) const = default;
};

namespace FieldTypes {
extern const TypeInfo kBool, kFloat, kDouble, kString, kJsonText, kBoolList;
TypeInfo Number(size_t size, bool isSigned);
TypeInfo Enum(size_t size, bool isSigned, const EnumTable& (*names)());
void WriteName(const TypeInfo& type, JsonWriter& writer, const void* value);
/// `reset` makes the record what its constructor does, for an explicit null.
TypeInfo Record(const ClassInfo& (*info)(), void (*reset)(void* record));

/// For f("state", &T::State).As(...): an enumeration that is written by its name instead of its number.
template <class E>
const TypeInfo& ByName();

// What the functions shared by all optionals, references, lists and maps need of each.
struct NullableAccess {
  void* (*Get)(const void* nullable);  ///< none when it is null
  void* (*Make)(void* nullable);
  void (*Clear)(void* nullable);
};
TypeInfo Nullable(const TypeInfo& (*element)(), const NullableAccess* access);
TypeInfo List(const TypeInfo& (*element)(), const ListAccess* access);
struct MapAccess {
  void* (*At)(void* map, std::string_view key);  ///< made when it is missing; none: no such key can be
  void (*Each)(const void* map, Visitor<std::string_view, const void*> each);
  void (*Clear)(void* map);
};
TypeInfo Map(const TypeInfo& (*element)(), const MapAccess* access);

template <class K>
K KeyFrom(std::string_view text);
template <class K>
std::string KeyText(const K& key) {
  if constexpr (std::is_enum_v<K>)
    return ToText(key);
  else if constexpr (std::is_integral_v<K>)
    return std::to_string(key);
  else
    return key;
}
std::int64_t ParseKey(std::string_view text);
}  // namespace FieldTypes

template <>
struct TypeOf<bool> {
  static const TypeInfo& Info() { return FieldTypes::kBool; }
};
template <>
struct TypeOf<float> {
  static const TypeInfo& Info() { return FieldTypes::kFloat; }
};
template <>
struct TypeOf<double> {
  static const TypeInfo& Info() { return FieldTypes::kDouble; }
};
template <>
struct TypeOf<std::string> {
  static const TypeInfo& Info() { return FieldTypes::kString; }
};
template <>
struct TypeOf<JsonText> {
  static const TypeInfo& Info() { return FieldTypes::kJsonText; }
};

template <std::integral T>
struct TypeOf<T> {
  static const TypeInfo& Info() {
    static const TypeInfo info = FieldTypes::Number(sizeof(T), std::is_signed_v<T>);
    return info;
  }
};
template <class T>
  requires std::is_enum_v<T>
struct TypeOf<T> {
  static const TypeInfo& Info() {
    static const TypeInfo info = FieldTypes::Enum(sizeof(T), std::is_signed_v<std::underlying_type_t<T>>, &NamesOf<T>);
    return info;
  }
};
template <class E>
const TypeInfo& FieldTypes::ByName() {
  static const TypeInfo info = [] {
    TypeInfo made = TypeOf<E>::Info();
    made.Write = WriteName;
    return made;
  }();
  return info;
}
template <Described T>
struct TypeOf<T> {
  static const TypeInfo& Info() {
    static const TypeInfo info = FieldTypes::Record(&ClassOf<T>, [](void* record) {
      if constexpr (std::is_default_constructible_v<T> && std::is_move_assignable_v<T>) *static_cast<T*>(record) = T();
    });
    return info;
  }
};
template <class T>
struct TypeOf<std::optional<T>> {
  static const TypeInfo& Info() {
    using O = std::optional<T>;
    static constexpr FieldTypes::NullableAccess access{
        [](const void* o) -> void* {
          return *static_cast<const O*>(o) ? const_cast<T*>(&**static_cast<const O*>(o)) : nullptr;
        },
        [](void* o) -> void* { return &static_cast<O*>(o)->emplace(); }, [](void* o) { static_cast<O*>(o)->reset(); }};
    static const TypeInfo info = FieldTypes::Nullable(&TypeOf<T>::Info, &access);
    return info;
  }
};
template <class T>
struct TypeOf<Ref<T>> {
  static const TypeInfo& Info() {
    using R = Ref<T>;
    static constexpr FieldTypes::NullableAccess access{
        [](const void* r) -> void* { return static_cast<const R*>(r)->get(); },
        [](void* r) -> void* { return (*static_cast<R*>(r) = std::make_shared<T>()).get(); },
        [](void* r) { static_cast<R*>(r)->reset(); }};
    static const TypeInfo info = FieldTypes::Nullable(&TypeOf<T>::Info, &access);
    return info;
  }
};
template <class T>
struct TypeOf<std::vector<T>> {
  static const TypeInfo& Info() {
    using L = std::vector<T>;
    static constexpr ListAccess access{[](const void* l) { return static_cast<const L*>(l)->size(); },
                                       [](void* l, size_t i) -> void* { return &(*static_cast<L*>(l))[i]; },
                                       [](void* l, size_t n) { static_cast<L*>(l)->resize(n); }};
    static const TypeInfo info = FieldTypes::List(&TypeOf<T>::Info, &access);
    return info;
  }
};
template <>
struct TypeOf<std::vector<bool>> {
  static const TypeInfo& Info() { return FieldTypes::kBoolList; }
};
template <class M>
struct TypeOfMap {
  static const TypeInfo& Info() {
    using K = typename M::key_type;
    using V = typename M::mapped_type;
    static constexpr FieldTypes::MapAccess access{
        [](void* m, std::string_view key) -> void* { return &(*static_cast<M*>(m))[FieldTypes::KeyFrom<K>(key)]; },
        [](const void* m, Visitor<std::string_view, const void*> each) {
          for (auto& [key, value] : *static_cast<const M*>(m)) each(FieldTypes::KeyText(key), &value);
        },
        [](void* m) { static_cast<M*>(m)->clear(); }};
    static const TypeInfo info = [] {
      auto made = FieldTypes::Map(&TypeOf<V>::Info, &access);
      if constexpr (std::is_enum_v<K>) made.Names = &NamesOf<K>;
      return made;
    }();
    return info;
  }
};
template <class K, class V, class C>
struct TypeOf<std::map<K, V, C>> : TypeOfMap<std::map<K, V, C>> {};
template <class K, class V>
struct TypeOf<std::unordered_map<K, V>> : TypeOfMap<std::unordered_map<K, V>> {};

template <class K>
K FieldTypes::KeyFrom(std::string_view text) {
  if constexpr (std::is_enum_v<K>) {
    if (auto value = FromText<K>(text)) return *value;
    throw JsonError("\"" + std::string(text) + "\" is no key");
  } else if constexpr (std::is_integral_v<K>) {
    return K(ParseKey(text));
  } else {
    return K(text);
  }
}
