/*
 * Lets components share unchanging data through Ref<const T> fields in JSON. A text is taken as a
 * key and looked up in SharedData. If nothing is found, the field stays null and the key goes to
 * the context's Wanted list, with a function that parses the file's text and adds the result to
 * the table.
 */
#pragma once
#include "engine/scene/LinkFields.h"

namespace Engine {

/// Data that many components hold together and nobody changes, by the key of its file. Held weakly.
class SharedData {
 public:
  template <class T>
  static void Add(const std::string& key, const Ref<const T>& data) {
    // The type's name leads the key, so one file read as two types makes two entries, and Find()
    // casts back to the type that was put in. A second Add() replaces the first.
    Known()[std::string(TypeName<T>) + " " + key] = std::const_pointer_cast<T>(data);
  }
  /// None when it isn't loaded.
  template <class T>
  static Ref<const T> Find(const std::string& key) {
    return std::static_pointer_cast<const T>(Known()[std::string(TypeName<T>) + " " + key].lock());
  }

 private:
  static std::unordered_map<std::string, Weak<void>>& Known();
};

}  // namespace Engine

/// Data that nobody changes stands in texts as the key of its file or as it is. Copies share it.
template <class T>
struct TypeOf<Ref<const T>> {
  static const TypeInfo& Info() {
    static const TypeInfo info = Make();
    return info;
  }

 private:
  using Held = Ref<const T>;
  static TypeInfo Make() {
    using namespace Engine;
    TypeInfo made;
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      auto& held = *static_cast<Held*>(value);
      held = nullptr;
      if (reader.IsNull()) return;
      // Data standing in place belongs to this field and its copies; it is not entered in
      // SharedData.
      if (reader.Kind() != JsonKind::Text) {
        auto read = std::make_shared<T>();
        TypeOf<T>::Info().ReadValue(reader, read.get());
        held = std::move(read);
        return;
      }
      auto key = reader.Text();
      held = SharedData::Find<T>(key);
      if (held) return;
      auto* context = static_cast<FieldContext*>(reader.Context);
      if (!context || !context->Wanted) throw JsonError("\"" + key + "\" is not loaded");
      context->Wanted->push_back({key, [](const std::string& name, std::string_view text) -> Ref<const void> {
                                    auto read = std::make_shared<const T>(ParseJson<T>(text));
                                    SharedData::Add<T>(name, read);
                                    // The table holds the data only weakly, so it is gone at once
                                    // unless the caller keeps this.
                                    return read;
                                  }});
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      auto& held = *static_cast<const Held*>(value);
      held ? TypeOf<T>::Info().WriteValue(writer, held.get()) : writer.Null();
    };
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<Held*>(to) = *static_cast<const Held*>(from);
    };
    made.IsZero = [](const TypeInfo&, const void* value) { return !*static_cast<const Held*>(value); };
    made.CanBeNull = true;
    return made;
  }
};
