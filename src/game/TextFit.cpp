#include "game/TextFit.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/Text.h"
#include "game/HeadlessGame.h"
#include "game/core/player/GlobalVars.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void ShowAllParts(Node& node)
{
    node.SetActive(true);
    for (Node* child : node.Children())
        ShowAllParts(*child);
}

} // namespace

std::string OverflowingTexts(const std::vector<Ref<Label>>& labels)
{
    constexpr float Rounding = 2;
    constexpr float Leading = 0.3f; // the part of a line above and below its letters, in font sizes
    std::string faults;
    for (const Ref<Label>& label : labels) {
        const Vec2 box = label->Size();
        if (label->Text().empty() || box.x <= 0 || box.y <= 0)
            continue;
        TextLayout text;
        text.Set(label->Text(), label->ShownStyle(), box);
        const Vec2 size = text.Size();
        if (size.x <= box.x + Rounding && size.y - Leading * text.FontSize() <= box.y + Rounding)
            continue;
        const Node& node = label->GetNode();
        faults += Format("{0}/{1}: \"{2}\" needs {3} x {4} and has {5} x {6}\n", node.Parent()->Name(), node.Name(),
                         Replace(label->Text(), "\n", "\\n"), int(size.x), int(size.y), int(box.x), int(box.y));
    }
    return faults;
}

std::string OverflowingWindows(HeadlessGame& game)
{
    std::string faults;
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        const Ref<Node> window = GameBundleManager::GetPrefab(type.name)->Copy(GlobalVars::uiPopUpRenderNode);
        ShowAllParts(*window);
        game.Run(0.1);
        for (const std::string& fault : Split(OverflowingTexts(window->GetAllInChildren<Label>()), '\n'))
            faults += fault.empty() ? "" : type.name + ": " + fault + "\n";
        window->Destroy();
    }
    return faults;
}

} // namespace fernhill
