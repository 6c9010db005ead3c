/*
 * Drives the stores against files in a test folder and against a device that blocks, and checks
 * what ends up on the disk, in memory and in the log. Disk failures are built from directories, a
 * link and cut-off text placed where a store expects its files. Several cases open a fresh store
 * on the same place, so that what they read comes from the file and not from the memory of the
 * store that wrote it.
 */
#include "common/player/storage/DataStores.h"

#include <doctest/doctest.h>

#include <condition_variable>
#include <filesystem>

#include "base/Errors.h"
#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "base/WhenAll.h"
#include "common/player/storage/PropertyListStorage.h"
#include "engine/app/Lifecycle.h"

using namespace Common;

namespace {
/// Holds up every write until it is let go.
struct SlowDevice : Object, IPersistentStorage {
  void Write(const std::string&, const std::string& text) override {
    std::unique_lock lock(Lock);
    Writing = true;
    Changed.notify_all();
    // Waiting lets go of the lock, so WaitForWrite and Open can get in meanwhile. IsOpen stays
    // true once set, so later writes pass straight through.
    Changed.wait(lock, [&] { return IsOpen; });
    Written.push_back(text);
  }
  // Comes with its quotes escaped, whatever the key; the test below expects plain quotes from the
  // store, which therefore has to undo the escapes.
  std::optional<std::string> Read(const std::string&) override { return "{&quot;a&quot;:1}"; }
  bool RemoveData(const std::string&) override { return false; }
  void WaitForWrite() {
    std::unique_lock lock(Lock);
    Changed.wait(lock, [&] { return Writing; });
  }
  void Open() {
    std::lock_guard lock(Lock);
    IsOpen = true;
    Changed.notify_all();
  }
  std::mutex Lock;
  std::condition_variable Changed;
  bool Writing = false, IsOpen = false;
  std::vector<std::string> Written;
};
}  // namespace

TEST_CASE("of many saves in a row the first and the newest are written") {
  auto device = std::make_shared<SlowDevice>();
  auto store = std::make_shared<SaveStore>(device, std::make_shared<GenericEncoder>());
  CHECK(store->GetText("old") == R"({"a":1})");
  auto first = store->SetTextAsync("k", "1");
  // Makes sure that "1" has reached the device. Without this wait a later save could take its
  // place before it is written, and Written would lack it.
  device->WaitForWrite();
  auto second = store->SetTextAsync("k", "2");
  auto third = store->SetTextAsync("k", "3");
  // Reading gives the newest text although the device is still busy with the first.
  CHECK(store->GetText("k") == "3");
  device->Open();
  RunToEnd(std::move(first));
  // The second save is done once "3" is written, as that is newer than its own "2"; the third then
  // has nothing left to write.
  RunToEnd(std::move(second));
  CHECK(device->Written == std::vector<std::string>{"1", "3"});
  RunToEnd(std::move(third));
  CHECK(device->Written.size() == 2);
}

TEST_CASE("files by key") {
  TestFolder folder;
  auto open = [&] { return std::make_shared<FileStore>(folder.Path, ".brmb", std::make_shared<BrmEncoder>()); };
  auto store = open();
  store->Set("farm.2", std::vector<int>{1, 2});
  store->Set("gone", std::string("x"));
  store->Remove("gone");
  store->Remove("never");
  Files::Replace(folder.Path / "other.txt", "1");
  Files::Replace(folder.Path / "plain.brmb", "[3]");  // as versions before the encoder wrote it
  Files::Replace(folder.Path / "broken.brmb", "[");
  // These are farm.2, plain and broken: "gone" was removed again, and removing "never" neither
  // failed nor left a file.
  CHECK(Files::List(folder.Path, "*.brmb").size() == 3);

  store = open();
  CHECK(store->Get<std::vector<int>>("farm.2") == std::vector<int>{1, 2});
  CHECK(store->Get<std::vector<int>>("plain") == std::vector<int>{3});
  // The file other.txt is there, but its ending is not the store's, so the key finds nothing.
  CHECK(!store->Get<std::vector<int>>("other"));
  CHECK(!store->Get<std::vector<int>>(""));
  LogCapture log;
  CHECK(!store->Get<std::vector<int>>("broken"));
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  // The damaged file is kept under another name with its content unchanged.
  CHECK(Files::Read(folder.Path / "broken.brmb.damaged") == "[");
  // Keys that lead out of the folder, into one below it or to a hidden file are refused. A dot
  // further on, as in "farm.2", is allowed.
  for (auto key : {"../up", "a/b", ".hidden"}) CHECK_THROWS_AS(store->Set(key, 1), ArgumentError);
}

TEST_CASE("a feature whose record can't be opened goes on with a new one") {
  TestFolder folder;
  auto file = (folder.Path / "history.txt").string();
  // Makes a directory where the record's file belongs. As it isn't empty, a file can't simply be
  // renamed over it; it has to be moved away first.
  std::filesystem::create_directories(file + "/in the way");
  LogCapture log;
  auto store = std::make_shared<FileStore>(folder.Path, ".txt", std::make_shared<GenericEncoder>());
  CHECK(store->GetText("history") == "");
  store->SetText("history", "1");
  CHECK(!store->FailureOf("history"));
  CHECK(Files::Read(file) == "1");
  CHECK(std::filesystem::is_directory(file + ".damaged"));
}

TEST_CASE("emptying a store also takes a file that can't be read") {
  TestFolder folder;
  auto file = (folder.Path / "history.txt").string();
  // A link to itself: opening it fails for every user, which taking away permissions wouldn't
  // achieve for root.
  std::filesystem::create_symlink(file, file);
  LogCapture log;
  auto store = std::make_shared<FileStore>(folder.Path, ".txt", std::make_shared<GenericEncoder>());
  store->GetText("history");
  REQUIRE(store->FailureOf("history"));
  store->RemoveAll();
  // The folder is empty only if the link itself was removed, without following it.
  CHECK(std::filesystem::is_empty(folder.Path));
}

TEST_CASE("what can't be written is told once, stays in memory and is written when the game is left") {
  TestFolder folder;
  auto troubles = std::make_shared<SaveTroubles>();
  auto store = std::make_shared<FileStore>(folder.Path, ".txt", std::make_shared<GenericEncoder>(), troubles);
  // As long as a directory has this name, writing history.txt fails; removing it further down
  // makes writing possible again.
  auto obstacle = (folder.Path / "history.txt.unfinished").string();
  std::filesystem::create_directories(obstacle);
  LogCapture log;
  store->SetText("history", "1");
  CHECK(troubles->Take() == SaveTrouble::NotSaved);
  RunToEnd(store->SetTextAsync("history", "2"));
  // The second failure gives the player nothing new to hear, and the log keeps its single line for
  // both.
  CHECK(!troubles->Take());
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  CHECK(store->GetText("history") == "2");

  std::filesystem::remove(obstacle);
  // No save follows the removal of the obstacle, so the "2" in the file can only come from what
  // the store still held when the game was left.
  Engine::Lifecycle::Current().Quit();
  Engine::Lifecycle::Current().Reset();
  CHECK(Files::Read(folder.Path / "history.txt") == "2");
  CHECK(!store->FailureOf("history"));
}

TEST_CASE("a save in one property list") {
  TestFolder folder;
  auto path = folder.Path / "save.plist";
  auto open = [&] {
    return std::make_shared<SaveStore>(std::make_shared<PropertyListStorage>(path), std::make_shared<GenericEncoder>());
  };
  open()->SetText("PlayerData", R"({"name":"Ann & <Bob>"})");
  // This store is a new one: it must load PlayerData from the file before it writes, or the first
  // record would be gone.
  open()->SetText("UnsyncedData", "2");
  CHECK(open()->GetText("PlayerData") == R"({"name":"Ann & <Bob>"})");
  CHECK(open()->GetText("UnsyncedData") == "2");
  // Seconds since 1970 have ten digits from 2001 until 2286.
  CHECK(open()->GetText("SaveTimeStamp").size() == 10);

  // Covers an element that is its own value, a number after a space, and an empty text. The
  // missing end of the plist element does no harm.
  Files::Replace(path, "<plist><dict><key>a</key><true/><key>b</key> <integer>7</integer><key>c</key><string/></dict>");
  CHECK(open()->GetText("a") == "true");
  CHECK(open()->GetText("b") == "7");
  CHECK(open()->GetText("c") == "");
  Files::Replace(path, "half a fi");
  LogCapture log;
  CHECK(open()->GetText("a") == "");
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}
