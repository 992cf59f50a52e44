#include "game/core/attention/RedDotSystem.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

void Refuse(const std::string& why)
{
    GameDebug::LogError("RedDotSystem", why);
}

} // namespace

RedDotSystem::RedDotSystem(const std::vector<std::string>& paths)
{
    mRootNode->nodeName = paths.at(0);
    for (const std::string& path : paths)
        AddNewRedPointToTree(path);
}

void RedDotSystem::AddNewRedPointToTree(std::string_view path)
{
    const std::vector<std::string> levels = Split(path, '.');
    if (!StartsAtRoot(levels))
        return;
    RedDotNode* node = mRootNode.get();
    for (const std::string& level : std::span(levels).subspan(1)) {
        std::unique_ptr<RedDotNode>& child = node->dicChildren[level];
        if (!child)
            child.reset(new RedDotNode{.nodeName = level, .parent = node});
        node = child.get();
    }
}

void RedDotSystem::RemoveRedPointFromTree(std::string_view path)
{
    RedDotNode* const node = StartsAtRoot(Split(path, '.')) ? Find(path) : nullptr;
    if (!node)
        return;
    if (!node->parent)
        return Refuse("You Are Trying To Delete Root!");
    node->SetRedPointNum(0);
    node->parent->dicChildren.erase(std::string(node->nodeName));
}

void RedDotSystem::SetInvoke(std::string_view path, int number)
{
    if (RedDotNode* const node = Find(path); node && node->parent)
        node->SetRedPointNum(number);
}

void RedDotSystem::SetRedPointNodeCallBack(std::string_view path, OnPointNumChange callback)
{
    if (RedDotNode* const node = Find(path))
        node->numChangeFunc = std::move(callback);
}

bool RedDotSystem::StartsAtRoot(const std::vector<std::string>& levels) const
{
    const std::string first = levels.empty() ? "" : levels.front();
    if (first != mRootNode->nodeName)
        Refuse("RedPointTree Root Node Error:" + first);
    return first == mRootNode->nodeName;
}

RedDotSystem::RedDotNode* RedDotSystem::Find(std::string_view path) const
{
    const std::vector<std::string> levels = Split(path, '.');
    if (levels.size() < 2 && path != mRootNode->nodeName) {
        Refuse("Get Wrong Root Node! Current Is " + std::string(path));
        return nullptr;
    }
    RedDotNode* node = mRootNode.get();
    for (const std::string& level : std::span(levels).subspan(1)) {
        const auto child = node->dicChildren.find(level);
        if (child == node->dicChildren.end()) {
            Refuse("Does Not Contains Child Node: " + level);
            return nullptr;
        }
        node = child->second.get();
    }
    return node;
}

void RedDotSystem::RedDotNode::SetRedPointNum(int number)
{
    if (!dicChildren.empty())
        return Refuse("Only Can Set Leaf Nodes!");
    pointNum = number;
    NotifyPointNumChange();
    if (parent)
        parent->ChangePredPointNum();
}

void RedDotSystem::RedDotNode::ChangePredPointNum()
{
    int sum = 0;
    for (const auto& [name, child] : dicChildren)
        sum += child->pointNum;
    if (sum != pointNum || !hasFirstNotify) {
        pointNum = sum;
        hasFirstNotify = true;
        NotifyPointNumChange();
    }
    if (parent)
        parent->ChangePredPointNum();
}

} // namespace fernhill
