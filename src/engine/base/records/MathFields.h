#pragma once

#include "engine/base/records/Description.h"
#include "engine/base/values/Math.h"

// Vectors, boxes, edges and colours as described fields. Written as {"x":1,"y":2}; also read from [1, 2], from one
// number that stands for all parts, and colours from "#ff8800" or "#ff880080".

namespace fernhill::engine {

class NumbersKind final : public CustomKind {
public:
    enum Form { Numbers, WithHexText };
    template <class... Names>
    explicit constexpr NumbersKind(Form form, Names... names)
        : m_names{names...}, m_count(sizeof...(Names)), m_form(form)
    {
    }

    void Write(JsonWriter& out, const void* value) const override;
    bool Read(const Value& json, void* value, RecordContext* context) const override;
    void Copy(void* to, const void* from, RecordContext* context) const override;

private:
    std::string_view m_names[4];
    size_t m_count;
    Form m_form;
};

template <>
struct CustomKindOf<Vec2> {
    static constexpr NumbersKind kind{NumbersKind::Numbers, "x", "y"};
};
template <>
struct CustomKindOf<Vec3> {
    static constexpr NumbersKind kind{NumbersKind::Numbers, "x", "y", "z"};
};
template <>
struct CustomKindOf<Box> {
    static constexpr NumbersKind kind{NumbersKind::Numbers, "x", "y", "width", "height"};
};
template <>
struct CustomKindOf<Edges> {
    static constexpr NumbersKind kind{NumbersKind::Numbers, "left", "top", "right", "bottom"};
};
template <>
struct CustomKindOf<Color> {
    static constexpr NumbersKind kind{NumbersKind::WithHexText, "r", "g", "b", "a"};
};

// "#ff8800" or "#ff880080"; false leaves the colour as it was.
bool ParseColor(std::string_view text, Color& color);

} // namespace fernhill::engine
