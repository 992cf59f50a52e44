#pragma once

#include <GLES3/gl3.h>
// The extensions need the types of the header above.
#include <GLES2/gl2ext.h>

#include <cstdint>

// What the files of this room share about OpenGL.
namespace fernhill::engine::gl {

// Counts the contexts this program has had; 0 while there is none. Names of an earlier one mean nothing any more.
int Context();
void OpenContext();
void CloseContext();

// Pixels are kept blue first: Pango and Cairo draw so, and a machine without a graphics card has its quick ways for it.
struct PixelForm {
    GLint stored;
    GLenum given;
    bool swapped; // the card has no such form: the texture swaps red and blue while it is read
};
PixelForm BlueFirst();

// Something that is drawn but belongs to no world has changed: a material, a texture.
void Touch();
uint64_t Changes();

} // namespace fernhill::engine::gl
