#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/canvas/Graphic.h"
#include "ui/windows/UIBase.h"

// Small boards of UIGameTop that no stage shows yet.

namespace fernhill {

// How many adverts are left in this stage.
class AdsBorad final : public UIBase {
public:
    explicit AdsBorad(Ref<Node> board) : UIBase(board) {}

    void AdsFillShow();
    void RefreshAdsBorad(int front);

    // --- Nobody uses these yet: for an advert that refills a booster step by step.
    // Both count one advert down. Without one left they do nothing, and drop the completion.
    void AdsIconFly(Vec3 fromPos, Completion onComplete);
    void AdsIconBig(Completion onComplete);

private:
    Child<Image> m_imgAds{this, "Image_ads"};
    Child<Label> m_textAdsCount{this, "Text_AdsCount"}, m_textAdsTip{this, "Text_AdsNotFill"};
};

// What an event collects during a stage.
class CollectProcessBorad final : public UIBase {
public:
    explicit CollectProcessBorad(Ref<Node> board) : UIBase(board) {}

    void Refresh() { m_uiObject->SetActive(false); }

    // --- Nobody uses this yet: for a bar that shakes when something reaches it.
    void CollectIconShake();
};

using RankingProcessBorad = CollectProcessBorad; // the same for a race

} // namespace fernhill
