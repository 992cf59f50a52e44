#include "ui/screen/MainScene.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

void BuildMainScene()
{
    const Ref<Node> scene = GameBundleManager::GetPrefab("Main");
    if (!scene)
        throw GameError("The program has no scene \"Main\"");
    Node& copy = scene->Copy();
    while (const Ref<Node> child = copy.Child(0))
        child->SetParent(nullptr, Keep::Local);
    copy.Destroy();
}

} // namespace fernhill
