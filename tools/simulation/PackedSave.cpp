/*
 * Inflates a gzip-packed save into a plain file, in pieces of at most 4096 bytes; the source
 * closes itself on leaving, also when an exception ends the copying.
 */
#include "simulation/PackedSave.h"

#include "engine/base/errors/GameError.h"

#include <fstream>
#include <memory>
#include <zlib.h>

namespace fernhill {

void UnpackSave(const std::filesystem::path& packed, const std::filesystem::path& file)
{
    const std::unique_ptr<gzFile_s, int (*)(gzFile)> source(::gzopen(packed.c_str(), "rb"), &::gzclose);
    if (!source)
        throw GameError("There is no " + packed.string());
    std::ofstream target(file, std::ios::binary);
    char bytes[4096];
    for (int size = 0; (size = ::gzread(source.get(), bytes, sizeof bytes)) > 0;)
        target.write(bytes, size);
}

} // namespace fernhill
