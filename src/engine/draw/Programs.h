#pragma once

#include "engine/draw/Gl.h"
#include "engine/draw/Material.h"

namespace fernhill::engine {

// The shader program of one material kind.
class Program {
public:
    Program(const std::string& shader, std::string_view name);

    void Use() const { glUseProgram(m_handle); }
    bool NeedsArea() const { return m_area >= 0; }
    void SetArea(Box area) const { glUniform4f(m_area, area.x, area.y, area.width, area.height); }
    void SetPixel(Vec2 pixel) const { glUniform2f(m_pixel, pixel.x, pixel.y); }

private:
    friend class Programs;
    struct Uniform {
        std::string name;
        GLint place = -1;
        GLenum type = 0;
    };
    GLuint m_handle = 0;
    GLint m_area = -1, m_pixel = -1;
    std::vector<Uniform> m_uniforms;
};

// All programs, each compiled on first use.
class Programs {
public:
    Programs();
    ~Programs();
    Programs(const Programs&) = delete;

    const Program& Plain() const { return m_plain; }
    const Program& Untinted() const { return m_untinted; } // for white tints: a cheaper shader
    const Program& Of(const Material& material);
    void Give(const Program& program, const Material& material); // sets the uniforms of the program in use

private:
    Program m_plain, m_untinted;
    std::map<std::string, Program, std::less<>> m_programs;
};

} // namespace fernhill::engine
