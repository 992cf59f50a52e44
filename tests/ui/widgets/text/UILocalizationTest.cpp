#include "ui/widgets/text/UILocalization.h"
#include "engine/canvas/Install.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "framework/wiring/MessageCenter.h"
#include "ui/Install.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

TEST(UILocalization, KeepsWhatCodeHasWrittenUntilTheLanguageChanges)
{
    Frame frame;
    World world{frame};
    InstallCanvas();
    InstallUi();
    Node& node = NodeTemplate::Build(Value::Parse(R"({"name": "Text", "active": false, "components":
        [{"type": "Label"}, {"type": "UILocalization", "key": "UI_Hello"}]})"),
                                     world);
    Node& late = node.Copy();
    Label &text = *node.Get<Label>(), &lateText = *late.Get<Label>();

    node.SetActive(true);
    EXPECT_EQ(text.Text(), "UI_Hello"); // what has no text yet shows its key
    lateText.SetText("Ten");
    late.SetActive(true);
    EXPECT_EQ(lateText.Text(), "Ten");
    MessageCenter::SendMessage(GameMessage::ON_LANGUAGE_CHANGE);
    EXPECT_EQ(lateText.Text(), "UI_Hello");
}

} // namespace
} // namespace fernhill
