/*
 * Decides at compile time how a C++ type is loaded and what the caller gets. SourceOf sorts a type
 * into one of four sources, LoadedAsOf maps the source to the result type, and AssetTypeOf packs
 * the choice into an object for code that has no template parameter. The provider switches on that
 * object's source and calls the functions stored in it.
 */
#pragma once
#include "engine/content/AssetData.h"
#include "engine/scene/SharedField.h"

namespace Engine {
class Sprite;
}

namespace Common {
template <class T>
class ViewTemplate;

/// What an asset is loaded as.
struct AssetType {
  enum class Source : std::uint8_t { Template, Atlas, Record, Content };
  std::string_view Name;
  Source From;
  const Engine::ComponentType* View = nullptr;                                        ///< what a grey box is made for
  Ref<const void> (*Find)(const std::string& key) = nullptr;                          ///< a record that somebody holds
  Ref<const void> (*Parse)(const std::string& key, std::string_view text) = nullptr;  ///< a record
  Engine::AssetMaker Make = nullptr;                                                  ///< content
};

// The order of the tests matters. A component may be Described as well, and would count as a
// record if it weren't caught first; a type with an AssetReader is content even when it is
// Described.
template <class T>
inline constexpr AssetType::Source SourceOf = [] {
  using enum AssetType::Source;
  if constexpr (std::is_same_v<T, Engine::Node> || std::derived_from<T, Engine::Component>)
    return Template;
  else if constexpr (std::is_same_v<T, Engine::Sprite>)
    return Atlas;
  else if constexpr (requires { &Engine::AssetReader<T>::Read; })
    return Content;
  else if constexpr (Described<T>)
    return Record;
  else
    return Template;  // an interface of views
}();

template <class T, AssetType::Source From = SourceOf<T>>
struct LoadedAsOf {
  using Type = ViewTemplate<T>;
};
template <class T>
struct LoadedAsOf<T, AssetType::Source::Atlas> {
  using Type = T;
};
// Const, because the same record is shared by all who load it.
template <class T>
struct LoadedAsOf<T, AssetType::Source::Record> {
  using Type = Ref<const T>;
};
template <class T>
struct LoadedAsOf<T, AssetType::Source::Content> {
  using Type = Ref<T>;
};
/// What loading a T gives.
template <class T>
using LoadedAs = typename LoadedAsOf<T>::Type;

// One object for each T, made on first use. Its address serves as the type's identity when a
// provider compares what a key was loaded as.
template <class T>
const AssetType& AssetTypeOf() {
  static const AssetType type = [] {
    using enum AssetType::Source;
    AssetType made{TypeName<T>, SourceOf<T>};
    if constexpr (SourceOf<T> == Content) {
      made.Make = &Engine::MakeAsset<T>;
    } else if constexpr (SourceOf<T> == Record) {
      made.Find = [](const std::string& key) -> Ref<const void> { return Engine::SharedData::Find<T>(key); };
      made.Parse = [](const std::string& key, std::string_view text) -> Ref<const void> {
        auto record = std::make_shared<const T>(ParseJson<T>(text));
        // Registered here so that Find can give the same record to a later load, which then
        // needn't read the file.
        Engine::SharedData::Add<T>(key, record);
        return record;
      };
    } else if constexpr (std::derived_from<T, Engine::Component> && Described<T> &&
                         std::is_default_constructible_v<T>) {
      // Interfaces, Engine::Node and components that can't be made by default keep a null View, so
      // their keys must exist in the content.
      made.View = &Engine::ComponentType::Of<T>();
    }
    return made;
  }();
  return type;
}

}  // namespace Common
