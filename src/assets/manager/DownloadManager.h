#pragma once
#include <map>

#include "base/SharedTask.h"
#include "net/http/HttpService.h"

namespace Assets {

/// Works on a downloaded file in its place, before the download counts as finished.
struct IFilePostprocessor {
  virtual ~IFilePostprocessor() = default;
  /// Whether it did anything.
  virtual Task<bool> Handle(std::string path, CancellationToken cancellationToken) = 0;
};

/// Packs bundles anew: small for the way, quick to read on the device.
class AssetBundleConverterPostprocessor : public Object, public IFilePostprocessor {
 public:
  explicit AssetBundleConverterPostprocessor(std::string temporaryStoragePath)
      : _temporaryStoragePath(std::move(temporaryStoragePath)) {}
  Task<bool> Handle(std::string path, CancellationToken cancellationToken) override;

 private:
  std::string _temporaryStoragePath;
};

struct DownloadArgs {
  std::string Url;
  std::int64_t Priority = 0;  ///< the highest goes first; those that wait rise
  std::string FilePath;
};

/// A file that couldn't be written.
class FileSystemException : public Error {
 public:
  FileSystemException(const std::string& message, const std::exception_ptr& inner);
};

/// Downloads files, only so many at a time and each address once. Main thread only.
class DownloadManager : public Object, public IDisposable {
 public:
  DownloadManager(Ref<Http::IHttpService> httpService, std::vector<Ref<IFilePostprocessor>> postprocessors,
                  int maxCountDownloads = 10, double stepTimeUpPriority = 1)
      : _httpService(std::move(httpService)),
        _postprocessors(std::move(postprocessors)),
        _maxCountDownloads(maxCountDownloads),
        _stepTimeUpPriority(stepTimeUpPriority) {}

  /// Where the file was written: a call for an address that is on its way gets that one's file. It appears whole or not
  /// at all.
  Task<std::string> LoadAsset(DownloadArgs assetInfo, CancellationToken cancellationToken);
  void Dispose() override;

 private:
  struct Operation {
    std::int64_t Priority;
    double Time;  // when it came, or rose last
    std::optional<SharedTask<std::string>> Running;
    bool IsGone = false;
  };
  void RaisePriorities();
  bool CheckAccessibility(const Operation& operation) const;
  Task<std::string> Download(DownloadArgs args, CancellationToken cancellationToken);

  Ref<Http::IHttpService> _httpService;
  std::vector<Ref<IFilePostprocessor>> _postprocessors;
  int _maxCountDownloads;
  double _stepTimeUpPriority;  // seconds
  CancellationSource _stop;
  std::map<std::string, Ref<Operation>> _downloadOperations;  // by address, those that wait too
};

}  // namespace Assets
