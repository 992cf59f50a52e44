#pragma once

#include "ui/windows/UIBase.h"

namespace fernhill {

// An album's progress: bar, reward box and dot; its node has the style `album bar`. A tap on the box pays a complete
// album, and otherwise shows what it holds.
class AlbumBar final : public UIBase {
public:
    AlbumBar(Ref<Node> root, std::string dot) : UIBase(root), m_dot(this, std::move(dot)) {}

    void Show(int mapID) const; // or MapMaterialManager::AllMaps

private:
    Child<Image> m_imageProcessMask{this, "ProcessMask"};
    Child<Label> m_textProcess{this, "ProcessText"};
    Child<Button> m_btBox{this, "ButtonBox"};
    Child<Node> m_imageBoxOpen{this, "ImageBoxOpen"}, m_tip{this, "TipsTextRoot1"}, m_dot;
};

} // namespace fernhill
