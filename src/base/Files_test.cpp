/*
 * Runs the file functions on real files below a test folder. Besides the plain cases it provokes
 * failures: a folder in the file's place, a path that can't be made, a full disk and a process
 * killed while it writes. Content written before the failure must still be whole.
 */
#include "base/Files.h"

#include <doctest/doctest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "base/Errors.h"
#include "base/FullDisk.h"
#include "base/TestFolder.h"

namespace {
struct Folder : TestFolder {
  std::string operator/(const std::string& name) const { return Path / name; }
};
}  // namespace

TEST_CASE_FIXTURE(Folder, "files are written, listed, read and deleted") {
  auto& folder = *this;
  // Written out of order, so that the listing below shows that List sorts.
  Files::Replace(folder / "new/save_2.json", "two");
  Files::Replace(folder / "new/save_1.json", "one");
  Files::Replace(folder / "new/other.txt", "");
  Files::Replace(folder / "new/save_1.json", "1");
  CHECK(Files::List(folder / "new", "save_*.json") == std::vector<std::string>{"save_1.json", "save_2.json"});
  CHECK(Files::Read(folder / "new/save_1.json") == "1");
  CHECK(Files::Read(folder / "new/other.txt") == "");
  CHECK(Files::Delete(folder / "new/save_1.json"));
  CHECK_FALSE(Files::Delete(folder / "new/save_1.json"));
  CHECK(Files::Read(folder / "new/save_1.json") == std::nullopt);
  CHECK(Files::List(folder / "missing").empty());
}

TEST_CASE_FIXTURE(Folder, "the tail of a text begins with a whole character") {
  auto& folder = *this;
  // Ten bytes, with a two-byte character before the last. The literal is split because \xA9
  // followed by 9 would be read as one longer escape.
  Files::Replace(folder / "log",
                 "0123456\xC3\xA9"
                 "9");
  // The last two bytes begin in the middle of that character, so its lone second byte turns into
  // U+FFFD.
  for (auto [bytes, text] : {std::pair(0, ""),
                             {1, "9"},
                             {2,
                              "\xEF\xBF\xBD"
                              "9"},
                             {3,
                              "\xC3\xA9"
                              "9"}}) {
    CHECK(Files::ReadTail(folder / "log", size_t(bytes)) == text);
  }
  CHECK(Files::ReadTail(folder / "log", 100).size() == 10);
  CHECK(Files::ReadTail(folder / "none", 100) == "");
}

TEST_CASE_FIXTURE(Folder, "a write that fails says why and keeps the old file") {
  auto& folder = *this;
  // Makes "save" a folder, so the rename over it fails only after the new content was written.
  Files::Replace(folder / "save/inner", "old");
  CHECK_THROWS_WITH_AS(Files::Replace(folder / "save", "new"), doctest::Contains("Is a directory"), Error);
  // The message names the path that was asked for, without the ending of the file beside it.
  CHECK_THROWS_WITH_AS(Files::Replace("/proc/none/save", "new"), doctest::Contains("\"/proc/none/save\""), Error);
  CHECK(Files::List(folder.Path).empty());
  CHECK(Files::Read(folder / "save/inner") == "old");
}

TEST_CASE_FIXTURE(Folder, "what is appended is there whole or not at all, and for its owner alone") {
  auto& folder = *this;
  auto file = folder / "new/lines";
  Files::Append(file, "one");
  {
    // Lasts only for this block, so the next append works and shows that nothing of "two" stayed.
    FullDisk full;
    CHECK_THROWS_AS(Files::Append(file, "two"), Error);
  }
  Files::Append(file, "three");
  CHECK(Files::Read(file) == "onethree");
  CHECK(std::filesystem::status(file).permissions() == std::filesystem::perms(0600));
}

TEST_CASE_FIXTURE(Folder, "a process killed while it writes leaves the old or the new file whole") {
  auto path = *this / "save";
  constexpr size_t kSize = 3'000'000;
  Files::Replace(path, std::string(kSize, 'a'));
  for (int round = 0; round < 30; ++round) {
    auto outlives = round % 2 ? Files::Outlives::Crash : Files::Outlives::PowerCut;
    int ready[2];
    REQUIRE(::pipe(ready) == 0);
    pid_t writer = ::fork();
    if (writer == 0) {
      // Runs until it is killed. Each version consists of a single letter, so a mixture of two
      // would show.
      for (char letter = 'b';; letter = letter == 'z' ? 'a' : char(letter + 1)) {
        std::string content(kSize, letter);
        // One byte announces each Replace; when the third arrives, the first two have returned.
        if (::write(ready[1], "", 1) != 1) ::_exit(1);
        Files::Replace(path, content, outlives);
      }
    }
    // Two versions are written, the third has begun; how far it gets differs from round to round.
    char begun[3];
    for (char& one : begun) REQUIRE(::read(ready[0], &one, 1) == 1);
    ::usleep(useconds_t(round * 50));
    ::kill(writer, SIGKILL);
    ::waitpid(writer, nullptr, 0);
    ::close(ready[0]);
    ::close(ready[1]);

    auto content = Files::Read(path);
    REQUIRE(content);
    REQUIRE(content->size() == kSize);
    REQUIRE(content->find_first_not_of(content->front()) == std::string::npos);
  }
}
