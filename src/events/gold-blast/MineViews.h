#pragma once
#include "engine/input/Pointer.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "events/gold-blast/GoldBlastGame.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::GoldBlast {

/// A hole, and the mole in it.
class MoleView : public Engine::Component, public Engine::IPointerDown {
 public:
  Event<> Touched;
  void Show(Common::MoleStoneType stone);
  void Hide() { _animator->SetTrigger("Out"); }
  void ShowHit() { _animator->SetTrigger("Hit"); }

  void OnPointerDown(Engine::PointerEvent&) override { Touched(); }
  static void Describe(Fields<MoleView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _mole;
  std::vector<Engine::Sprite> _moles;  // by the stone that they carry
};

/// The cave with its holes, and the bar above them. Popups are placed below its node.
class MineCanvas : public Common::ViewWithButtons {
 public:
  Event<int> HoleTouched;
  Event<> PauseButtonClicked;

  int MoleHolesCount() const { return int(_moleHoles.size()); }
  /// Fails for a hole that isn't there.
  MoleView& GetHoleByIndex(int moleHoleIndex) const;
  void SetBarVisible(bool isVisible) { _playfieldMineUIHolder->SetActive(isVisible); }
  void UpdateTime(int seconds) { _timerText->Set(std::to_string(std::max(0, seconds))); }
  static void Describe(Fields<MineCanvas>& f);

 protected:
  void OnCreated() override;

 private:
  std::vector<Engine::Link<MoleView>> _moleHoles;
  Engine::Link<Engine::Node> _playfieldMineUIHolder;
  Engine::Link<Engine::Button> _pauseButton;
  Engine::Link<Engine::Text> _timerText;
  std::vector<Subscription> _touches;
};

/// A popup of the mine with one way on, one way out and an explanation.
class MinePopupView : public Common::UIWindow {
 public:
  Event<> AcceptClicked, RefuseClicked, HowToPlayButtonClicked;
  static void Describe(Fields<MinePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _acceptButton, _refuseButton, _howToPlayButton;
};

class GoldBlastHowToPlayView : public Common::ClosableWindow {
 public:
  static void Describe(Fields<GoldBlastHowToPlayView>& f) { f.Base<ClosableWindow>(); }
};

/// Counts down before a game.
class PlayfieldMineGameStartView : public Engine::Component {
 public:
  Task<> Play(CancellationToken token);
  static void Describe(Fields<PlayfieldMineGameStartView>& f) {
    f("_animator", &PlayfieldMineGameStartView::_animator);
  }

 private:
  Engine::Link<Engine::Animator> _animator;
};

}  // namespace Features::GoldBlast
