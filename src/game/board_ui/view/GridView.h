#pragma once

#include "engine/draw/Painter.h"

namespace fernhill {

// The floor of one cell: a pooled copy of a template, which goes back when this does.
class GridView {
public:
    static constexpr char prefabPath[] = "MergeGrid";

    GridView(Ref<Node> parent, Vec3 localPos, Vec3 localScale);
    GridView(const GridView&) = delete;
    GridView& operator=(const GridView&) = delete;
    ~GridView();

    void SetSprite(std::string_view spriteName) { floor->SetSprite(spriteName); }
    void SetActive(bool active) { floor->GetNode().SetActive(active); } // only the floor's picture
    Ref<Node> GetTrans() const { return transform; }

    // --- Nobody uses this yet: for effects on an empty cell.
    Vec3 GetPos() const { return transform->WorldPosition(); }

private:
    Ref<Node> transform;
    Ref<SpriteRenderer> floor;
};

} // namespace fernhill
