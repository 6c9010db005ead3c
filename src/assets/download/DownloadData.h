#pragma once
#include "engine/content/Catalogue.h"

namespace Common {

// What the screens that show a download tell each other.

struct DownloadData {
  explicit DownloadData(std::string assetName) : AssetName(std::move(assetName)) {}
  virtual ~DownloadData() = default;
  std::string AssetName;  ///< the key or label to download
};
struct MapDownloadData : DownloadData {
  /// Everything of a map has one label: that of the index 6 is "Map_7".
  explicit MapDownloadData(int mapIndex) : DownloadData("Map_" + std::to_string(mapIndex + 1)), MapIndex(mapIndex) {}
  int MapIndex;
};
struct DownloadServiceData {
  Ref<Common::DownloadData> DownloadData;
  Engine::DownloadStatus DownloadStatus;
};

}  // namespace Common
