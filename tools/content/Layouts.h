#pragma once

#include "content/Names.h"

#include <array>
#include <set>

namespace fernhill::content {

// Turns layouts into the node trees that the game builds. See content/layouts/README.md for how they are written.
class Layouts {
public:
    // Reads all styles below a folder.
    Layouts(const std::filesystem::path& styleFolder, Names& names);

    // One layout file: a tree whose root has the file's name.
    engine::Value Compile(const std::filesystem::path& file) const;
    engine::Value Compile(const std::string& name, const Source& layout) const;

private:
    using Pair = std::array<float, 2>;
    struct Size {
        float width = -1, height = -1; // -1 = only known while the game runs
        bool Known() const { return width >= 0 && height >= 0; }
    };

    Source WithStyles(Source node) const;
    Source Style(const Source& name, Source node, std::set<std::string>& used) const;
    engine::Value Node(const std::string& name, Source node, Size parent, bool inInterface) const;

    // Where a node hangs on its parent. `own` becomes its size as far as that is known beforehand.
    engine::Value Place(const Source& node, Size parent, Size& own) const;
    static engine::Value PlaceBox(const Source& box, const Source* pin, Pair pivot, Size parent, Size& own);
    static engine::Value PlaceSize(const Source& size, const Source& node, Pair pivot, Size& own);
    static engine::Value Stretch(const Source* fill, Pair pivot, Size parent, Size& own);

    Names& m_names;
    std::map<std::string, Source> m_styles;
};

} // namespace fernhill::content
