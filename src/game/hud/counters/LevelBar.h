#pragma once

#include "ui/windows/UIBase.h"

#include <deque>

namespace fernhill {

// The player's level and the ring of experience around it. Each level that was gained fills the ring once.
class LevelBar final : public UIBase {
public:
    explicit LevelBar(Ref<Node> root);

    static float PlayerProgress(); // towards the next level, 0 to 1

    void Refresh();     // shows the player's values: at once, or after what is queued
    void OnExpChange(); // queues the way from what was last shown to the player's values
    void OnUpdate() override;

private:
    struct LevelChangeFillAnim {
        float startFill, endFill; // a whole ring takes a second
        int endLevel;
    };

    void Show(int level, float fill);

    Child<Image> m_progress{this, "LevelProgress"};
    Child<Label> m_textLevel{this, "TextLevel"};

    std::deque<LevelChangeFillAnim> m_animQueue; // the first one plays
    float m_elapsed = 0;
    int m_lastLevel = 1; // at the end of the queue
};

} // namespace fernhill
