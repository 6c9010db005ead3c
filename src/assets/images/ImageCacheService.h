#pragma once
#include "base/Cancellation.h"
#include "base/Container.h"
#include "common/player/storage/DataProvider.h"
#include "engine/graphics/Picture.h"

namespace Common {

/// What a kept picture is.
struct ImageCacheEntry {
  std::string FilePath;  ///< when it was stored; the folder may have been copied since, so it is never used
  std::int32_t Width = 0, Height = 0;
  std::int32_t TextureFormat = 0;  ///< always RGBA, which stored records call 4
  static void Describe(Fields<ImageCacheEntry>& f);
};

/// Keeps pictures that came from outside, such as the player's, from run to run. They stay until they are replaced or
/// deleted. Main thread only.
struct IImageCacheService {
  virtual ~IImageCacheService() = default;
  virtual Task<> CacheImage(Ref<const Engine::Picture> image, std::string key, CancellationToken token) = 0;
  /// None when there is no such picture.
  virtual Task<Ref<const Engine::Picture>> GetImage(std::string key, CancellationToken token) = 0;
  virtual bool ContainImage(const std::string& key) = 0;
  virtual void Delete(const std::string& key) = 0;
};

class ImageCacheService : public Object, public IImageCacheService {
 public:
  explicit ImageCacheService(Named<IDataProvider, DataProviderId::DravPlist> dataProvider)
      : _dataProvider(std::move(dataProvider)) {}
  Task<> CacheImage(Ref<const Engine::Picture> image, std::string key, CancellationToken token) override;
  Task<Ref<const Engine::Picture>> GetImage(std::string key, CancellationToken token) override;
  bool ContainImage(const std::string& key) override;
  void Delete(const std::string& key) override;

 private:
  using Files = std::map<std::string, ImageCacheEntry, std::less<>>;
  Files& LoadFilesDictionary();
  void SaveFilesDictionary();

  Ref<IDataProvider> _dataProvider;
  std::map<std::string, Ref<const Engine::Picture>> _loadedTextures;  // by path
  std::optional<Files> _cachedFiles;                                  // by key; none until it is asked for
};

void InstallImageCache(Container& container);

}  // namespace Common
