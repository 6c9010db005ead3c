/*
 * Describes where content is found and how a lacking file is fetched. The fetch asks the container
 * for the HTTP service at each download, demands status 200 and writes the answer to the given
 * file.
 */
#include "assets/download/ServedContent.h"

#include "base/Container.h"
#include "base/Files.h"
#include "base/Workers.h"
#include "engine/device/Folders.h"
#include "net/http/HttpService.h"

namespace Common {

Engine::ContentPlaces ServedContentPlaces(const std::string& baseUrl, Weak<Container> container) {
  // Taking the lambda itself by value puts the captured container into the coroutine's frame,
  // where it outlives each suspension.
  auto fetch = [container](this auto, std::string address, std::filesystem::path file,
                           std::function<void(std::int64_t)> arrived) -> Task<> {
    auto http = ContainerOf(container, "a download")->template TryResolve<Http::IHttpService>();
    if (!http) {  // what the start needs has to be installed
      throw Engine::ContentError("The file " + address.substr(address.rfind('/') + 1) + " is missing or damaged.");
    }
    auto answer = co_await http->SendRequestAsync({.Url = address}, {});
    if (answer.StatusCode != 200) {
      throw Engine::ContentError(address + " is answered with " + std::to_string(answer.StatusCode) + ".");
    }
    // Progress is told once, with the full size, before the file is written.
    arrived(std::int64_t(answer.Content.size()));
    co_await RunOnWorker([&] { Files::Replace(file, answer.Content); });
  };
  return {Engine::FindInstalledContent(), Engine::Folders::Persistent() / "Bundles", baseUrl + "files", fetch};
}

}  // namespace Common
