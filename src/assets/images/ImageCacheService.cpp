/*
 * Keeps pictures as files of raw pixels, their sizes in a dictionary at the data provider, and the
 * ones in use in memory. The dictionary decides: a key without a record has no picture, whatever
 * lies in the folder. GetImage goes from the record to the memory and then to the file, which it
 * checks against the recorded size. While a worker reads, the maps can change, so they are looked
 * at again afterwards.
 */
#include "assets/images/ImageCacheService.h"

#include "base/Files.h"
#include "base/Log.h"
#include "base/Workers.h"
#include "engine/device/Folders.h"

namespace Common {

static constexpr auto kFilesDictionaryKey = "ImageCache";
static constexpr std::int32_t kRgba = 4;

void ImageCacheEntry::Describe(Fields<ImageCacheEntry>& f) {
  f("FilePath", &ImageCacheEntry::FilePath);
  f("Width", &ImageCacheEntry::Width);
  f("Height", &ImageCacheEntry::Height);
  f("TextureFormat", &ImageCacheEntry::TextureFormat);
}

ImageCacheService::Files& ImageCacheService::LoadFilesDictionary() {
  if (!_cachedFiles) _cachedFiles = _dataProvider->Get<Files>(kFilesDictionaryKey).value_or(Files());
  return *_cachedFiles;
}
void ImageCacheService::SaveFilesDictionary() { _dataProvider->Set(kFilesDictionaryKey, *_cachedFiles); }

static std::string PathOf(std::string key) {
  std::ranges::replace(key, '/', '_');
  std::ranges::replace(key, '\0', '_');
  // These names would mean the folder itself or its parent, so "" becomes "_" and ".." becomes
  // ".._".
  if (key.empty() || key == "." || key == "..") key += "_";
  return Engine::Folders::Persistent() / "images" / key;
}

Task<> ImageCacheService::CacheImage(Ref<const Engine::Picture> image, std::string key, CancellationToken token) {
  token.ThrowIfCancelled();
  auto path = PathOf(key);
  co_await RunOnWorker(
      [&] { ::Files::Replace(path, {reinterpret_cast<const char*>(image->Pixels.data()), image->Pixels.size()}); });
  // The record comes after the file: if the write throws, the old record and the old picture in
  // memory stay.
  LoadFilesDictionary()[key] = {path, image->Width, image->Height, kRgba};
  _loadedTextures[path] = image;
  SaveFilesDictionary();
}

Task<Ref<const Engine::Picture>> ImageCacheService::GetImage(std::string key, CancellationToken token) {
  auto& files = LoadFilesDictionary();
  auto found = files.find(key);
  if (found == files.end()) co_return nullptr;
  // A copy, because the record may be replaced or deleted while the worker reads.
  auto entry = found->second;
  auto path = PathOf(key);
  if (auto loaded = _loadedTextures.find(path); loaded != _loadedTextures.end()) co_return loaded->second;
  auto bytes = co_await RunOnWorker([&] { return ::Files::Read(path); });
  token.ThrowIfCancelled();
  // Dividing avoids an overflow of width times height. For 100 x 50, 20000 bytes give 20000 / 4 /
  // 100 = 50 rows, which is enough; 19999 give 49, which is not.
  bool isWhole =
      bytes && entry.Width > 0 && entry.Height > 0 && bytes->size() / 4 / size_t(entry.Width) >= size_t(entry.Height);
  if (!isWhole) {  // without it the picture is fetched again
    // CacheImage may have finished during the read; deleting now would remove its new file.
    if (auto newer = _loadedTextures.find(path); newer != _loadedTextures.end()) co_return newer->second;
    GetLogger<ImageCacheService>()->Warning("The picture " + key + " is gone or damaged");
    Delete(key);
    co_return nullptr;
  }
  auto picture = std::make_shared<const Engine::Picture>(
      Engine::Picture{entry.Width, entry.Height, {bytes->begin(), bytes->end()}});
  // If another call was first, its picture stays and is returned, so callers share one.
  co_return _loadedTextures.try_emplace(path, picture).first->second;
}

bool ImageCacheService::ContainImage(const std::string& key) {
  std::error_code none;
  return LoadFilesDictionary().contains(key) && std::filesystem::exists(PathOf(key), none);
}

void ImageCacheService::Delete(const std::string& key) {
  auto& files = LoadFilesDictionary();
  auto found = files.find(key);
  if (found == files.end()) return;
  auto path = PathOf(key);
  _loadedTextures.erase(path);
  ::Files::Delete(path);
  files.erase(found);
  SaveFilesDictionary();
}

void InstallImageCache(Container& container) { container.Bind<ImageCacheService>().As<IImageCacheService>().Single(); }

}  // namespace Common
