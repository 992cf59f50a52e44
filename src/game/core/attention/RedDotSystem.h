#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace fernhill {

// Red dot numbers in a fixed tree with dotted paths, "NewItem.Box". Only leaves are set; every other node shows the sum
// of its children. A wrong path is logged. RedDotRemind is the tree that grows as it is used.
class RedDotSystem {
public:
    struct RedDotNode;
    using OnPointNumChange = Callback<const RedDotNode&>;

    struct RedDotNode {
        void SetRedPointNum(int number);
        void NotifyPointNumChange() const { numChangeFunc(*this); }
        void ChangePredPointNum(); // sums up the children, then goes on with the parent

        std::string nodeName;
        int pointNum = 0;
        bool hasFirstNotify = false;
        RedDotNode* parent = nullptr;
        OnPointNumChange numChangeFunc;
        std::map<std::string, std::unique_ptr<RedDotNode>> dicChildren;
    };

    explicit RedDotSystem(const std::vector<std::string>& paths); // the first one names the root

    void AddNewRedPointToTree(std::string_view path);
    void RemoveRedPointFromTree(std::string_view path);
    void SetInvoke(std::string_view path, int number);
    void SetRedPointNodeCallBack(std::string_view path, OnPointNumChange callback);

private:
    bool StartsAtRoot(const std::vector<std::string>& levels) const;
    RedDotNode* Find(std::string_view path) const;

    std::unique_ptr<RedDotNode> mRootNode = std::make_unique<RedDotNode>();
};

// The red dots of new items, by their kind.
struct GameRedDotSystem {
    void Init() { *this = {}; }

    RedDotSystem newItemRedDot{{"NewItem", "NewItem.Role", "NewItem.Generator", "NewItem.Normal", "NewItem.Obstacle",
                                "NewItem.Box", "NewItem.Collection"}};
};

} // namespace fernhill
