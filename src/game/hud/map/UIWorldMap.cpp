/*
 * Rebuilds the markers of the world map each time the window is about to show: one fixed marker
 * for the loaded map and a fresh copy of the template for each other open map. A tap on a copy
 * closes the window and has MapState change the map behind a loading curtain. The copies are
 * listed while the window is up and destroyed once it has hidden.
 */
#include "game/hud/map/UIWorldMap.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/app/GameSession.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapScene.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Tip.h"

namespace fernhill {

namespace {

const MapScene& Map()
{
    return *GameSession::Instance->Hubs().map;
}

// The introduction map is open from the start and counts first.
bool IsOpen(int id)
{
    constexpr int IntroductionMap = 3;
    // With an OpenMapCount of 3, maps 0 and 1 are open besides the introduction map, which uses up
    // one of the count.
    return id == IntroductionMap || id < Map().OpenMapCount() - 1;
}

void PutOn(Node& marker, Ref<Node> anchor)
{
    marker.SetParent(anchor, Keep::Local);
    // The parent changes with local values kept, so the offset from the old place must be cleared
    // to land on the anchor.
    marker.Rect()->SetAnchoredPosition({});
    marker.SetActive(true);
}

} // namespace

void UIWorldMap::OnCreate()
{
    m_currentPos->OnClick(&UIWorldMap::OnCurrentPos);
    m_buttonClose->OnClick({this, &UIWorldMap::OnBackKey});
    m_buttonMask->OnClick({this, &UIWorldMap::OnBackKey});
}

void UIWorldMap::OnPreShow()
{
    UI::OnPreShow();
    for (int id = 0; id < MapScene::MapCount; ++id) {
        const bool isLoaded = id == Map().CurrentMapIndex();
        if (isLoaded)
            PutOn(m_currentPos->GetNode(), WorldPos[size_t(id)]);
        else if (IsOpen(id))
            AddDestination(id);
        WorldPos[size_t(id)]->SetActive(isLoaded || IsOpen(id));
    }
}

void UIWorldMap::AddDestination(int id)
{
    Node& marker = m_destPos->Copy();
    marker.SetName("DestPos_" + ToText(id));
    PutOn(marker, WorldPos[size_t(id)]);
    AddClickEvent(marker.Get<Button>(), {*this, [this, id] { LoadMap(id); }});
    m_listObjects.push_back(marker);
}

void UIWorldMap::OnHideOver()
{
    // The list is emptied as it is taken, so the next showing starts without references to
    // destroyed markers.
    for (const Ref<Node>& marker : std::exchange(m_listObjects, {}))
        marker->Destroy();
}

void UIWorldMap::OnCurrentPos()
{
    Tip::Show("Key_ItsNowMap");
}

void UIWorldMap::LoadMap(int id)
{
    if (id == Map().CurrentMapIndex())
        return OnCurrentPos();
    CloseThis(); // locks the window
    const Ref<UILoadingGame> curtain = UILoadingGame::Show();
    // The callback is bound to the curtain and not to this window, which is already closing.
    MapState::Instance->ChangeMapToLoad(id, {curtain, [curtain] { curtain->Hide(); }});
}

} // namespace fernhill
