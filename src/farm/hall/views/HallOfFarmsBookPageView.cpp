/*
 * Switches the parts of a book page between its looks: hidden, empty with a title, blank, or a
 * chapter with its photo. The page view decides which parts are active and sets the title and the
 * description, then hands the photo and the chapter's name to the snapshot view, which picks the
 * plain or the golden frame. Pages are used again for other chapters, so each look also switches
 * off what another may have left on.
 */
#include "farm/hall/views/HallOfFarmsBookPageView.h"

#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace Features::HallOfFarms {

using Snapshot = Ref<const Common::TileTexture>;

// The strings are the keys under which the links are registered, so each must agree with the data
// that fills them.
void HallOfFarmsBookPageSnapshotView::Describe(Fields<HallOfFarmsBookPageSnapshotView>& f) {
  f("_snapshot", &HallOfFarmsBookPageSnapshotView::_snapshot);
  f("_defaultFrame", &HallOfFarmsBookPageSnapshotView::_defaultFrame);
  f("_recompletionFrame", &HallOfFarmsBookPageSnapshotView::_recompletionFrame);
  f("_ribbon", &HallOfFarmsBookPageSnapshotView::_ribbon);
  f("_defaultDecor", &HallOfFarmsBookPageSnapshotView::_defaultDecor);
  f("_recompletionDecor", &HallOfFarmsBookPageSnapshotView::_recompletionDecor);
  f("_chapterName", &HallOfFarmsBookPageSnapshotView::_chapterName);
}

void HallOfFarmsBookPageSnapshotView::SetStyle(Style style) {
  // Each change of style removes the ribbon, so EnableRibbon() has to come after the snapshot has
  // been enabled.
  _ribbon->SetActive(false);
  // The plain frame is an image and is switched as a component, while the other parts are whole
  // nodes.
  _defaultFrame->SetEnabled(style == Style::Default);
  _defaultDecor->SetActive(style == Style::Default);
  _recompletionFrame->SetActive(style == Style::Recompletion);
  _recompletionDecor->SetActive(style == Style::Recompletion);
}

void HallOfFarmsBookPageSnapshotView::EnableDefaultSnapshot(Snapshot snapshot, const std::string& chapterName) {
  SetStyle(Style::Default);
  _chapterName->Set(chapterName);
  SetSnapshotImage(std::move(snapshot));
}

void HallOfFarmsBookPageSnapshotView::EnableRecompletionSnapshot(Snapshot snapshot, const std::string& chapterName) {
  SetStyle(Style::Recompletion);
  _chapterName->Set(chapterName);
  SetSnapshotImage(std::move(snapshot));
}

void HallOfFarmsBookPageSnapshotView::SetSnapshotImage(Snapshot snapshot) {
  // Without a picture the graphic is switched off, so the photo of a former chapter does not show
  // in the new frame. A later call with a picture switches it on again.
  _snapshot->SetEnabled(snapshot != nullptr);
  if (snapshot) _snapshot->SetTexture(std::move(snapshot));
}

void HallOfFarmsBookPageView::Describe(Fields<HallOfFarmsBookPageView>& f) {
  f("_emptyPage", &HallOfFarmsBookPageView::_emptyPage);
  f("_chapterId", &HallOfFarmsBookPageView::_chapterId);
  f("_chapterDescription", &HallOfFarmsBookPageView::_chapterDescription);
  f("_snapshotView", &HallOfFarmsBookPageView::_snapshotView);
}

// Also runs when the page is created, so it accepts links that are not set. The methods that fill
// the page need them.
void HallOfFarmsBookPageView::HidePage() {
  if (_emptyPage) _emptyPage->SetActive(false);
  if (_snapshotView) _snapshotView->Owner().SetActive(false);
}

void HallOfFarmsBookPageView::EnableEmptyPage(const std::string& title) {
  _snapshotView->Owner().SetActive(false);
  _chapterDescription->Owner().SetActive(false);
  _emptyPage->SetActive(true);
  // The title has its own field outside the empty-page node and is set for empty pages and
  // chapters alike.
  _chapterId->Set(title);
}

void HallOfFarmsBookPageView::EnableBlankPage() {
  EnableEmptyPage("");
  // Must follow the call above, which switches this node on. The call is used for hiding the photo
  // and the description.
  _emptyPage->SetActive(false);
}

// The part that both kinds of snapshot share. It undoes an empty page and leaves the chapter's
// name to the snapshot view.
void HallOfFarmsBookPageView::ShowWords(const HallOfFarmsChapterWords& words) {
  _emptyPage->SetActive(false);
  _snapshotView->Owner().SetActive(true);
  _chapterDescription->Owner().SetActive(true);
  _chapterId->Set(words.Title);
  _chapterDescription->Set(words.Description);
}

void HallOfFarmsBookPageView::EnableDefaultSnapshot(Snapshot snapshot, const HallOfFarmsChapterWords& words) {
  // The snapshot's node is made active first, then its style and picture are set.
  ShowWords(words);
  _snapshotView->EnableDefaultSnapshot(std::move(snapshot), words.Name);
}

void HallOfFarmsBookPageView::EnableRecompletionSnapshot(Snapshot snapshot, const HallOfFarmsChapterWords& words) {
  ShowWords(words);
  _snapshotView->EnableRecompletionSnapshot(std::move(snapshot), words.Name);
}

}  // namespace Features::HallOfFarms
