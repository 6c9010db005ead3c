#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/graphics/Sprite.h"

namespace Engine {
class Animator;
class Button;
class Image;
class Slider;
class Text;
}  // namespace Engine

namespace Features::Farm {

/// The gift at the bar's end: the chapter's reward.
class FarmProgressBarGiftView : public Engine::Component {
 public:
  Task<> Show(CancellationToken token) { return Play("GiftShow", std::move(token)); }
  Task<> Shake(CancellationToken token) { return Play("GiftShake", std::move(token)); }
  Task<> Hide(CancellationToken token) { return Play("GiftHide", std::move(token)); }
  static void Describe(Fields<FarmProgressBarGiftView>& f);

 private:
  Task<> Play(const char* trigger, CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
};

/// The current chapter, and how many of its tasks are done.
class FarmProgressBarView : public Common::ViewWithButtons {
 public:
  Event<> InfoButtonClick, ProgressBarButtonClick;

  FarmProgressBarGiftView& GiftView() const { return *_giftView; }
  Engine::Node& GetRectTransform() const;

  /// Shows the bar of a new chapter.
  Task<> Show(CancellationToken token);
  /// The animation calls UpdateProgressText.
  Task<> PlayChangeValueAnimation(int newAmount, int max, CancellationToken token);
  void UpdateProgressText();
  void SetProgress(int amount, int max);
  void SetCompleted(bool isCompleted);
  /// The season is done: a word takes the place of the numbers.
  Task<> SetAllCompleted();
  void SetChapterNumberText(int chapterId);
  void SetChapterIcon(const Engine::Sprite& sprite);

  static void Describe(Fields<FarmProgressBarView>& f);

 protected:
  void OnCreated() override;

 private:
  float Share() const { return _max > 0 ? float(_amount) / float(_max) : 0; }

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _infoButton, _progressBarButton;
  Engine::Link<Engine::Slider> _slider;
  Engine::Link<Engine::Text> _chapterNumber, _progressText;
  Engine::Link<FarmProgressBarGiftView> _giftView;
  Engine::Link<Engine::Image> _chapterIcon;
  Engine::Link<Engine::Node> _chapterNumberText;  // holds the number

  int _amount = 0, _max = 0;
};

}  // namespace Features::Farm
