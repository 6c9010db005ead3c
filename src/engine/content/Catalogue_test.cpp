#include "engine/content/Catalogue.h"

#include <doctest/doctest.h>
#include <turbojpeg.h>

#include <fstream>

#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/SoundStream.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace {

// The stream is a temporary, so the file is flushed and closed when this returns, and a catalogue
// or Bundle may read it at once. A file that exists is overwritten. The folders are made first
// because a stream doesn't create them.
void WriteBytes(const fs::path& file, std::string_view bytes) {
  fs::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary) << bytes;
}
// A file that can't be opened gives an empty string, not an error.
std::string Read(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

/// A shop of two bundles: "farm" with the atlas Animals and a text, "sea" with a long text that has to be downloaded.
struct Shelf {
  TestFolder Folder;
  fs::path Root = Folder.Path;
  std::string Sea = std::string(300000, '~') + "fish";
  std::vector<std::string> News;
  // The handlers in here write to News through this, so a Shelf must stay where it is while a
  // catalogue that it opened can still raise events.
  std::vector<Subscription> Listening;

  Shelf() {
    ImageData animals;
    // One page of 2 x 2 pixels at 4 bytes each: just the 16 bytes "0123456789abcdef" that are
    // packed below.
    animals.Pages.push_back({2, 2, {}, {}, {}});
    // The sprites are added in order of name, which ImageData::Find needs for its binary search.
    animals.Sprites.push_back({.Name = "cow", .Rect = {0, 0, 1, 2}, .Width = 3, .Height = 4});
    animals.Sprites.push_back({.Name = "pig", .Rect = {1, 0, 1, 1}, .Width = 1, .Height = 1});
    BundleWriter farm;
    farm.Add("Song", AssetKind::File, {Pack("moo", Packing::Fast)});
    farm.Add("Animals", AssetKind::Image,
             {Pack(WriteImageHead(animals), Packing::None), Pack("0123456789abcdef", Packing::Fast)});
    BundleWriter sea;
    sea.Add("Waves", AssetKind::File, {Pack(Sea, Packing::Small)});
    std::string farmFile = farm.Finish(), seaFile = sea.Finish();
    WriteBytes(Root / "installed/farm.bundle", farmFile);
    // It lies only in the remote folder, so the first use of Waves needs a download.
    WriteBytes(Root / "remote/sea.bundle", seaFile);
    // Size and hash are taken from the finished files. A test that changes a bundle afterwards
    // leaves this list as it is, so that the two no longer agree.
    WriteBytes(
        Root / "installed/catalogue",
        WriteCatalogue({{"farm.bundle",
                         farmFile.size(),
                         HashBytes(farmFile.data(), farmFile.size()),
                         {"Land"},
                         {"Animals", "Song"}},
                        {"sea.bundle", seaFile.size(), HashBytes(seaFile.data(), seaFile.size()), {}, {"Waves"}}}));
  }

  // Every catalogue of one Shelf uses the same folders, so a second one finds what the first has
  // downloaded. All of them add to the same News.
  Task<Ref<Catalogue>> Open(ContentPlaces places = {}) {
    places.Installed = Root / "installed";
    places.Cache = Root / "cache";
    if (places.Remote.empty()) places.Remote = (Root / "remote").string();
    auto catalogue = std::make_shared<Catalogue>(places);
    auto listen = [&](auto& event, std::string what) {
      // The trailing pack lets one handler serve events with one text and with two. Only the file
      // name is logged, which makes a path and an address look alike.
      Listening.push_back(event.Subscribe([this, what](std::string place, auto...) {
        News.push_back(what + " " + fs::path(place).filename().string());
      }));
    };
    listen(catalogue->BundleStartedLoading, "loading");
    listen(catalogue->BundleLoaded, "loaded");
    listen(catalogue->BundleUnloaded, "unloaded");
    listen(catalogue->DownloadStarted, "downloading");
    listen(catalogue->DownloadFinished, "downloaded");
    listen(catalogue->DownloadFailed, "failed");
    co_await catalogue->Initialize();
    co_return catalogue;
  }
};

template <class T>
Task<std::string> FailureOf(const AssetHandle<T>& handle) {
  try {
    co_await handle;
  } catch (const ContentError& e) {
    co_return e.what();
  }
  co_return "";
}

}  // namespace

TEST_CASE("keys name assets, parts of them and labels") {
  Shelf shelf;
  RunToEnd([&]() -> Task<> {
    auto catalogue = co_await shelf.Open();
    CHECK(catalogue->Has("Animals"));
    CHECK(catalogue->Has("Animals[cow]"));
    CHECK(catalogue->Has("Land"));
    CHECK_FALSE(catalogue->Has("Sky"));
    CHECK(catalogue->KeysOf("Land") == std::vector<std::string>{"Animals", "Song"});

    auto pig = co_await catalogue->Load<SpriteData>("Animals[pig]");
    CHECK(pig->Info->Name == "pig");
    // The pig lies at X 1, Y 0 of a page 2 wide, so its first byte is (0 * 2 + 1) * 4 = 4.
    CHECK(pig->Image->Pages[0].Pixels[4] == '4');
    CHECK((co_await catalogue->Load<FileData>("Song"))->Text == "moo");
    // Three failures from different steps: the atlas lacks the part, the list lacks the key, and
    // the asset is of another kind than the type asked for.
    CHECK(co_await FailureOf(catalogue->Load<SpriteData>("Animals[hen]")) == "Animals has no sprite hen.");
    CHECK(co_await FailureOf(catalogue->Load<FileData>("Sky")) == "There is no asset Sky.");
    CHECK(co_await FailureOf(catalogue->Load<SoundData>("Song")) == "Song is no sound.");
  }());
}

TEST_CASE("uses share one load, and the last one to go unloads the bundle") {
  Shelf shelf;
  RunToEnd([&]() -> Task<> {
    auto catalogue = co_await shelf.Open();
    auto first = catalogue->Load<FileData>("Song"), second = catalogue->Load<FileData>("Song");
    auto cow = catalogue->Load<SpriteData>("Animals[cow]");
    // Nothing was awaited since the loads were started, so the main thread has had no chance to
    // end them.
    CHECK_FALSE(first.IsDone());
    auto text = co_await first;
    co_await cow;
    // Compares pointers: both handles give the same object, not equal copies.
    CHECK(second.Result() == text);
    first.Release();
    CHECK_FALSE(first.IsValid());
    second.Release();
    // Both uses of Song are gone, but the cow still holds its atlas, and that the bundle. So there
    // is no "unloaded" yet.
    CHECK(shelf.News == std::vector<std::string>{"loading farm.bundle", "loaded farm.bundle"});
    cow.Release();
    CHECK(shelf.News.back() == "unloaded farm.bundle");
    // The result outlives the bundle that it came from.
    CHECK(text->Text == "moo");
    co_await catalogue->Load<FileData>("Song");
    // The temporary handle goes at the end of the statement above, so the bundle was loaded and
    // unloaded once more: 3 + 3 entries.
    CHECK(shelf.News.size() == 6);
  }());
}

TEST_CASE("a bundle is downloaded once, when it is needed, and found again later") {
  Shelf shelf;
  RunToEnd([&]() -> Task<> {
    // An older download of the same bundle, with another hash in its name. It has to be gone once
    // the new one has arrived.
    WriteBytes(shelf.Root / "cache/sea-0123456789abcdef.bundle", "of last year");
    auto catalogue = co_await shelf.Open();
    auto size = std::int64_t(fs::file_size(shelf.Root / "remote/sea.bundle"));
    // Waves counts once though it is named twice, Song is installed, and Sky has no content, so
    // only sea.bundle is left.
    CHECK(catalogue->DownloadSize({"Waves", "Waves", "Song", "Sky"}) == size);
    auto waves = catalogue->Load<FileData>("Waves");
    // Joins the download that the load has started: News below has a single "downloading".
    auto download = catalogue->StartDownload({"Waves", "Song"});
    co_await download->Done;
    CHECK(download->Status().DownloadedBytes == size);
    CHECK(download->Status().TotalBytes == size);
    CHECK((co_await waves)->Text == shelf.Sea);
    CHECK(shelf.News == std::vector<std::string>{"downloading sea.bundle", "loading sea.bundle",
                                                 "downloaded sea.bundle", "loaded sea.bundle"});
    CHECK(std::distance(fs::directory_iterator(shelf.Root / "cache"), {}) == 1);
    // Without the server, the second catalogue can get Waves only from the cache.
    fs::remove_all(shelf.Root / "remote");
    auto later = co_await shelf.Open();
    CHECK(later->DownloadSize({"Waves"}) == 0);
    CHECK((co_await later->Load<FileData>("Waves"))->Text == shelf.Sea);
    auto nothing = later->StartDownload({"Waves"});
    // With nothing to fetch the download is done at once, without being awaited.
    CHECK(nothing->Status().IsDone);
  }());
}

TEST_CASE("a failed or damaged download leaves nothing behind and can be tried again") {
  Shelf shelf;
  RunToEnd([&]() -> Task<> {
    int tries = 0;
    ContentPlaces places{.Remote = "https://example.org/content"};
    // The first try fails, the second delivers a file with one flipped bit, and the third a sound
    // one. Each step below uses up one try, so an added load or download would shift them.
    places.Fetch = [&](std::string address, fs::path file, std::function<void(std::int64_t)> arrived) -> Task<> {
      CHECK(address == "https://example.org/content/sea.bundle");
      std::string bytes = Read(shelf.Root / "remote/sea.bundle");
      if (++tries == 1) throw ContentError("offline");
      if (tries == 2) bytes[bytes.size() / 2] ^= 1;
      WriteBytes(file, bytes);
      arrived(std::int64_t(bytes.size()));
      co_return;
    };
    auto catalogue = co_await shelf.Open(places);
    CHECK((co_await FailureOf(catalogue->Load<FileData>("Waves"))).ends_with("offline"));
    CHECK(catalogue->DamagedBundle() == "sea.bundle");
    auto download = catalogue->StartDownload({"Waves"});
    // Done completes after a failure too, so awaiting it doesn't throw; what went wrong is in
    // Failure.
    co_await download->Done;
    CHECK(MessageOf(download->Failure) == "The download of https://example.org/content/sea.bundle is damaged.");
    // The damaged file must not stay, or a later load would take it for a finished download.
    CHECK(fs::is_empty(shelf.Root / "cache"));
    CHECK(catalogue->DownloadSize({"Waves"}) > 0);
    CHECK((co_await catalogue->Load<FileData>("Waves"))->Text == shelf.Sea);
    CHECK(std::ranges::count(shelf.News, "failed sea.bundle") == 2);
  }());
}

TEST_CASE("a damaged bundle is fetched anew, and read as far as it is sound where it can't be") {
  Shelf shelf;
  fs::path file = shelf.Root / "installed/farm.bundle";
  std::string good = Read(file), bad = good, reason;
  bool isSongSound = false;
  // The test body runs once for each subcase, with a new Shelf each time.
  SUBCASE("in its list") {
    bad.at(20) ^= 1;
    reason = "is damaged";
  }
  SUBCASE("in an asset") {
    // Only the pixels of Animals are hit, so Song in the same file can still be read. at() throws
    // if the pixels aren't found as plain bytes.
    bad.at(good.find("0123456789abcdef")) ^= 1;
    reason = "can't be read";
    isSongSound = true;
  }
  SUBCASE("a part is missing") {
    bad.resize(good.size() / 2);
    reason = "is not whole";
  }
  WriteBytes(file, bad);
  RunToEnd([&]() -> Task<> {
    auto catalogue = co_await shelf.Open();
    auto song = catalogue->Load<FileData>("Song");
    // The server has no farm.bundle yet, so mending fails and the damaged file is read again.
    auto first = co_await FailureOf(catalogue->Load<ImageData>("Animals"));
    CHECK(first.contains(reason));
    // Song must fail in just those cases where the damage reaches beyond Animals.
    CHECK(song.IsFailed() != isSongSound);
    CHECK(catalogue->DamagedBundle() == "farm.bundle");

    WriteBytes(shelf.Root / "remote/farm.bundle", good);
    // Both sprites and then Song need the mended bundle, yet it may be fetched only once.
    auto cow = catalogue->Load<SpriteData>("Animals[cow]"), pig = catalogue->Load<SpriteData>("Animals[pig]");
    co_await cow;
    co_await pig;
    CHECK((co_await catalogue->Load<FileData>("Song"))->Text == "moo");
    CHECK(std::ranges::count(shelf.News, "downloaded farm.bundle") == 1);
    CHECK(catalogue->DamagedBundle() == "");
  }());
}

TEST_CASE("damaged bundles are refused, wherever the damage is") {
  Shelf shelf;
  fs::path good = shelf.Root / "installed/farm.bundle", bad = shelf.Root / "bad.bundle";
  std::string bytes = Read(good);
  // Passes when the bundle can't be opened at all or when at least one of its assets is refused.
  // An exception other than ContentError ends the test.
  auto survives = [&](std::string_view damaged) {
    WriteBytes(bad, damaged);
    auto bundle = Bundle::Open(bad);
    if (!bundle) return;
    int refused = 0;
    for (auto& key : bundle->Keys()) {
      try {
        AssetData asset = bundle->Read(key);
        // Read only hands out the blocks; damage in the head of a picture may show only when its
        // reader takes it apart.
        if (asset.Kind == AssetKind::Image) AssetReader<ImageData>::Read(asset);
      } catch (const ContentError&) {
        ++refused;
      }
    }
    CHECK(refused > 0);
  };
  // Tries every shorter length, from empty to one byte missing, and a change of two bits in every
  // single byte.
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    survives(std::string_view(bytes).substr(0, i));
    std::string flipped = bytes;
    flipped[i] = char(flipped[i] ^ 0x41);
    survives(flipped);
  }
  CHECK(Bundle::Open(shelf.Root / "nothing") == nullptr);
  CHECK(Bundle::Open(shelf.Root) == nullptr);
}

TEST_CASE("a bundle by path: what was taken from it outlives it, and a download is packed anew") {
  Shelf shelf;
  RunToEnd([&]() -> Task<> {
    fs::path packed = shelf.Root / "remote/sea.bundle", fresh = shelf.Root / "fresh.bundle";
    CHECK(co_await RepackBundle(packed, fresh));
    CHECK(Read(packed) != Read(fresh));
    auto bundle = Bundle::Open(fresh);
    auto waves = co_await bundle->Load<FileData>("Waves");
    // A key that the bundle lacks gives null here, where the catalogue would fail.
    CHECK(co_await bundle->Load<FileData>("Song") == nullptr);
    bundle = nullptr;
    fs::remove(fresh);
    CHECK(waves->Text == shelf.Sea);
    WriteBytes(packed, "no bundle");
    CHECK_FALSE(co_await RepackBundle(packed, fresh));
    // The file was removed above, so this shows that the failed call made no new one.
    CHECK_FALSE(fs::exists(fresh));
  }());
}

TEST_CASE("a test program keeps what it has read of older files, and sees what is written over them") {
  Shelf shelf;
  auto file = shelf.Root / "installed/farm.bundle";
  // Has to be called again after each write, since writing sets the time to now.
  auto makeOld = [&] { fs::last_write_time(file, fs::file_time_type::clock::now() - std::chrono::hours(1)); };
  auto song = [&] { return Bundle::Open(file)->Read("Song").Blocks[0].Bytes; };
  makeOld();
  // Compares addresses, not texts: the second Open has to find the memory that the first one read.
  CHECK(song().data() == song().data());
  auto bytes = Read(file);
  // Three bytes replace three, so the size stays the same. The changed text no longer fits what
  // the bundle recorded of it, and an error shows that the new file was read.
  WriteBytes(file, bytes.replace(bytes.rfind("moo"), 3, "baa"));
  makeOld();
  CHECK_THROWS_AS(song(), DamagedAsset);
}

TEST_CASE("a download is packed anew with whole pictures, however small they are shown") {
  Shelf shelf;
  fs::path packed = shelf.Root / "field.bundle", fresh = shelf.Root / "fresh.bundle";
  ImageData field;
  field.Pages.push_back({40, 40, {}, {}, {}});
  std::string pixels(40 * 40 * 4, 'g');
  BundleWriter writer;
  writer.Add("Field", AssetKind::Image, {Pack(WriteImageHead(field), Packing::None), Pack(pixels, Packing::Fast)});
  WriteBytes(packed, writer.Finish());

  PictureDetail::ChooseFor(720);
  // Repacking happens while small pictures are chosen, and must still keep all 40 * 40 * 4 = 6400
  // bytes.
  RunToEnd([&]() -> Task<> { CHECK(co_await RepackBundle(packed, fresh)); }());
  // Shows that the choice does shrink pages on reading; otherwise the last check would prove
  // nothing.
  CHECK(Bundle::Open(packed)->Read("Field").Blocks[1].Bytes.size() < pixels.size());
  PictureDetail::ChooseFor(1080);
  auto page = Bundle::Open(fresh)->Read("Field").Blocks[1].Bytes.size();
  CHECK(page == pixels.size());
}

TEST_CASE("picture files become images") {
  auto decode = [](std::string_view file) {
    return DecodePicture({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
  };
  // One pixel of half transparent orange.
  constexpr std::string_view png(
      "\211\120\116\107\015\012\032\012\000\000\000\015\111\110\104\122\000\000\000\001\000\000\000\001\010"
      "\006\000\000\000\037\025\304\211\000\000\000\015\111\104\101\124\170\234\143\370\337\300\320\000\000"
      "\006\001\002\000\015\074\217\051\000\000\000\000\111\105\116\104\256\102\140\202",
      70);
  auto pixel = decode(png);
  auto pixels = pixel->Pages[0].Pixels;
  // Colours come out multiplied by alpha: red 255 at alpha 128 gives 128.
  CHECK(std::vector(pixels.begin(), pixels.end()) == std::vector<std::uint8_t>{128, 64, 0, 128});

  std::vector<std::uint8_t> red(16 * 8 * 3);
  for (std::size_t i = 0; i < red.size(); i += 3) red[i] = 255;
  unsigned char* file = nullptr;
  unsigned long size = 0;
  tjhandle writer = tjInitCompress();
  // With a null file and size 0 the library allocates the output itself, hence tjFree below.
  tjCompress2(writer, red.data(), 16, 0, 8, TJPF_RGB, &file, &size, TJSAMP_444, 90, 0);
  auto photo = DecodePicture({file, size});
  CHECK(photo->Sprites[0].Width == 16);
  CHECK(photo->Pages[0].Height == 8);
  // JPEG is lossy, so the red needn't be exactly 255.
  CHECK(photo->Pages[0].Pixels[0] > 250);
  tjFree(file);
  tjDestroy(writer);

  // The cut file still has the PNG signature and fails in that decoder; the text below goes to the
  // JPEG one.
  CHECK_THROWS_AS(decode(png.substr(0, 40)), ContentError);
  CHECK_THROWS_AS(decode("no picture"), ContentError);
}

/// Says whether an asset of any kind has something in it.
struct Anything {
  bool HasContent = false;
};
// Load<Anything> makes its result through this, so it must stand before the first such call. Each
// kind goes through its own reader, and a kind without a line here counts as empty and fails the
// test.
template <>
struct Engine::AssetReader<Anything> {
  static Ref<Anything> Read(const AssetData& asset) {
    bool hasContent = false;
    if (asset.Kind == AssetKind::File) hasContent = !AssetReader<FileData>::Read(asset)->Text.empty();
    if (asset.Kind == AssetKind::Image) hasContent = !AssetReader<ImageData>::Read(asset)->Sprites.empty();
    if (asset.Kind == AssetKind::Sound) hasContent = AssetReader<SoundData>::Read(asset)->Seconds() > 0.05;
    return std::make_shared<Anything>(hasContent);
  }
};

TEST_CASE("sprites keep their distance on a page, or share a place") {
  RunToEnd([]() -> Task<> {
    auto catalogue = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
    co_await catalogue->Initialize();
    for (std::string atlas : {"Common_Cards", "Interface", "Small", "SDF"}) {
      auto image = co_await catalogue->Load<ImageData>(atlas);
      for (auto& a : image->Sprites) {
        for (auto& b : image->Sprites) {
          // Skips a sprite paired with itself as well as two that share a place.
          if (a.Page != b.Page || (a.Rect.X == b.Rect.X && a.Rect.Y == b.Rect.Y)) continue;
          // Four free pixels on one side are enough: a sprite from X 10 with width 20 ends at 30,
          // so its right neighbour may start at 34.
          bool isApart = a.Rect.X + a.Rect.Width + 4 <= b.Rect.X || b.Rect.X + b.Rect.Width + 4 <= a.Rect.X ||
                         a.Rect.Y + a.Rect.Height + 4 <= b.Rect.Y || b.Rect.Y + b.Rect.Height + 4 <= a.Rect.Y;
          if (!isApart) FAIL_CHECK(atlas, ": ", a.Name, " touches ", b.Name);
        }
      }
    }
  }());
}

TEST_CASE("everything in content/ can be loaded") {
  RunToEnd([]() -> Task<> {
    fs::path folder = FindInstalledContent();
    Shelf shelf;
    auto catalogue =
        std::make_shared<Catalogue>(ContentPlaces{folder, shelf.Root / "downloads", (folder / "remote").string()});
    co_await catalogue->Initialize();
    std::string list = Read(folder / "catalogue");
    for (auto& bundle : ReadCatalogue({reinterpret_cast<const std::uint8_t*>(list.data()), list.size()})) {
      for (auto& key : bundle.Keys) {
        if (key.ends_with("_ladder1")) continue;  // the same land as another key's
        CAPTURE(key);
        CHECK((co_await catalogue->Load<Anything>(key))->HasContent);
      }
    }
    auto heart = co_await catalogue->Load<SpriteData>("Common_Cards[heart]");
    CHECK(heart->Info->Width == 120);
    CHECK(catalogue->KeysOf("Map_46").size() >= 2);
  }());
}
