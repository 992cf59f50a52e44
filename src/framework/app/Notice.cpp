/*
 * Builds the program's own messages, a question and a banner, straight from scene nodes, with box
 * sprites generated in code. Ask and ShowBanner both begin with AddOverlay, which gives the
 * message a root node with its own layer, camera and canvas. Texts and buttons are then stacked
 * downwards: the helpers take an upper edge, and AddParagraph returns the lower edge from which
 * the next piece is placed. The height of a card or strip is therefore known last and set after
 * its children exist. An answer travels from a button's click handler to the waiting task through
 * one shared optional.
 */
#include "framework/app/Notice.h"

#include "engine/base/errors/PlayerError.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Camera.h"

namespace fernhill {

namespace {

constexpr Color Meadow{0.863f, 0.925f, 0.784f, 1}, Veil{0.12f, 0.09f, 0.06f, 0.65f};
constexpr Color Paper{1, 0.973f, 0.914f, 1}, Sand{0.925f, 0.855f, 0.729f, 1}, White{1, 1, 1, 1};
constexpr Color Ink{0.353f, 0.227f, 0.133f, 1}, PaleInk{0.46f, 0.35f, 0.26f, 1};
constexpr Color Fern{0.275f, 0.6f, 0.196f, 1}, Brick{0.72f, 0.25f, 0.18f, 1};
// The notice's order is one higher, so a question lies above a banner that is still showing.
constexpr int BannerOrder = 10000, NoticeOrder = 10001;
constexpr float CardWidth = 960, Padding = 70, TextWidth = CardWidth - 2 * Padding, Gap = 40, ButtonHeight = 130;

// A white disc whose middle stretches: a box with round corners.
Sprite RoundedBox()
{
    // Two corner radii and a middle of 4 pixels make 92. The border below equals the radius, so
    // only those 4 pixels stretch and the corners keep their shape.
    constexpr int Radius = 44, Size = 2 * Radius + 4;
    const auto pixels = std::make_shared<std::vector<std::byte>>();
    // The distance of a pixel's centre from the 4-pixel middle along one axis, and 0 inside it.
    // For pixel 0 it is |0.5 - 46| - 2 = 43.5, so halfway down the left edge the cover is 44 -
    // 43.5 = 0.5, a soft rim; one pixel further in it is already 1.
    const auto beyondMiddle = [](int at) { return std::max(0.0f, std::abs(float(at) + 0.5f - Size / 2) - 2); };
    for (int y = 0; y < Size; ++y) {
        for (int x = 0; x < Size; ++x) {
            const float cover = std::clamp(Radius - std::hypot(beyondMiddle(x), beyondMiddle(y)), 0.0f, 1.0f);
            pixels->insert(pixels->end(), 4, std::byte(cover * 255));
        }
    }
    return std::make_shared<const SpriteData>(SpriteData{.texture = Texture::FromPixels(Size, Size, *pixels),
                                                         .area = {0, 0, Size, Size},
                                                         .size = {Size, Size},
                                                         .border = {Radius, Radius, Radius, Radius}});
}

// A canvas with its own camera, in a layer of its own.
Node& AddOverlay(World& world, const std::string& name, int order)
{
    // The camera draws this layer alone, and AddRect passes the parent's layer on to each child. A
    // node left in another layer would be missing from the overlay.
    const int layer = world.LayerIndex(name);
    Node& root = world.AddRoot(name);
    Camera& camera = root.AddChild("Camera").Add<Camera>();
    camera.SetOrder(order);
    camera.SetLayerMask(1u << layer);
    // Clearing would wipe out what the cameras before this one have drawn, which must show through
    // the veil and around the banner.
    camera.SetClear(Camera::Clear::Nothing);

    Node& node = root.AddChild("Canvas");
    node.SetLayer(layer);
    node.Add<RectTransform>();
    Canvas& canvas = node.Add<Canvas>();
    canvas.SetCamera(camera);
    canvas.SetOrder(order);
    return node;
}

// Hangs from the middle of the parent's upper edge.
Node& AddRect(Node& parent, std::string name, Vec2 fromTop, Vec2 size)
{
    Node& node = parent.AddChild(std::move(name));
    node.SetLayer(parent.Layer());
    RectTransform& rect = node.Add<RectTransform>();
    rect.SetAnchors({0.5f, 1}, {0.5f, 1});
    rect.SetPivot({0.5f, 1});
    rect.SetSizeDelta(size);
    // Callers count downwards from the parent's upper edge, but y grows upwards, hence the minus:
    // a top of 70 becomes y = -70.
    rect.SetAnchoredPosition({fromTop.x, -fromTop.y});
    return node;
}

Image& Paint(Node& node, Color color)
{
    Image& image = node.Add<Image>();
    image.SetSprite(RoundedBox());
    image.SetColor(color);
    return image;
}

Label& AddLabel(Node& parent, float top, Vec2 size, const std::string& text, TextStyle style)
{
    style.tags = false; // a path may hold angle brackets
    Label& label = AddRect(parent, "Text", {0, top}, size).Add<Label>();
    label.SetStyle(style);
    label.SetColor(style.color);
    label.SetText(text);
    label.SetTakesTouches(false);
    return label;
}

// As high as the text needs. Returns its lower edge.
float AddParagraph(Node& parent, float top, const std::string& text, const TextStyle& style)
{
    constexpr float Highest = 600;
    // The label starts at the greatest height because it must exist, with its style, before it can
    // be measured. It then shrinks to the rounded height plus 2: 100.2 gives 103. A text that
    // needs more than 600 gets 600.
    Label& label = AddLabel(parent, top, {TextWidth, Highest}, text, style);
    const float height = std::min(std::ceil(label.HeightFor(TextWidth)) + 2, Highest);
    label.Rect().SetSizeDelta({TextWidth, height});
    return top + height;
}

Button& AddButton(Node& card, std::string name, float top, const std::string& text, Color paper, Color ink)
{
    Node& node = AddRect(card, std::move(name), {0, top}, {620, ButtonHeight});
    Paint(node, paper);
    AddLabel(node, 0, {580, ButtonHeight}, text, {.size = 48, .color = ink, .heavy = true});
    return node.Add<Button>();
}

void AddBackdrop(Node& canvas, Color color)
{
    Node& node = AddRect(canvas, "Backdrop", {}, {});
    // With the anchors in the parent's corners, the size counts as a difference from the parent's,
    // so the zero size given above covers the whole canvas.
    node.Rect()->SetAnchors({0, 0}, {1, 1});
    node.Add<ColorBox>().SetColor(color);
}

void AddCard(Node& canvas, const Notice& notice, std::shared_ptr<std::optional<bool>> answer)
{
    // The size is still unknown here. The children hang from the middle of the upper edge, so they
    // move along when the card gets its size and its centred place at the end.
    Node& card = AddRect(canvas, "Card", {}, {});
    Paint(card, Paper);
    float bottom = AddParagraph(card, Padding, notice.title, {.size = 60, .color = Ink, .heavy = true});
    bottom = AddParagraph(card, bottom + Gap, notice.text, {.weight = 600, .size = 44, .color = Ink});
    if (!notice.details.empty())
        bottom = AddParagraph(card, bottom + Gap, notice.details,
                              {.weight = 600, .size = 34, .smallest = 20, .color = PaleInk});

    // From here on this is the upper edge of the last button, no longer the lower edge of a text.
    // That is why the card's height below adds ButtonHeight as well as the padding.
    bottom += 1.5f * Gap;
    // The handlers hold the answer by shared pointer, so it stays valid for as long as a button
    // can be clicked, even if the asking task is gone.
    AddButton(card, "Accept", bottom, notice.accept, Fern, White).OnClick([answer] { *answer = true; });
    if (!notice.decline.empty()) {
        bottom += ButtonHeight + 0.75f * Gap;
        AddButton(card, "Decline", bottom, notice.decline, Sand, Ink).OnClick([answer] { *answer = false; });
    }

    RectTransform& rect = *card.Rect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetSizeDelta({CardWidth, bottom + ButtonHeight + Padding});
    rect.SetAnchoredPosition({});
}

bool IsAscii(std::string_view text)
{
    // The parameter must be unsigned: where char is signed, the bytes of a non-ASCII character are
    // negative and would pass the test.
    return std::ranges::all_of(text, [](unsigned char c) { return c < 128; });
}

} // namespace

Notice Notice::Of(const std::exception& error)
{
    if (const auto* known = dynamic_cast<const PlayerError*>(&error))
        return {known->title, known->advice, known->details, "Close"};
    return {"Fernhill can't go on",
            "Something went wrong while the game was loading. Your saved game is safe. Please start Fernhill again, "
            "and reinstall it if this keeps happening.",
            IsAscii(error.what()) ? error.what() : "The details are in the log.", "Close"};
}

Task<bool> Notice::Ask(World& world, Notice notice)
{
    // The notice was taken by value, so it lives in the coroutine across the wait; the world is
    // only referenced and must outlive the task.
    const Ref<Node> canvas = AddOverlay(world, "Notice", NoticeOrder);
    const auto answer = std::make_shared<std::optional<bool>>();
    AddBackdrop(*canvas, notice.isOpaque ? Meadow : Veil);
    AddCard(*canvas, notice, answer);
    co_await Until([answer] { return answer->has_value(); });
    // The root is destroyed, not just the canvas, because the overlay's camera is the canvas's
    // sibling. IsOpen looks for this root by its name.
    canvas->Parent()->Destroy();
    co_return **answer;
}

bool Notice::IsOpen(const World& world)
{
    return bool(world.FindFromRoots("Notice"));
}

Node& Notice::ShowBanner(World& world, const std::string& title, const std::string& text)
{
    constexpr float Margin = 24, BelowCounters = 190;
    Node& canvas = AddOverlay(world, "Banner", BannerOrder);
    Node& strip = AddRect(canvas, "Strip", {0, BelowCounters}, {});
    Paint(strip, Brick).SetTakesTouches(false);
    float bottom = AddParagraph(strip, Margin, title, {.size = 42, .color = White, .heavy = true});
    bottom = AddParagraph(strip, bottom, text, {.weight = 600, .size = 34, .color = White});
    strip.Rect()->SetSizeDelta({CardWidth, bottom + Margin});
    // The caller gets the root, so destroying it removes the camera together with the strip.
    return *canvas.Parent();
}

} // namespace fernhill
