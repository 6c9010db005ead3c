/*
 * Builds an alert from scene nodes and waits for its answer. The buttons, the back key, a touch on
 * the shade, the caller's token and the end of the canvas all lead to one CompletionSource, which
 * Show awaits. Subscriptions and the closer live in the coroutine's frame, so they last as long as
 * the wait and go with it, whichever way it ends.
 */
#include "engine/device/DrawnAlerts.h"

#include <algorithm>
#include <ranges>

#include "base/CompletionSource.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/templates/GreyParts.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/LayoutGroup.h"

namespace Engine {
using namespace GreyColors;

static constexpr vec4 kRibbon = Hex(0xb8334a), kRibbonBorder = Hex(0x6e2038);

static Text& AddText(Node& parent, std::string words, float size) {
  auto& text = parent.Add("Text").Add<Text>();
  text.SetTags(false);
  text.SetFont("Cabin-Bold");
  text.SetFontSize(size);
  text.SetAlign(TextAlign::Center | TextAlign::Middle);
  text.SetColor(kInk);
  text.Set(std::move(words));
  return text;
}

/// Light letters on a colour.
static void AddLightText(Node& parent, std::string words, float size, vec4 border) {
  // Replaces the font and colour that AddText has set. Without wrapping, the words stay on one
  // line and the button or banner around them takes its width from that.
  auto& text = AddText(parent, std::move(words), size);
  text.SetFont("Dosis-ExtraBold");
  text.SetColor(kLight);
  text.SetOutline(0.08f, border);
  text.SetWraps(false);
}

// Takes the common base of horizontal and vertical groups. Horizontal expansion is left as it was;
// the row of buttons turns it off for itself.
static LineLayoutGroup& Arrange(LineLayoutGroup& group, Edges padding, float spacing) {
  group.SetPadding(padding);
  group.SetSpacing(spacing);
  group.SetControlsSize(Axis::Horizontal, true);
  group.SetControlsSize(Axis::Vertical, true);
  group.SetExpands(Axis::Vertical, false);
  return group;
}

// The window's layout ignores the banner, which hangs from the top edge by its anchors instead.
// Its height is fixed, and its width follows the title plus 110 on either side.
static void AddBanner(Node& window, std::string title) {
  auto& banner = window.Add("Banner");
  banner.Add<LayoutElement>().SetIgnored(true);
  banner.SetAnchors({0.5f, 1}, {0.5f, 1});
  banner.SetAnchoredPosition({0, -24});
  banner.SetSize({0, 146});
  Paint(banner, "banner", kRibbon, Image::Mode::Tiled);
  Arrange(banner.Add<HorizontalLayoutGroup>(), {110, 110, 16, 40}, 0).SetAlignment(ChildAlignment::MiddleCenter);
  banner.Add<ContentSizeFitter>().SetMode(Axis::Horizontal, ContentSizeFitter::Mode::PreferredSize);
  AddLightText(banner, std::move(title), 68, kRibbonBorder);
}

/// What the back key stands for where only a button ends the alert: the one that refuses, or the only one.
static AlertAnswer AnswerOfBackKey(const AlertText& text) {
  // With Neutral and Positive but no Negative the answer is Neutral. Without any button it is
  // Positive.
  if (text.CanBeCancelled) return AlertAnswer::Cancelled;
  if (!text.Negative.empty()) return AlertAnswer::Negative;
  return text.Neutral.empty() ? AlertAnswer::Positive : AlertAnswer::Neutral;
}

/// Of several alerts above each other only the last one hears the back key.
static bool IsTopAlert(const Node& alert) {
  // Searches the root's children from the last one back for the same name. This needs every alert
  // to be a direct child of the root under the name that Show gives it.
  auto alerts = Scene::Current().Root().Children() | std::views::reverse;
  auto top = std::ranges::find(alerts, alert.Name(), [](auto& node) { return node->Name(); });
  return top != alerts.end() && top->get() == &alert;
}

Task<AlertAnswer> DrawnAlerts::Show(AlertText text, CancellationToken token) {
  // Before anything is built, so a token that is already cancelled leaves no window behind.
  token.ThrowIfCancelled();
  constexpr int kAboveAll = 32000;
  auto& canvas = Scene::Current().Root().Add("Alert");
  canvas.Add<Canvas>().SetOrder(kAboveAll);
  auto& scaler = canvas.Add<CanvasScaler>();
  scaler.SetReferenceResolution({2048, 1152});
  scaler.SetMatchMode(CanvasScaler::Match::Expand);

  CompletionSource<AlertAnswer> answer;
  std::vector<Subscription> subscriptions;
  auto answers = [&](Button& button, AlertAnswer with) {
    subscriptions.push_back(button.Clicked.Subscribe([answer, with] { answer.TrySetResult(with); }));
  };

  auto& shade = canvas.Add("Shade");
  Stretch(shade);
  shade.Add<Image>().SetColor(kDim);
  subscriptions.push_back(
      Input::Current().KeyPressed.Subscribe([answer, &canvas, with = AnswerOfBackKey(text)](Key key) {
        // An alert further down lets the key pass without swallowing it, so that the top one still
        // gets it.
        if (key != Key::Back || !IsTopAlert(canvas)) return;
        Input::Current().Swallow(key);  // the screen below doesn't hear of it
        answer.TrySetResult(with);
      }));

  auto& window = canvas.Add("Window");
  // The height of 0 is a placeholder: the fitter below sets it from the contents. The width stays
  // 1200.
  window.SetSize({1200, 0});
  Paint(window, "popup", kPanel, Image::Mode::Tiled);
  // A title needs more room at the top, 156 in place of 90, because its banner takes no part in
  // the layout.
  Arrange(window.Add<VerticalLayoutGroup>(), {100, 100, text.Title.empty() ? 90.f : 156.f, 76}, 48);
  window.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  if (!text.Message.empty()) AddText(window, text.Message, 54);

  auto& row = window.Add("Buttons");
  Arrange(row.Add<HorizontalLayoutGroup>(), {}, 48).SetAlignment(ChildAlignment::MiddleCenter);
  row.Get<HorizontalLayoutGroup>()->SetExpands(Axis::Horizontal, false);
  // The labels are references on purpose: the loop recognises the positive button by its address,
  // which a copy wouldn't share. The order here is the order in the row.
  struct {
    const std::string& Label;
    AlertAnswer Answer;
  } const buttons[] = {{text.Neutral, AlertAnswer::Neutral},
                       {text.Negative, AlertAnswer::Negative},
                       {text.Positive, AlertAnswer::Positive}};
  for (auto& [label, with] : buttons) {
    if (label.empty()) continue;
    // Positive is green and the others blue; when there is no positive button, all of them are
    // green.
    bool isNextStep = &label == &text.Positive || text.Positive.empty();
    auto& hue = isNextStep ? kGreen : kBlue;
    auto& node = row.Add(label);
    Paint(node, std::string("button_") + hue.Name, hue.Border);
    Arrange(node.Add<HorizontalLayoutGroup>(), {40, 40, 18, 34}, 0);
    node.Add<LayoutElement>().SetWantedSize(Axis::Horizontal, {.Min = 300, .Flexible = 0});
    auto& button = node.Add<Button>();
    button.SetArt(StockSprite(std::string("button_") + hue.Name + "_down"), {});
    AddLightText(node, label, 62, hue.Border);
    answers(button, with);
  }
  if (!text.Title.empty()) AddBanner(window, text.Title);

  // Grows from 0.8 to full size in 0.32 seconds. The tween is kept because the shade asks whether
  // it still runs; buttons and the back key answer from the start.
  window.SetScale(vec3(0.8f, 0.8f, 1));
  auto growing = ScaleTo(window, 1, 0.32f).By(Ease::OutBack).On(Clock::Real);
  if (text.CanBeCancelled) {
    subscriptions.push_back(shade.Add<Button>().Clicked.Subscribe([answer, growing] {
      // The second tap of a double tap doesn't end what nobody has read.
      if (!growing.IsActive()) answer.TrySetResult(AlertAnswer::Cancelled);
    }));
  }

  // However it ends, the window goes.
  struct Closer {
    Link<Node> Window;
    ~Closer() {
      // The canvas may already be gone, when its own end is what ended the wait, and so may the
      // scene.
      if (Window && Scene::Exists()) Window->Destroy();
    }
  } closer{canvas};
  auto cancelled = token.Register([answer] { answer.TrySetCanceled(); });
  // If something else destroys the canvas, no button is left to answer, and the caller would wait
  // forever. Both registrations are declared after the closer and so go before it destroys the
  // window.
  auto gone = canvas.Destroyed().Register([answer] { answer.TrySetCanceled(); });
  co_return co_await answer;
}

}  // namespace Engine
