/*
 * Tests which addresses OpenAddress lets through, with an Open that notes them in place of the
 * browser, and how Preferences behave across threads, a reload and a damaged file.
 */
#include "engine/device/Device.h"

#include <doctest/doctest.h>

#include <thread>

#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/TestFolder.h"
#include "engine/device/Preferences.h"

using namespace Engine;

TEST_CASE("only pages of the web, of stores and of the game itself are opened") {
  // The services are shared by the whole program, and the new Open refers to a local list, so the
  // former ones must be back before the test ends.
  auto former = Device();
  std::vector<std::string> opened;
  Device().Open = [&](const std::string& address) {
    opened.push_back(address);
    return true;
  };
  CHECK(OpenAddress("https://example.org/help?a=1&b=%20"));
  CHECK(OpenAddress("HTTP://example.org"));
  CHECK(OpenAddress("market://details?id=farm"));
  for (auto* bad :
       {"", "file:///etc/passwd", "example.org", "--help", "javascript:alert(1)", "https://a b", "https://a\n"}) {
    CHECK(!OpenAddress(bad));
  }
  // Still the three from above: what was refused never reached Open.
  CHECK(opened.size() == 3);
  CHECK(OpenAddress("document:terms-of-service"));
  CHECK(opened.back().starts_with("file:///"));
  CHECK(opened.back().ends_with("/documents/terms-of-service.html"));
  CHECK(OpenAddress("document:help?user_id=7"));
  CHECK(opened.back().ends_with("/documents/help.html?user_id=7"));
  for (auto* bad : {"document:", "document:nothing", "document:../content/catalogue", "document:page.css"}) {
    CHECK(!OpenAddress(bad));
  }
  Device() = former;
}

TEST_CASE("preferences survive a restart and threads") {
  TestFolder folder;
  auto file = folder.Path / "new" / "preferences.json";
  {
    Preferences preferences(file);
    std::vector<std::thread> threads;
    // Each thread has a key of its own, so every counter ends at 19 in whatever order they run.
    // The saves at 0 and 10 fall among the writes of the others.
    for (int i = 0; i < 4; ++i) {
      threads.emplace_back([&, i] {
        for (int n = 0; n < 20; ++n) {
          preferences.SetInt("counter" + std::to_string(i), n);
          if (n % 10 == 0) preferences.Save();
        }
      });
    }
    for (auto& thread : threads) thread.join();
    preferences.Set("name", "M\u00fcller \"x\"");
    preferences.Set("gone", "1");
    preferences.Remove("gone");
    preferences.Save();
  }
  Preferences again(file);
  for (int i = 0; i < 4; ++i) CHECK(again.GetInt("counter" + std::to_string(i)) == 19);
  CHECK(again.Get("name") == "M\u00fcller \"x\"");
  CHECK(!again.Has("gone"));
  // The value is there but isn't a number, so the fallback counts.
  CHECK(again.GetInt("name", 7) == 7);

  // JSON that breaks off: the file is moved aside, and the new one can be saved in its place.
  Files::Replace(file.string(), "{\"name\": ");
  LogCapture log;
  Preferences damaged(file);
  CHECK(!damaged.Has("name"));
  damaged.SetInt("new", 1);
  damaged.Save();
  CHECK(Preferences(file).GetInt("new") == 1);
  CHECK(std::filesystem::exists(file.string() + ".damaged"));
}
