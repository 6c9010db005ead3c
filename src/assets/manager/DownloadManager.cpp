/*
 * Downloads files, sharing one download among callers of the same address and limiting how many
 * run at once. LoadAsset joins a known operation or enters its own in _downloadOperations, waits
 * for a place there and starts Download, which fetches, saves on a worker and runs the
 * postprocessors in their order. The bundle converter is such a postprocessor and replaces the
 * saved file with a repacked one.
 */
#include "assets/manager/DownloadManager.h"

#include <filesystem>

#include "base/Files.h"
#include "base/Guid.h"
#include "base/Workers.h"
#include "engine/content/Bundle.h"

namespace Assets {
namespace fs = std::filesystem;

Task<bool> AssetBundleConverterPostprocessor::Handle(std::string path, CancellationToken cancellationToken) {
  if (path.find(".bundle") == path.npos || !fs::exists(path)) co_return false;
  struct Temporary {
    fs::path Path;
    ~Temporary() {
      std::error_code ignored;  // nothing was written, or it has been moved
      fs::remove(Path, ignored);
    }
  } packed{fs::path(_temporaryStoragePath) / (NewGuid() + ".tmp")};
  fs::create_directories(_temporaryStoragePath);
  bool isPacked = co_await Engine::RepackBundle(path, packed.Path);
  // Checked before the download is touched, so a cancelled call leaves it as it was.
  cancellationToken.ThrowIfCancelled();
  if (!isPacked) {
    Files::Delete(path);  // or it would be taken for a good one next time
    throw Engine::ContentError("The download " + path + " is no sound bundle.");
  }
  std::error_code otherDisk;
  fs::rename(packed.Path, path, otherDisk);
  // A rename can't cross file systems. The copy leaves the temporary file behind, and its
  // destructor removes that.
  if (otherDisk) fs::copy_file(packed.Path, path, fs::copy_options::overwrite_existing);
  co_return true;
}

FileSystemException::FileSystemException(const std::string& message, const std::exception_ptr& inner)
    : Error("API return message: " + message + ", Exception description: " + DescribeFailure(inner) + ".", inner) {}

Task<std::string> DownloadManager::LoadAsset(DownloadArgs assetInfo, CancellationToken cancellationToken) {
  if (assetInfo.FilePath.empty() || assetInfo.Url.empty()) throw ArgumentNull("value");
  // Looks again after each wait, because another caller may have entered the same address
  // meanwhile. Failures other than cancellation reach those who joined too.
  for (auto known = _downloadOperations.find(assetInfo.Url); known != _downloadOperations.end();
       known = _downloadOperations.find(assetInfo.Url)) {
    auto other = known->second;
    co_await WaitUntil([&] { return other->Running || other->IsGone; }, cancellationToken);
    if (!other->Running) continue;  // the first caller gave up
    try {
      co_return co_await *other->Running;
    } catch (const OperationCanceled&) {  // then it is downloaded for this one
    }
  }

  auto operation = std::make_shared<Operation>(assetInfo.Priority, FrameLoop::Main().Now(Clock::Real));
  _downloadOperations[assetInfo.Url] = operation;
  struct Leave {
    DownloadManager& From;
    const std::string& Url;
    Ref<Operation> What;
    ~Leave() {
      What->IsGone = true;
      auto known = From._downloadOperations.find(Url);
      // The address may belong to a newer operation by now, or the list may have been cleared;
      // just the own entry is taken out.
      if (known != From._downloadOperations.end() && known->second == What) From._downloadOperations.erase(known);
    }
  } leave{*this, assetInfo.Url, operation};
  RaisePriorities();
  // The count includes those that wait and this one: with ten allowed, the eleventh waits.
  if (int(_downloadOperations.size()) > _maxCountDownloads) {
    // Disposing ends the wait as well; Download then throws at its first check of the token.
    co_await WaitUntil([&] { return _stop.IsCancelled() || CheckAccessibility(*operation); }, cancellationToken);
  }
  operation->Running.emplace(Download(assetInfo, cancellationToken));
  auto running = *operation->Running;
  co_return co_await running;
}

// Once for each new one: waiting alone doesn't make anything more urgent.
void DownloadManager::RaisePriorities() {
  double now = FrameLoop::Main().Now(Clock::Real);
  for (auto& [url, operation] : _downloadOperations) {
    if (now - operation->Time <= _stepTimeUpPriority) continue;
    operation->Time = now;
    ++operation->Priority;
  }
}

// A waiting operation of higher priority holds back the lower ones even while a place is free.
// Equal priorities don't block each other, so the first to check gets the place.
bool DownloadManager::CheckAccessibility(const Operation& operation) const {
  int running = 0;
  for (auto& [url, other] : _downloadOperations) {
    if (other->Running) {
      ++running;
    } else if (other->Priority > operation.Priority) {
      return false;
    }
  }
  return running < _maxCountDownloads;
}

Task<std::string> DownloadManager::Download(DownloadArgs args, CancellationToken cancellationToken) {
  auto token = GetLinkedToken(cancellationToken, _stop.Token());
  token.ThrowIfCancelled();
  auto response = co_await _httpService->SendRequestAsync({.Url = args.Url}, token);
  if (response.StatusCode != 200) {
    throw Error("DownloadManager error response.StatusCode:" + std::to_string(response.StatusCode));
  }
  token.ThrowIfCancelled();
  try {
    // The lambda refers to locals of this coroutine, which last because it is awaited here.
    co_await RunOnWorker([&] { Files::Replace(args.FilePath, response.Content); });
  } catch (const Error&) {
    throw FileSystemException("MobileFileSystem Save error", std::current_exception());
  }
  for (auto& postprocessor : _postprocessors) {
    co_await postprocessor->Handle(args.FilePath, cancellationToken);
    cancellationToken.ThrowIfCancelled();
  }
  co_return args.FilePath;
}

// Calls under way hold their own reference to their operation, so the list can go first. The
// cancellation then reaches requests through the linked token and waiting calls through _stop.
void DownloadManager::Dispose() {
  _downloadOperations.clear();
  _stop.Cancel();
}

}  // namespace Assets
