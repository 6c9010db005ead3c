/*
 * Connects the mine's views to their engine components and turns raw touches into events. Each
 * Describe pairs a string name with a member, and the OnCreated methods then subscribe to the
 * members described. A touch on a mole reaches the canvas, which reports it as the index of a
 * hole, and the same index leads back to the mole through GetHoleByIndex.
 */
#include "events/gold-blast/MineViews.h"

#include "base/Errors.h"
#include "common/animation/AnimatorTasks.h"

namespace Features::GoldBlast {

void MoleView::Describe(Fields<MoleView>& f) {
  f("_animator", &MoleView::_animator);
  f("_mole", &MoleView::_mole);
  f("_moles", &MoleView::_moles);
}
void MoleView::Show(Common::MoleStoneType stone) {
  // A stone without a sprite makes at() throw std::out_of_range before the animation starts.
  _mole->SetPicture(_moles.at(size_t(stone)));
  _animator->SetTrigger("In");
}

void MineCanvas::Describe(Fields<MineCanvas>& f) {
  f("_moleHoles", &MineCanvas::_moleHoles);
  f("_playfieldMineUIHolder", &MineCanvas::_playfieldMineUIHolder);
  f("_pauseButton", &MineCanvas::_pauseButton);
  f("_timerText", &MineCanvas::_timerText);
}
void MineCanvas::OnCreated() {
  Bind(_pauseButton, PauseButtonClicked);
  for (int hole = 0; auto& mole : _moleHoles) {
    // Captures the index by value, so that the third mole keeps reporting 2 while the loop counts
    // on.
    _touches.push_back(mole->Touched.Subscribe(this, [this, hole] { HoleTouched(hole); }));
    ++hole;
  }
  SetBarVisible(false);
}
MoleView& MineCanvas::GetHoleByIndex(int moleHoleIndex) const {
  // Tested as int, because -1 converted to size_t would become a huge index.
  if (moleHoleIndex < 0 || moleHoleIndex >= MoleHolesCount()) {
    throw ArgumentError("Index of mole hole is wrong.", "moleHoleIndex");
  }
  return *_moleHoles[size_t(moleHoleIndex)];
}

void MinePopupView::Describe(Fields<MinePopupView>& f) {
  f("_acceptButton", &MinePopupView::_acceptButton);
  f("_refuseButton", &MinePopupView::_refuseButton);
  f("_howToPlayButton", &MinePopupView::_howToPlayButton);
}
void MinePopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_acceptButton, AcceptClicked);
  Bind(_refuseButton, RefuseClicked);
  Bind(_howToPlayButton, HowToPlayButtonClicked);
}

Task<> PlayfieldMineGameStartView::Play(CancellationToken token) {
  return TriggerAsync(_animator, "Show", std::move(token), Common::Sample::Now);
}

}  // namespace Features::GoldBlast
