/*
 * Holds the shader kinds, the values that materials set for them, and the GL programs compiled
 * from them. A material stores only the name of its kind and its own values. Programs::Of compiles
 * a kind when it is first asked for, Program's constructor lists the uniforms that the shader
 * really uses, and Give fills these from the material or the kind's defaults. Constructor and Give
 * number the texture units by walking the same uniforms in the same order, so the two must change
 * together.
 */
#include "engine/draw/Material.h"

#include "engine/base/errors/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Programs.h"

namespace fernhill::engine {
namespace {

// Colours are premultiplied by their alpha.
constexpr const char* Greyed = R"(
vec4 Greyed(vec4 c)
{
    vec3 dull = mix(vec3(dot(c.rgb, vec3(.30, .59, .11))), c.rgb, .12);
    return vec4(mix(dull, vec3(.725, .682, .612) * c.a, .30), c.a);
}
)";

using Kinds = std::map<std::string, Material::Definition, std::less<>>;

Kinds BuiltIn()
{
    Kinds kinds;
    kinds["Plain"] = {"void main() { color = texture(picture, uv) * tint; }", {}};
    kinds["Add"] = kinds["Plain"]; // with a tint whose alpha is 0
    kinds["Grey"] = {std::string(Greyed) + "void main() { color = Greyed(texture(picture, uv)) * tint; }", {}};
    // The tint's alpha is the switch here: 0 shows the grey picture, 1 the coloured one times the
    // tint's rgb, and values between blend the two. The tint doesn't fade the picture.
    kinds["GreySwitch"] = {std::string(Greyed) + R"(
void main()
{
    vec4 c = texture(picture, uv);
    color = mix(Greyed(c), c * vec4(tint.rgb, 1), tint.a);
})",
                           {}};
    // Shows the pixels whose angle round the centre is at most _Angle. The angle is 0 towards
    // smaller v, 90 towards smaller u and 270 towards larger u, where atan gives -90 and 360 is
    // added. The default of 360 shows all of the picture.
    kinds["Dial"] = {R"(
uniform float _Angle;
void main()
{
    vec2 from = (uv - area.xy) / area.zw - .5;
    float turn = degrees(atan(-from.x, -from.y));
    color = texture(picture, uv) * tint * step(turn < 0. ? turn + 360. : turn, _Angle);
})",
                     {{"_Angle", 360.0f}}};
    // Takes only the shape from the picture; the colour comes from the tint.
    kinds["Alpha"] = {"void main() { color = texture(picture, uv).a * tint; }", {}};
    // 0 gives grey and 1 the picture itself. Values above 1 push weak channels below zero, hence
    // the max.
    kinds["Saturation"] = {R"(
uniform float saturation;
void main()
{
    vec4 c = texture(picture, uv);
    color = vec4(max(mix(vec3(dot(c.rgb, vec3(.30, .59, .11))), c.rgb, saturation), 0.), c.a) * tint;
})",
                           {{"saturation", 1.0f}}};
    // Takes the strongest alpha of eight neighbours at the same distance; .7071 shortens the
    // diagonal steps to match. Samples outside the area count as empty, so nothing beside the
    // picture in its texture gets an outline. The outline only fills what the picture leaves open:
    // at alpha .25 it adds at most .75 of its colour. The underscore in color_ avoids a clash with
    // the output, and materials set it as "color".
    kinds["Outline"] = {R"(
uniform float width;
uniform vec4 color_;
float At(vec2 where)
{
    vec2 inside = step(area.xy, where) * step(where, area.xy + area.zw);
    return texture(picture, where).a * inside.x * inside.y;
}
void main()
{
    vec2 far = pixel * width, near = far * .7071;
    float around = max(max(max(At(uv + vec2(far.x, 0)), At(uv - vec2(far.x, 0))), max(At(uv + vec2(0, far.y)), At(uv - vec2(0, far.y)))),
                       max(max(At(uv + near), At(uv - near)), max(At(uv + vec2(near.x, -near.y)), At(uv + vec2(-near.x, near.y)))));
    vec4 c = texture(picture, uv);
    color = (c + color_ * around * (1. - c.a)) * tint;
})",
                        {{"width", 4.0f}}};
    // The 13 weights add up to 1 (.16 + 4 * .11 + 4 * .06 + 4 * .04), so brightness is kept.
    // Clamping repeats the edge instead of reading beyond the area.
    kinds["Blur"] = {R"(
uniform float radius;
vec4 At(float x, float y) { return texture(picture, clamp(uv + pixel * radius * vec2(x, y), area.xy, area.xy + area.zw)); }
void main()
{
    vec4 c = At(0., 0.) * .16 + (At(-.5, 0.) + At(.5, 0.) + At(0., -.5) + At(0., .5)) * .11
           + (At(-.7, -.7) + At(.7, -.7) + At(-.7, .7) + At(.7, .7)) * .06 + (At(-1.2, 0.) + At(1.2, 0.) + At(0., -1.2) + At(0., 1.2)) * .04;
    color = c * tint;
})",
                     {{"radius", 4.0f}}};
    // Cuts a round hole: with size .5 and blur_size .1 nothing shows up to distance .4, and
    // everything from .5 on. Size 0 leaves the picture whole. The lower limit on the blur keeps
    // the two edges of smoothstep apart, as equal ones are undefined.
    kinds["Circle"] = {R"(
uniform float size, aspect, blur_size;
void main()
{
    vec2 from = ((uv - area.xy) / area.zw - .5) * vec2(1, aspect);
    color = texture(picture, uv) * tint * smoothstep(size - max(blur_size, .0001), size, length(from));
})",
                       {{"size", 0.0f}, {"aspect", 1.0f}, {"blur_size", 0.1f}}};
    return kinds;
}

// Filled at the first call, so static objects elsewhere can use it before main.
Kinds& AllKinds()
{
    static Kinds kinds = BuiltIn();
    return kinds;
}

template <class Map>
auto Find(const Map& map, std::string_view name, typename Map::mapped_type byDefault)
{
    const auto found = map.find(name);
    return found == map.end() ? byDefault : found->second;
}

// Requests a redraw only for a new name or a different value. A new name counts as a change even
// when its value equals the default.
template <class Map, class T>
void Put(Map& map, std::string_view name, T&& value)
{
    auto found = map.find(name);
    if (found == map.end())
        found = map.emplace(name, typename Map::mapped_type()).first;
    else if (found->second == value)
        return;
    found->second = std::forward<T>(value);
    gl::Touch();
}

} // namespace

// An unknown kind is logged and replaced by Plain, so the caller gets a usable material in either
// case.
std::shared_ptr<Material> Material::Create(std::string kind)
{
    if (!AllKinds().contains(kind)) {
        Log::Once(LogLevel::Error, "Material", "There is no material \"" + kind + "\"");
        kind = "Plain";
    }
    const auto material = std::make_shared<Material>();
    // Has to come before the next line, which moves the name away.
    material->m_simple = kind == "Plain" ? Simple::Plain : kind == "Add" ? Simple::Add : Simple::No;
    material->m_kind = std::move(kind);
    return material;
}

bool Material::IsDefined(std::string_view kind)
{
    return AllKinds().contains(std::string(kind));
}

void Material::Define(std::string kind, Definition definition)
{
    // Replaces a kind of the same name. Programs::Of keeps what it has compiled, so a new shader
    // text has to be defined before the kind is first drawn.
    AllKinds()[std::move(kind)] = std::move(definition);
}

float Material::GetFloat(std::string_view name, float byDefault) const
{
    return Find(m_floats, name, byDefault);
}

void Material::SetFloat(std::string_view name, float value)
{
    Put(m_floats, name, value);
}

Color Material::GetColor(std::string_view name, Color byDefault) const
{
    return Find(m_colors, name, byDefault);
}

void Material::SetColor(std::string_view name, Color value)
{
    Put(m_colors, name, value);
}

void Material::SetTexture(std::string_view name, std::shared_ptr<Texture> texture)
{
    Put(m_textures, name, std::move(texture));
}

// ---- The programs that run on the card

namespace {

// Corners arrive in clip space already, so no matrix is needed here.
constexpr const char* Corners = R"(#version 300 es
layout(location = 0) in vec2 corner;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 tintIn;
out vec4 tint;
out vec2 uv;
void main()
{
    uv = uvIn;
    tint = tintIn;
    gl_Position = vec4(corner, 0, 1);
}
)";

// Mesa's software driver has a fast path for upright pictures. It needs full precision, and the vertex shader above has
// to name the larger output first, or the driver takes `uv` for the tint.
constexpr const char* FragmentStart = R"(#version 300 es
precision highp float;
precision highp sampler2D;
in vec4 tint;
in vec2 uv;
out vec4 color;
uniform sampler2D picture;
uniform vec4 area;
uniform vec2 pixel;
)";

// The caller owns the shader returned. The name only serves the error message.
GLuint Compile(GLenum kind, const std::string& text, std::string_view name)
{
    const GLuint shader = glCreateShader(kind);
    const char* const start = text.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char log[1024] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw GameError("The shader \"" + std::string(name) + "\" is wrong: " + log);
    }
    return shader;
}

} // namespace

Program::Program(const std::string& shader, std::string_view name)
{
    const GLuint corners = Compile(GL_VERTEX_SHADER, Corners, name);
    const GLuint pixels = Compile(GL_FRAGMENT_SHADER, FragmentStart + shader, name);
    m_handle = glCreateProgram();
    glAttachShader(m_handle, corners);
    glAttachShader(m_handle, pixels);
    glLinkProgram(m_handle);
    // The program keeps attached shaders alive; this only marks them to go along with it.
    glDeleteShader(corners);
    glDeleteShader(pixels);
    GLint done = 0;
    glGetProgramiv(m_handle, GL_LINK_STATUS, &done);
    if (!done)
        throw GameError("The shader \"" + std::string(name) + "\" is too much for this graphics card");

    GLint count = 0;
    glGetProgramiv(m_handle, GL_ACTIVE_UNIFORMS, &count);
    // glUniform1i below writes to the program in use, so this one has to be current.
    glUseProgram(m_handle);
    // Unit 0 belongs to the picture. Further samplers get 1, 2 and so on in the order of the list.
    int unit = 1;
    for (GLint i = 0; i < count; ++i) {
        char text[64];
        GLint size = 0;
        Uniform uniform;
        glGetActiveUniform(m_handle, GLuint(i), sizeof text, nullptr, &size, &uniform.type, text);
        uniform.place = glGetUniformLocation(m_handle, text);
        uniform.name = text;
        if (uniform.name.ends_with('_')) // names that the shader needs for itself
            uniform.name.pop_back();
        // Its sampler keeps GL's initial value, unit 0.
        if (uniform.name == "picture")
            continue;
        if (uniform.name == "area")
            m_area = uniform.place;
        else if (uniform.name == "pixel")
            m_pixel = uniform.place;
        else
            m_uniforms.push_back(uniform);
        if (uniform.type == GL_SAMPLER_2D)
            glUniform1i(uniform.place, unit++);
    }
}

// Compiling happens at the first request, so that one is slow and throws when the shader is wrong.
const Program& Programs::Of(const Material& material)
{
    auto found = m_programs.find(material.m_kind);
    if (found == m_programs.end())
        found = m_programs.emplace(material.m_kind, Program(AllKinds()[material.m_kind].shader, material.m_kind)).first;
    return found->second;
}

// Compiles two programs at once, so a GL context must be current by now.
Programs::Programs()
    : m_plain(AllKinds()["Plain"].shader, "Plain"),
      m_untinted("void main() { color = texture(picture, uv); }", "Untinted")
{
}

// The context that the programs were made in has to be current here too.
Programs::~Programs()
{
    for (const auto& [kind, program] : m_programs)
        glDeleteProgram(program.m_handle);
    glDeleteProgram(m_plain.m_handle);
    glDeleteProgram(m_untinted.m_handle);
}

// The program must be in use already, since glUniform calls go to the current one.
void Programs::Give(const Program& program, const Material& material)
{
    const auto& defaults = AllKinds()[material.m_kind].defaults;
    int unit = 1;
    for (const Program::Uniform& uniform : program.m_uniforms) {
        if (uniform.type == GL_FLOAT) {
            const auto known = std::find_if(defaults.begin(), defaults.end(),
                                            [&](const auto& one) { return one.first == uniform.name; });
            // The material's own value wins, then the kind's default, then 0.
            glUniform1f(uniform.place, material.GetFloat(uniform.name, known == defaults.end() ? 0 : known->second));
        } else if (uniform.type == GL_FLOAT_VEC4) {
            const Color c = material.GetColor(uniform.name);
            // Shaders expect premultiplied colours: (1, .5, 0, .5) is passed as (.5, .25, 0, .5).
            glUniform4f(uniform.place, c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        } else if (uniform.type == GL_SAMPLER_2D) {
            // Without a texture the unit is still counted and bound to 0, so the samplers after it
            // keep their numbers.
            const std::shared_ptr<Texture> texture = Find(material.m_textures, uniform.name, nullptr);
            glActiveTexture(GLenum(GL_TEXTURE0 + unit++));
            glBindTexture(GL_TEXTURE_2D, texture ? texture->Handle() : 0);
            // Back to unit 0, so that the next plain bind sets the picture and not this texture.
            glActiveTexture(GL_TEXTURE0);
        }
    }
}

} // namespace fernhill::engine
