/*
 * Declares a page of the book and the photo that lies on it. Callers speak to the page, which
 * passes the ribbon and the picture on to its snapshot view. A page can be filled before its
 * picture is there: the words and the frame come first, and SetSnapshotImage() adds the photo
 * later.
 */
#pragma once
#include "presentation/graphics/Tiles.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Features::HallOfFarms {

/// What stands on the page of a completed chapter.
struct HallOfFarmsChapterWords {
  std::string Title, Name, Description;
};

/// The photo of a chapter, plain or in gold.
class HallOfFarmsBookPageSnapshotView : public Engine::Component {
 public:
  static void Describe(Fields<HallOfFarmsBookPageSnapshotView>& f);

  void EnableDefaultSnapshot(Ref<const Common::TileTexture> snapshot, const std::string& chapterName);
  void EnableRecompletionSnapshot(Ref<const Common::TileTexture> snapshot, const std::string& chapterName);
  // Call it after one of the two methods above, because they take the ribbon off.
  void EnableRibbon() { _ribbon->SetActive(true); }
  /// None: the frame stays empty until its picture has come.
  void SetSnapshotImage(Ref<const Common::TileTexture> snapshot);

 protected:
  // The empty braces give Style::None, so a new snapshot shows neither frame nor decor.
  void OnCreated() override { SetStyle({}); }

 private:
  // None has to stay first, since the braces in OnCreated() stand for the value 0.
  enum class Style { None, Default, Recompletion };
  void SetStyle(Style style);

  Engine::Link<Common::TileGraphic> _snapshot;
  Engine::Link<Engine::Image> _defaultFrame;
  Engine::Link<Engine::Node> _recompletionFrame, _ribbon, _defaultDecor, _recompletionDecor;
  Engine::Link<Engine::Text> _chapterName;
};

class HallOfFarmsBookPageView : public Engine::Component {
 public:
  static void Describe(Fields<HallOfFarmsBookPageView>& f);

  void HidePage();
  // For a page that has a title but no photo or description.
  void EnableEmptyPage(const std::string& title);
  void EnableBlankPage();  ///< behind the last chapter of an odd number
  void EnableDefaultSnapshot(Ref<const Common::TileTexture> snapshot, const HallOfFarmsChapterWords& words);
  void EnableRecompletionSnapshot(Ref<const Common::TileTexture> snapshot, const HallOfFarmsChapterWords& words);
  void EnableRibbon() { _snapshotView->EnableRibbon(); }
  // Changes the picture alone; the words, the style and the ribbon stay as they are.
  void SetSnapshotImage(Ref<const Common::TileTexture> snapshot) {
    _snapshotView->SetSnapshotImage(std::move(snapshot));
  }

 protected:
  void OnCreated() override { HidePage(); }
  // A page that is switched off forgets its look, so it does not come back with an old chapter and
  // must be filled again.
  void OnDisabled() override { HidePage(); }

 private:
  void ShowWords(const HallOfFarmsChapterWords& words);

  Engine::Link<Engine::Node> _emptyPage;
  Engine::Link<Engine::Text> _chapterId, _chapterDescription;
  Engine::Link<HallOfFarmsBookPageSnapshotView> _snapshotView;
};

}  // namespace Features::HallOfFarms
