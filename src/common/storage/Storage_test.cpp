/*
 * Checks the storages and the entity store on real files in a test folder. The cases cover the
 * escaping of keys, the difference between a stored entity and a saved list, and a cache whose
 * disk refuses reads, writes and removals. Several steps change files behind the storage's back to
 * cause the damage.
 */
#include <doctest/doctest.h>

#include <filesystem>

#include "base/Files.h"
#include "base/FullDisk.h"
#include "base/LogCapture.h"
#include "base/TestFolder.h"
#include "common/storage/EntityStore.h"

using namespace Common;

namespace {
struct Entry {
  std::string Id;
  int Value = 0;
  static void Describe(Fields<Entry>& f) {
    f("Id", &Entry::Id);
    f("Value", &Entry::Value);
  }
};
// The order of the members matters: each is made from the one before it.
struct Stored {
  TestFolder Place;
  std::string Folder = Place.Path;
  Ref<IPersistentStorage> Storage = std::make_shared<FilePersistentStorage>(Folder);
};
}  // namespace

TEST_CASE_FIXTURE(Stored, "no key leads out of the folder, and none shares another's file") {
  // The list pairs keys with the escaped names of others: ".." is kept in "%2E.", so the key
  // "%2E." must go to "%252E.".
  std::vector<std::string> keys = {"a", "a/b", "a%2Fb", "a%252Fb", "../a", "..", ".", "%2E.", "100%"};
  for (auto& key : keys) Storage->StoreData(key, key);
  for (auto& key : keys) CHECK(Storage->RestoreData<std::string>(key) == key);
  CHECK(Files::List(Folder).size() == keys.size());
  CHECK(Files::Read(Folder + "/100%"));
  CHECK(Storage->RemoveData("../a"));
  CHECK_FALSE(Storage->RemoveData("../a"));
  CHECK(Storage->RestoreData<std::string>("../a") == std::nullopt);
}

TEST_CASE_FIXTURE(Stored, "entities are found again after a save") {
  {
    EntityStore<Entry> store(Storage, "p");
    CHECK(store.Store({"42", 1}));
    CHECK_FALSE(store.Store({"42", 2}));
    store.Store({"43", 3});
    store.Save();
    // This comes after Save, so the entity has a file but isn't in the saved list. That is why the
    // second store finds two entities, not three.
    store.Store({"44", 4});
    CHECK(store.Get("42")->Value == 2);
    CHECK_FALSE(store.Delete("45"));
  }
  CHECK(Files::List(Folder, "_*") == std::vector<std::string>{"_e_p42", "_e_p43", "_e_p44", "_k_p"});
  EntityStore<Entry> store(Storage, "p");
  CHECK(store.GetAll().size() == 2);
  CHECK_FALSE(store.Get("44"));
  CHECK(store.Delete("42"));
  CHECK_FALSE(store.Get("42"));
  CHECK_FALSE(Files::Read(Folder + "/_e_p42"));

  LogCapture log;
  // Broken JSON in the one entity left: it is skipped with a warning, and GetAll doesn't throw.
  Files::Replace(Folder + "/_e_p43", "{");
  CHECK(store.GetAll().empty());
  CHECK(log.Lines(LogLevel::Warning).size() == 1);
}

TEST_CASE_FIXTURE(Stored, "a cache lasts for this run where the disk fails, and an unreadable list counts as missing") {
  Storage = std::make_shared<CacheStorage>(Folder);
  // A folder in place of the list's file makes reading the list fail, so the store starts empty.
  std::filesystem::create_directories(Folder + "/_k_p");
  EntityStore<Entry> store(Storage, "p");
  store.Store({"42", 1});
  {
    FullDisk full;
    store.Store({"42", 2});
    store.Store({"43", 3});
    store.Save();
  }
  CHECK(store.GetAll().size() == 2);
  // The file still holds 1 from before the disk was full; the 2 comes from memory.
  CHECK(store.Get("42")->Value == 2);
  CHECK(store.Delete("43"));

  store.Store({"44", 4});
  std::filesystem::remove(Folder + "/_e_p44");
  // A folder with something in it can't be deleted like a file, yet the key has to read as missing
  // afterwards.
  std::filesystem::create_directories(Folder + "/_e_p44/in the way");
  CHECK(store.Delete("44"));
  CHECK(!Storage->Read("_e_p44"));
}
