#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/graphics/Sprite.h"
#include "events/album/model/AlbumDataProvider.h"

namespace Engine {
class Animator;
class Camera;
class CanvasGroup;
class Image;
class Slider;
class Text;
class TimelineDirector;
}  // namespace Engine

namespace Features::Collectibles::Album {

using Engine::Link;

struct AlbumSetViewData {
  AlbumSetData Set;
  Engine::Sprite Picture;
};

/// What a set looks like on a page of the album: its place there decides the colour.
struct AlbumSetRibbon {
  Engine::Sprite Picture;
  Engine::vec4 Outline{0};
  static void Describe(Fields<AlbumSetRibbon>& f);
};

/// A set with its picture, name and progress.
class AlbumSetBaseView : public Common::ViewWithButtons {
 public:
  void InitView(const AlbumSetViewData& data);
  static void Describe(Fields<AlbumSetBaseView>& f);

 private:
  Link<Engine::Image> _setImage, _ribbonImage;
  Link<Engine::Slider> _progressSlider;
  Link<Engine::Node> _completedHoop, _completedText;
  Link<Engine::Text> _setProgress, _setName;
  std::vector<AlbumSetRibbon> _ribbons;
};

/// A set on the album's first screen, to be tapped.
class AlbumMainScreenSetView : public AlbumSetBaseView {
 public:
  Event<const std::string&> Clicked;  ///< with the set's id
  void InitView(const AlbumSetViewData& data);
  const std::string& SetId() const { return _setId; }
  bool IsNewLabelEnabled() const;
  void SetNewLabel(bool isNew);
  static void Describe(Fields<AlbumMainScreenSetView>& f);

 protected:
  void OnCreated() override;

 private:
  Link<Engine::Button> _button;
  Link<Engine::Node> _newLabel, _completedLabel;
  std::string _setId;
};

/// The album's first screen: the open book, the grand prize and the buttons around them.
class AlbumCanvas : public Common::ViewWithButtons {
 public:
  static constexpr int MaxCrownsToShow = 99;
  Event<> ExitButtonClicked, InfoButtonClicked, GetPacksButtonClicked, CrownCenterButtonClicked;
  Event<const std::string&> SetClicked;

  Engine::Node& AlbumContainer() const { return *_albumContainerTransform; }  ///< of the album's popups
  Engine::Node& LobbyContainer() const { return *_lobbyContainer; }
  Engine::Node& GrandPrizeTransform() const { return *_grandPrize; }
  Link<Engine::Animator> Animator;
  void SetUICamera(Engine::Camera& camera);
  void SetVisible(bool isVisible);
  void SetAlbumGrandPrize(std::int64_t credits, bool isWon);
  void SetCrownsAmount(int crowns);

  /// More sets than the book has room for are left out.
  void InitSets(const std::vector<AlbumSetViewData>& sets);
  void RefreshSetView(const AlbumSetData& set) const;
  /// The first in the book's order; none when none has new cards.
  AlbumMainScreenSetView* GetFirstUnseenSet() const;

  static void Describe(Fields<AlbumCanvas>& f);

 protected:
  void OnCreated() override;

 private:
  Link<Engine::Button> _exitButton, _infoButton, _getPacksButton, _crownCenterButton;
  Link<Engine::Node> _albumContainerTransform, _lobbyContainer, _grandPrize;
  Link<Engine::Node> _grandPrizeOffered, _grandPrizeWon;
  Link<Engine::CanvasGroup> _canvasGroup;
  Link<Engine::Text> _creditsText, _crownsButtonText;
  std::vector<Link<AlbumMainScreenSetView>> _albumSetViews;
  std::vector<Subscription> _setClicks;
};

/// The cat in front of the book, and the scene in which the album comes in.
class AlbumLobbyView : public Engine::Component {
 public:
  void ToggleCatAnimation(bool isEnabled) const;
  Task<> PlayIntroAnimation(Link<Engine::Animator> screen, CancellationToken token);
  static void Describe(Fields<AlbumLobbyView>& f);

 private:
  Link<Engine::Animator> _cat;
  Link<Engine::TimelineDirector> _playableDirector;
};

}  // namespace Features::Collectibles::Album
