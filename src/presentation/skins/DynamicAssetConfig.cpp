/*
 * Describes how dynamic asset configurations are read from and written to JSON, and offers lookups
 * in them. Collections hold configurations, and these hold tasks with a list of data records. A
 * record is a variant whose kind isn't written out: on reading, the name of the field decides it.
 * Configurations, tasks and collections share a base that stamps the current version when written.
 */
#include "presentation/skins/DynamicAssetConfig.h"

#include <algorithm>
#include <set>

#include "engine/scene/VectorFields.h"

namespace Common::DynamicAssets {

void RectTransformPositionTaskData::Describe(Fields<RectTransformPositionTaskData>& f) {
  f("_position", &RectTransformPositionTaskData::Position);
}

void RectTransformSizeTaskData::Describe(Fields<RectTransformSizeTaskData>& f) {
  f("_size", &RectTransformSizeTaskData::Size);
}

void RectTransformScaleTaskData::Describe(Fields<RectTransformScaleTaskData>& f) {
  f("_scale", &RectTransformScaleTaskData::Scale);
}

void SerializableVersion::Describe(Fields<SerializableVersion>& f) {
  // A copy of the type info for int with only the writing replaced. Reading still stores the
  // number found in the file, but writing puts out the current version whatever Version holds.
  static const TypeInfo kWrittenAsCurrent = [] {
    TypeInfo info = TypeOf<int>::Info();
    info.Write = [](const TypeInfo&, JsonWriter& writer, const void*) { writer.Integer(kCurrentVersionForBuild); };
    return info;
  }();
  f("_version", &SerializableVersion::Version).As(kWrittenAsCurrent);
}

void DynamicAssetTask::Describe(Fields<DynamicAssetTask>& f) {
  f.Base<SerializableVersion>();
  f("_assetKey", &DynamicAssetTask::AssetKey);
  f("_data", &DynamicAssetTask::Data);
}

// Keeps one record per kind, told apart by the variant's index. A new position replaces the
// position already there, while a first size is appended after it.
void DynamicAssetTask::SetData(DynamicAssetTaskData data) {
  auto same = std::ranges::find(Data, data.index(), &DynamicAssetTaskData::index);
  (same == Data.end() ? Data.emplace_back() : *same) = std::move(data);
}

void DynamicAssetConfig::Describe(Fields<DynamicAssetConfig>& f) {
  f.Base<SerializableVersion>();
  f("_tasks", &DynamicAssetConfig::Tasks);
  f("_key", &DynamicAssetConfig::Key);
  f("_bundleOutputName", &DynamicAssetConfig::BundleOutputName);
}

// True for an empty list of keys, even without tasks. Otherwise each key needs a task of its own
// name: with tasks a and b, asking for a and c gives false. Null tasks are passed over.
bool DynamicAssetConfig::IsContainsAssetKeys(const std::vector<std::string>& assetKeys) const {
  return std::ranges::all_of(assetKeys, [this](auto& key) {
    return Tasks && std::ranges::any_of(*Tasks, [&](auto& task) { return task && task->AssetKey == key; });
  });
}

void DynamicAssetConfigCollection::Describe(Fields<DynamicAssetConfigCollection>& f) {
  f.Base<SerializableVersion>();
  f("_list", &DynamicAssetConfigCollection::List);
  f("_key", &DynamicAssetConfigCollection::Key);
}

// Checks the whole list before searching, so an empty or repeated key throws even when another key
// is asked for. The result points into List and holds only as long as List isn't changed; an
// unknown key gives null.
const DynamicAssetConfig* DynamicAssetConfigCollection::Find(std::string_view key) const {
  std::set<std::string_view> keys;
  for (auto& config : List) {
    if (config.Key.empty() || !keys.insert(config.Key).second) {
      throw ArgumentError("The configurations of " + Key + " lack keys of their own.", "key");
    }
  }
  auto found = std::ranges::find(List, key, &DynamicAssetConfig::Key);
  return found == List.end() ? nullptr : &*found;
}

void DynamicAssetSpriteCollection::Describe(Fields<DynamicAssetSpriteCollection>& f) {
  f.Base<SerializableVersion>();
  f("_spritesData", &DynamicAssetSpriteCollection::SpritesData);
  f("_key", &DynamicAssetSpriteCollection::Key);
}

// Tries the record kinds in turn and stops at the first that has a field of this name. For "_size"
// the position record has no such field and leaves the reader untouched, then the size record
// reads the value and becomes the data. Each match starts from a fresh record, so this relies on
// kinds with a single field of a distinct name.
template <class... Kind>
static void ReadTaskData(JsonReader& value, std::string_view name, std::variant<std::monostate, Kind...>& data) {
  auto readAs = [&]<class T>(T record) {
    auto* field = ClassOf<T>().Find(name);
    if (!field) return false;
    field->Type->ReadValue(value, field->Of(&record));
    data = std::move(record);
    return true;
  };
  // An unknown member still has to be consumed, or the reader couldn't go on to the next one.
  if (!(readAs(Kind()) || ...)) value.Raw();
}

}  // namespace Common::DynamicAssets

const TypeInfo& TypeOf<Common::DynamicAssets::DynamicAssetTaskData>::Info() {
  using Data = Common::DynamicAssets::DynamicAssetTaskData;
  static const TypeInfo info = [] {
    TypeInfo made = FieldTypes::Assigned<Data>();
    made.Read = [](const TypeInfo&, JsonReader& reader, void* data) {
      // Null leaves the data as it was.
      if (reader.IsNull()) return;
      reader.Members([&](JsonReader& value, std::string_view name) {
        Common::DynamicAssets::ReadTaskData(value, name, *static_cast<Data*>(data));
      });
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* data) {
      auto write = [&]<class T>(const T& record) {
        if constexpr (Described<T>) {
          WriteObject(writer, &record, ClassOf<T>());
        } else {
          // The empty alternative has no described fields and is written as null, which the reader
          // above accepts in turn.
          writer.Null();
        }
      };
      std::visit(write, *static_cast<const Data*>(data));
    };
    made.CanBeNull = true;
    return made;
  }();
  return info;
}
