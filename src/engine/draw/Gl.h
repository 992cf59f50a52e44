#pragma once

#include <GLES3/gl3.h>
// The extensions need the types of the header above.
#include <GLES2/gl2ext.h>

#include <cstdint>

// What the files of this room share about OpenGL.
namespace fernhill::engine::gl {

// The number of the current context, 0 while there is none. GL names of an earlier context are invalid.
int Context();
void OpenContext();
void CloseContext();

// Pixels are BGRA: Pango and Cairo produce that, and the software driver has fast paths for it.
struct PixelForm {
    GLint stored;
    GLenum given;
    bool swapped; // the GPU lacks BGRA: the texture swizzles red and blue
};
PixelForm BlueFirst();

// Copies pixels between textures, or inside one to where they don't overlap. Not every driver can.
bool CanCopy();
struct Corner {
    GLuint texture;
    int x, y;
};
void Copy(Corner from, Corner to, int width, int height);

// Requests a redraw after a change outside any world: a material, a texture.
void Touch();
uint64_t Changes();

} // namespace fernhill::engine::gl
