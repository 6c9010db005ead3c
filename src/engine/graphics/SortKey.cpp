/*
 * Turns names of sorting layers into numbers relative to "Default" and back, and lets fields be
 * read and written by name.
 */
#include "engine/graphics/SortKey.h"

namespace Engine {

static std::vector<std::string> gLayers{"Default"};
static int gDefault = 0;

void SortingLayers::Set(std::vector<std::string> backToFront) {
  // With Back, Default, Front the place of Default is 1, so Back becomes -1 and Front 1.
  gLayers = std::move(backToFront);
  gDefault = int(std::ranges::find(gLayers, "Default") - gLayers.begin());
}

int SortingLayers::Find(std::string_view name) {
  auto found = std::ranges::find(gLayers, name);
  return found == gLayers.end() ? 0 : int(found - gLayers.begin()) - gDefault;
}

const std::string& SortingLayers::NameOf(int layer) {
  // A layer too far below zero wraps to a huge index, so one comparison catches both ends and
  // gives Default.
  auto index = size_t(layer + gDefault);
  return gLayers[index < gLayers.size() ? index : size_t(gDefault)];
}

static void ReadLayer(const TypeInfo&, JsonReader& reader, void* value) {
  *static_cast<int*>(value) = SortingLayers::Find(reader.Text());
}
static void WriteLayer(const TypeInfo&, JsonWriter& writer, const void* value) {
  writer.Text(SortingLayers::NameOf(*static_cast<const int*>(value)));
}
const TypeInfo kSortingLayerField = [] {
  TypeInfo info = FieldTypes::Number(sizeof(int), true);
  info.Read = ReadLayer;
  info.Write = WriteLayer;
  return info;
}();

}  // namespace Engine
