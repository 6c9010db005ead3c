#pragma once
#include "events/album/screen/AlbumViews.h"
#include "presentation/windows/ClosableWindow.h"

namespace Common {
class ShinyGraphicAnimator;
}
namespace Engine {
class ParticleSystem;
}

namespace Features::Collectibles::Album {

struct AlbumCardViewData {
  AlbumCardData Card;
  Engine::Sprite Picture;
};

/// The page of one set.
struct AlbumSetDetailsData {
  AlbumSetViewData Set;
  std::vector<AlbumCardViewData> Cards;
  int SetsAmount = 0;
  bool NeedPreview = false;  ///< the page opens; else it is turned
};

/// A part of the page that turns over to show something else.
class AlbumFadedChangeView : public Engine::Component {
 public:
  /// The content is changed while it can't be seen.
  Task<> Animate(bool isPreview, std::function<void()> changeContent, CancellationToken token);
  void OnChanged();  ///< called by the animation
  static void Describe(Fields<AlbumFadedChangeView>& f);

 private:
  Link<Engine::Animator> _animator;
  std::function<void()> _changeContent;
};

class AlbumCardView : public Engine::Component {
 public:
  AlbumFadedChangeView& FadedChangeView() const { return *_fadedChangeView; }
  void InitView(const AlbumCardViewData& data);
  void PlayShiny() const;
  static void Describe(Fields<AlbumCardView>& f);

 private:
  Link<Engine::Image> _frame, _cardGraphic;
  std::vector<Engine::Sprite> _frames;  // of a missing card, then by rarity
  Link<Engine::Node> _newLabel;
  Link<Engine::Text> _cardName;
  Engine::vec4 _nameColor{1}, _missingNameColor{1};
  std::vector<Link<Engine::Image>> _rarityPoints;
  Engine::Sprite _rarityPoint, _missingRarityPoint;
  Link<AlbumFadedChangeView> _fadedChangeView;
  Link<Common::ShinyGraphicAnimator> _shinyGraphicAnimator;
  bool _isOwned = false;
};

/// The popup that shows the cards of one set.
class AlbumInnerPagePopupView : public Common::ClosableWindow {
 public:
  Event<> RightArrowClicked, LeftArrowClicked;
  Engine::Node& PrizeTransform() const { return *_prize; }
  /// Shows the page part by part; ends when all have come.
  Task<> ShowPage(AlbumSetDetailsData data, CancellationToken token);
  static void Describe(Fields<AlbumInnerPagePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Link<Engine::Button> _rightArrowButton, _leftArrowButton;
  Link<AlbumSetBaseView> _setView;
  Link<AlbumFadedChangeView> _setChange, _prizeChange;
  Link<Engine::Node> _prize, _prizeOffered, _prizeWon;
  Link<Engine::ParticleSystem> _starParticles;
  Link<Engine::Text> _creditsText, _counter;
  std::vector<Link<AlbumCardView>> _albumCardViews;
  float _cardAnimationStepInterval = 0.02f;  // seconds; the arrows wait for the last card
};

}  // namespace Features::Collectibles::Album
