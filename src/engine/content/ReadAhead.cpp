/*
 * Reads pictures on threads of their own and keeps their futures by key under one lock, until
 * TakeReadAhead removes them and waits for the result.
 */
#include "engine/content/ReadAhead.h"

#include <future>

#include "base/Files.h"
#include "engine/content/Bundle.h"
#include "engine/content/BundleFormat.h"

namespace Engine {

namespace {

struct AssetsAhead {
  std::mutex Lock;
  std::map<std::string, std::future<Ref<ImageData>>> Reading;
};
AssetsAhead& Ahead() {
  static AssetsAhead ahead;
  return ahead;
}

Ref<ImageData> ReadInstalled(const std::filesystem::path& installed, const std::string& key) try {
  std::string list = Files::Read(installed / "catalogue").value_or("");
  for (auto& listed : ReadCatalogue({reinterpret_cast<const std::uint8_t*>(list.data()), list.size()})) {
    if (!std::ranges::count(listed.Keys, key)) continue;
    // A bundle that doesn't open is passed over, and the search goes on to the next one that lists
    // the key.
    if (auto bundle = Bundle::Open(installed / listed.Name)) return AssetReader<ImageData>::Read(bundle->Read(key));
  }
  return nullptr;
} catch (const Error&) {
  return nullptr;  // the catalogue meets the same failure, and reports it
}

}  // namespace

void ReadAhead(const std::filesystem::path& installed, const std::vector<std::string>& keys) {
  std::lock_guard hold(Ahead().Lock);
  // The thread gets its own copies of path and key. Asking again for a key that wasn't taken waits
  // here for its earlier reading.
  for (auto& key : keys) Ahead().Reading[key] = std::async(std::launch::async, ReadInstalled, installed, key);
}

Ref<ImageData> TakeReadAhead(const std::string& key) {
  std::unique_lock hold(Ahead().Lock);
  auto reading = Ahead().Reading.extract(key);
  // The wait below may be long, and the lock would hold up everyone else's pictures.
  hold.unlock();
  return reading ? reading.mapped().get() : nullptr;
}

}  // namespace Engine
