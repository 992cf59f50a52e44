#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

// Copies the children of another node below its own.
class UICopyItem final : public Component {
public:
    void Copy()
    {
        if (!m_trans)
            return;
        const std::vector<Node*> children(m_trans->Children().begin(), m_trans->Children().end());
        for (const Node* child : children)
            child->Copy(GetNode());
    }

private:
    COMPONENT(UICopyItem, Component, FIELD(m_trans, "trans"))

    Ref<Node> m_trans;
};

} // namespace fernhill
