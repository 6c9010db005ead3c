#pragma once

#include <string>
#include <variant>
#include <vector>

#include "base/Fields.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"

// A skin: what the parts of a view look like for one event or offer. It is downloaded as JSON:
//
//   {"_version": 1, "_key": "Autumn", "_tasks": [
//     {"_version": 1, "_assetKey": "default/Icon", "_data": [{"_sprite": "Autumn[leaf]"}, {"_fillMode": "Native"}]}]}

namespace Common::DynamicAssets {

enum class SpriteFillMode { Native, Fill };

// The kinds of data. The name of its one member tells the kind.
struct SpriteTaskData {
  Engine::Sprite Sprite;
  static void Describe(Fields<SpriteTaskData>& f) { f("_sprite", &SpriteTaskData::Sprite); }
};
struct FillTaskData {
  SpriteFillMode FillMode = SpriteFillMode::Native;
  static void Describe(Fields<FillTaskData>& f) { f("_fillMode", &FillTaskData::FillMode); }
};
struct ImageTypeTaskData {
  Engine::Image::Mode Type = Engine::Image::Mode::Simple;
  static void Describe(Fields<ImageTypeTaskData>& f) { f("_type", &ImageTypeTaskData::Type); }
};
struct RectTransformPositionTaskData {
  Engine::vec2 Position{0};
  static void Describe(Fields<RectTransformPositionTaskData>& f);
};
struct RectTransformSizeTaskData {
  Engine::vec2 Size{0};
  static void Describe(Fields<RectTransformSizeTaskData>& f);
};
struct RectTransformScaleTaskData {
  Engine::vec2 Scale{1};
  static void Describe(Fields<RectTransformScaleTaskData>& f);
};
struct EnableGameObjectTaskData {
  bool Enable = false;
  static void Describe(Fields<EnableGameObjectTaskData>& f) { f("_enable", &EnableGameObjectTaskData::Enable); }
};
struct TextHorizontalAlignTaskData {
  int Align = 0;  ///< a horizontal Engine::TextAlign
  static void Describe(Fields<TextHorizontalAlignTaskData>& f) { f("_align", &TextHorizontalAlignTaskData::Align); }
};
/// Carried along; nothing applies it.
struct InstantiatePrefabTaskData {
  std::string PrefabKey;
  static void Describe(Fields<InstantiatePrefabTaskData>& f) { f("_prefabKey", &InstantiatePrefabTaskData::PrefabKey); }
};

/// Empty for a kind that this version of the game doesn't know.
using DynamicAssetTaskData =
    std::variant<std::monostate, SpriteTaskData, FillTaskData, ImageTypeTaskData, RectTransformPositionTaskData,
                 RectTransformSizeTaskData, RectTransformScaleTaskData, EnableGameObjectTaskData,
                 TextHorizontalAlignTaskData, InstantiatePrefabTaskData>;

struct SerializableVersion {
  static constexpr int kCurrentVersionForBuild = 1;
  int Version = 0;  ///< of the format, as it was stored; this build always writes its own

  static void Describe(Fields<SerializableVersion>& f);
};

/// Edits the parts of a view that answer to its key.
struct DynamicAssetTask : SerializableVersion {
  std::string AssetKey;
  std::vector<DynamicAssetTaskData> Data;

  /// Takes the place of the first record of its kind, or is appended.
  void SetData(DynamicAssetTaskData data);
  static void Describe(Fields<DynamicAssetTask>& f);
};

struct DynamicAssetConfig : SerializableVersion {
  std::string Key, BundleOutputName;
  /// None, and entries that are none, only in a faulty file.
  std::optional<std::vector<std::optional<DynamicAssetTask>>> Tasks{std::in_place};

  /// The first record of this kind in any task, or none.
  template <class T>
  const T* GetTaskByTypeIfExist() const {
    if (!Tasks) return nullptr;
    for (auto& task : *Tasks) {
      for (size_t i = 0; task && i < task->Data.size(); ++i) {
        if (auto* found = std::get_if<T>(&task->Data[i])) return found;
      }
    }
    return nullptr;
  }
  bool IsContainsAssetKeys(const std::vector<std::string>& assetKeys) const;
  static void Describe(Fields<DynamicAssetConfig>& f);
};

struct DynamicAssetConfigCollection : SerializableVersion {
  std::string Key;
  std::vector<DynamicAssetConfig> List;

  /// None when there is no such key. Fails when a configuration has no key, or two have the same.
  const DynamicAssetConfig* Find(std::string_view key) const;
  static void Describe(Fields<DynamicAssetConfigCollection>& f);
};

struct DynamicAssetSpriteCollection : SerializableVersion {
  std::string Key;
  std::vector<SpriteTaskData> SpritesData;

  static void Describe(Fields<DynamicAssetSpriteCollection>& f);
};

}  // namespace Common::DynamicAssets

template <>
struct TypeOf<Common::DynamicAssets::DynamicAssetTaskData> {
  static const TypeInfo& Info();
};
