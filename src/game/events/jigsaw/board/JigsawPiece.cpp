/*
 * Cuts a jigsaw piece out of the picture in a shader. One knob curve is drawn into a small texture
 * of distances; the shader reads it for each side, mirrored for a hole, and gets the edge, the
 * light and the shadow from it. Show must come first, as it makes the material and hands over the
 * sides; Draw then sets the sizes and the picture's part on each call. JigsawLines draws the plain
 * grid with triangles of its own.
 */
#include "game/events/jigsaw/board/JigsawPiece.h"

#include "engine/draw/Pixels.h"

namespace fernhill {

namespace {

// ---- The shape of a side, in shares of the cell's shorter side

// Along the side and outwards from it: one smooth curve with neck and knob.
constexpr Vec2 Knob[] = {{0, 0},         {.20f, 0},      {.30f, -.015f}, {.385f, -.01f}, {.45f, -.005f},
                         {.445f, .05f},  {.41f, .095f},  {.355f, .17f},  {.41f, .255f},  {.50f, .255f},
                         {.59f, .255f},  {.645f, .17f},  {.59f, .095f},  {.555f, .05f},  {.55f, -.005f},
                         {.615f, -.01f}, {.70f, -.015f}, {.80f, 0},      {1, 0}};
constexpr float KnobReach = .27f, SideReach = .03f; // with their soft edges

// Flattens the curve into a line of points. Neighbouring cubic Bézier parts share an end, so the
// 19 points make 6 parts of 12 steps. The straight runs to -1 and 2 go on beyond both corners, so
// distances near a corner are measured to them too.
std::vector<Vec2> KnobOutline()
{
    constexpr int Steps = 12;
    std::vector<Vec2> points{{-1, 0}, Knob[0]};
    for (size_t i = 0; i + 3 < std::size(Knob); i += 3) {
        for (int step = 1; step <= Steps; ++step) {
            const float t = float(step) / Steps, u = 1 - t;
            points.push_back(Knob[i] * (u * u * u) + Knob[i + 1] * (3 * u * u * t) + Knob[i + 2] * (3 * u * t * t) +
                             Knob[i + 3] * (t * t * t));
        }
    }
    points.push_back({2, 0});
    return points;
}

// For every place beside the side, red is its distance from the outline, less than half inside the piece, and green and
// blue are the way outwards. This one small texture serves all sides of all pieces, in any size.
constexpr int ProfileWidth = 128, ProfileHeight = 96;
// The texture covers .32 to both sides of the line, more than a knob reaches. The shader's .64 and
// .16 are these numbers again and must change with them.
constexpr float ProfileReach = .32f, LongestDistance = .16f;

Pixels DrawProfile()
{
    const std::vector<Vec2> outline = KnobOutline();
    const auto part = [](float signedShare) {
        return uint32_t(std::clamp(signedShare / 2 + 0.5f, 0.0f, 1.0f) * 255 + 0.5f);
    };
    Pixels pixels(ProfileWidth, ProfileHeight);
    for (int y = 0; y < ProfileHeight; ++y) {
        for (int x = 0; x < ProfileWidth; ++x) {
            const Vec2 place{(float(x) + .5f) / ProfileWidth,
                             ((float(y) + .5f) / ProfileHeight * 2 - 1) * ProfileReach};
            float nearest = 2 * LongestDistance, outside = 1;
            Vec2 away{0, 1};
            for (size_t i = 0; i + 1 < outline.size(); ++i) {
                // The nearest point of this segment: along is clamped to 0 to 1, so a place past
                // an end is measured to the end itself.
                const Vec2 a = outline[i], b = outline[i + 1], side = b - a, to = place - a;
                const float along = (to.x * side.x + to.y * side.y) / (side.x * side.x + side.y * side.y);
                const Vec2 gap = to - side * std::clamp(along, 0.0f, 1.0f);
                if (const float distance = std::hypot(gap.x, gap.y); distance > 0 && distance < nearest)
                    nearest = distance, away = gap / distance;
                // With <= on both ends, a point shared by two segments can't upset the odd or even
                // count, and an upright segment never gets to the division by side.x.
                if ((a.x <= place.x) != (b.x <= place.x) && a.y + side.y * to.x / side.x > place.y)
                    outside = -outside; // a line upwards from here crosses the outline
            }
            pixels.values[size_t(y * ProfileWidth + x)] = 0xff000000 | part(outside * nearest / LongestDistance) << 16 |
                                                          part(outside * away.x) << 8 | part(outside * away.y);
        }
    }
    return pixels;
}

// Draws the texture at the first call, and again only after its last owner has let go; the static
// pointer itself owns nothing.
std::shared_ptr<Texture> Profile()
{
    static std::weak_ptr<Texture> shared; // as long as there are pieces
    std::shared_ptr<Texture> profile = shared.lock();
    if (!profile)
        shared = profile = Texture::Stored(ProfileWidth, ProfileHeight, true, &DrawProfile);
    return profile;
}

// Four numbers as a colour: those arrive premultiplied, so the last one mustn't be 0.
Color Vector(float x, float y, float z, float w)
{
    // Undoes the premultiplying: 1, 2, 3 with w 2 go in as .5, 1, 1.5 and reach the shader as 1,
    // 2, 3.
    return {x / w, y / w, z / w, w};
}

// `_MainUv` is the picture's part of two by two cells, `_Cell` a cell's size in shares of its shorter side, and
// `_Connectors` are the types of the left, right, top and bottom side, each plus 2.
constexpr char Shader[] = R"(
uniform sampler2D profile;
uniform vec4 _MainUv, _Connectors, _Cell, _OutLineColor;
uniform float _OutLine, _Shadow;

// The way outwards, and the distance from the outline; negative inside.
vec3 Side(vec2 place, float connector)
{
    if (connector == 0.)
        return vec3(0, 1, place.y);
    vec3 found = texture(profile, vec2(place.x + .5, connector * place.y / .64 + .5)).gbr * 2. - 1.;
    return found * vec3(connector, 1, connector * .16);
}

void main()
{
    vec4 sides = round(_Connectors) - 2.;
    vec2 at = ((uv - _MainUv.xy) / _MainUv.zw - .5) * vec2(2, -2) * _Cell.xy;
    vec2 beyond = abs(at) - _Cell.xy * .5;
    vec3 h = Side(vec2(at.y, beyond.x), at.x < 0. ? sides.x : sides.y);
    vec3 v = Side(vec2(at.x, beyond.y), at.y < 0. ? sides.w : sides.z);
    float far = max(h.z, v.z), onePixel = fwidth(at.x);
    if (_Shadow > 0.) {
        color = tint * smoothstep(.03, -.05, far);
        return;
    }
    vec2 outwards = h.z > v.z ? vec2(h.y * sign(at.x), h.x) : vec2(v.x, v.y * sign(at.y));
    float light = dot(outwards, vec2(-.6, .8)), edge = smoothstep(-.035, -.012, far);
    vec3 c = texture(picture, uv).rgb;
    c = mix(c, vec3(1), .5 * edge * max(light, 0.));
    c = mix(c, vec3(.17, .11, .18), .3 * edge * max(-light, 0.) + .22 * smoothstep(-.012, 0., far));
    c = mix(c, _OutLineColor.rgb, clamp((far + _OutLine * 2.) / onePixel + .5, 0., 1.) * step(.0001, _OutLine));
    color = vec4(c, 1) * tint * clamp(1. - far / onePixel, 0., 1.); // neighbours overlap by their soft edge: no seam
}
)";

} // namespace

void JigsawPiece::DefineMaterial()
{
    // The shader turns uv back into a place in the cell, measured from the middle, and asks the
    // nearer side in each direction. The larger of the two distances decides, since the piece lies
    // inside both sides.
    Material::Define("JigsawPiece", {Shader, {}});
}

void JigsawPiece::Show(Sprite picture, const BlockInfo& info)
{
    if (!m_material)
        SetMaterial(Material::Create("JigsawPiece"));
    m_material->SetTexture("profile", Profile());
    // The types run from -1 to 1, so + 2 gives 1 to 3, and the bottom side, which Vector divides
    // by, is never 0. The shader rounds before it takes the 2 off.
    const auto side = [](ConnectorType type) { return float(type) + 2; };
    m_material->SetColor("_Connectors", Vector(side(info.left), side(info.right), side(info.top), side(info.bottom)));
    m_picture = std::move(picture);
    m_info = info;
    Touch();
}

// Needs the material that Show makes. A width of 0 switches the rim off in the shader, which
// doubles any other: .015 colours a band .03 deep inside the outline.
void JigsawPiece::SetRim(Rim rim)
{
    constexpr Color Red{.85f, .18f, .24f, 1};
    constexpr float Width = .015f;
    m_material->SetFloat("_OutLine", rim == Rim::None ? 0 : Width);
    m_material->SetColor("_OutLineColor", rim == Rim::Wrong ? Red : Color());
}

void JigsawPiece::SetLifted(bool lifted)
{
    m_lifted = lifted;
    Touch();
}

void JigsawPiece::Draw(Painter& painter)
{
    if (!m_picture || !m_picture->texture || !m_material)
        return;
    const Texture& texture = *m_picture->texture;
    const Box cell = Rect().LocalBox(), &area = m_picture->area;
    const float side = std::min(cell.width, cell.height);
    // From shares of the picture to pixels of its texture, from the top.
    const auto pixels = [&](float x, float y, float width, float height) {
        // The picture counts from the bottom and the texture from the top, hence 1 - y - height: a
        // part at y 0 with height .25 starts at .75.
        return Box{area.x + x * area.width, area.y + (1 - y - height) * area.height, width * area.width,
                   height * area.height};
    };
    const Box whole = pixels(m_info.uv.x, m_info.uv.y, m_info.uv.width, m_info.uv.height);
    const float width = float(texture.Width()), height = float(texture.Height());
    m_material->SetColor("_MainUv",
                         Vector(whole.x / width, whole.y / height, whole.width / width, whole.height / height));
    m_material->SetColor("_Cell", Vector(cell.width / side, cell.height / side, 0, 1));

    // Only as much as the piece has knobs.
    const auto reach = [&](ConnectorType type) { return side * (type == ConnectorType::TAB ? KnobReach : SideReach); };
    const float left = reach(m_info.left), right = reach(m_info.right), top = reach(m_info.top),
                bottom = reach(m_info.bottom);
    const Box box{cell.x - left, cell.y - bottom, cell.width + left + right, cell.height + bottom + top};
    // Picture shares for one unit of the node. The cell starts a quarter into its two by two part.
    // With a square cell of 100, a part .5 wide and a knob only on the left, uv starts .125 -
    // .0675 into the part and is 130 * .0025 = .325 wide.
    const float x = m_info.uv.width / 2 / cell.width, y = m_info.uv.height / 2 / cell.height;
    const Box uv = pixels(m_info.uv.x + m_info.uv.width / 4 - left * x, m_info.uv.y + m_info.uv.height / 4 - bottom * y,
                          box.width * x, box.height * y);
    if (m_lifted) {
        constexpr Color Shade{.17f, .11f, .18f, .45f};
        // Copied after _MainUv and _Cell are set, so the shadow has the same cut. The member keeps
        // the copy beyond this call, as Quad gets a bare pointer.
        m_shadow = m_material->Copy();
        m_shadow->SetFloat("_Shadow", 1);
        painter.Quad(texture, uv, GetNode().ToWorld(),
                     {box.x + side * .03f, box.y - side * .07f, box.width, box.height},
                     Shade.WithAlpha(Shade.a * Tint().a), m_shadow.get());
    }
    painter.Quad(texture, uv, GetNode().ToWorld(), box, Tint(), m_material.get());
}

// ---- Lines between the cells

void JigsawLines::SetCells(int rows, int columns)
{
    // Both must be at least 1, as Draw divides by them.
    m_rows = rows;
    m_columns = columns;
    Touch();
}

void JigsawLines::Draw(Painter& painter)
{
    const Matrix toWorld = GetNode().ToWorld();
    const float pixels = painter.PixelsPerUnit(toWorld);
    const float width = std::max(std::round(2 * pixels), 1.f) / pixels; // whole pixels, or some lines would vanish
    const Box area = Rect().LocalBox();
    const auto line = [&](Box box) {
        const Color color = Tint();
        const Vertex corners[] = {{{box.x, box.y}, {}, color},
                                  {{box.Right(), box.y}, {}, color},
                                  {{box.Right(), box.Top()}, {}, color},
                                  {{box.x, box.Top()}, {}, color}};
        const uint16_t order[] = {0, 1, 2, 0, 2, 3};
        painter.Triangles(nullptr, painter.OnPixels(toWorld, {box.x, box.y}), corners, order);
    };
    for (int row = 0; row <= m_rows; ++row)
        line({area.x, area.y + area.height * float(row) / float(m_rows) - width / 2, area.width, width});
    for (int column = 0; column <= m_columns; ++column)
        line({area.x + area.width * float(column) / float(m_columns) - width / 2, area.y, width, area.height});
}

} // namespace fernhill
