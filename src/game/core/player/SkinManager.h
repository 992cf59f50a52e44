#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

struct SkinData {
    int m_id = 0;
    bool m_bGet = false; // owned
};
RECORD(SkinData, m_id, m_bGet)

struct SkinArchive {
    int mergeSkinId = 0;
    std::vector<int> mergeSkins; // owned
    int headSkinId = 0;
    std::vector<SkinData> headSkins; // one for each head of the table
    int frameSkinId = 0;
    std::vector<SkinData> frameSkins;
};
RECORD(SkinArchive, mergeSkinId, mergeSkins, headSkinId, headSkins, frameSkinId, frameSkins)

// Which board skins, heads and frames the player owns and has chosen. SkinConfig describes them; an unknown id gives
// the first picture of its kind and is not owned.
class SkinManager final : public Single<SkinManager> {
public:
    SkinManager();
    void SaveUserData();

    // --- Skins of the board
    static bool IsMergeSkinActive() { return true; }
    void AddMergeSkin(int skinId);
    const std::vector<int>& GetMergeSkins() const { return m_archive.mergeSkins; }
    std::string GetMergeSkinIcon(int skinId) const;
    int GetCurSkinId() const { return m_archive.mergeSkinId; }
    void SetCurSkinId(int id) { m_archive.mergeSkinId = id; }

    // --- Heads
    void AddHeadSkin(int skinId);
    bool IsHeadIconGet(int id) const;
    const std::vector<SkinData>& GetHeadList() const { return m_archive.headSkins; }
    int GetHeadId() const { return m_archive.headSkinId; }
    void SetHeadId(int id) { m_archive.headSkinId = id; }
    std::string GetHeadIcon(int id) const;
    std::string GetHeadIcon() const { return GetHeadIcon(GetHeadId()); }
    int GetRandomHeadId() const; // by weight, for simulated players

    // --- Frames
    void AddHeadFrameSkin(int skinId);
    bool IsHeadFrameGet(int id) const;
    const std::vector<SkinData>& GetFrameList() const { return m_archive.frameSkins; }
    int GetFrameId() const { return m_archive.frameSkinId; }
    void SetFrameId(int id) { m_archive.frameSkinId = id; }
    std::string GetFrameIcon(int id) const;
    std::string GetFrameIcon() const { return GetFrameIcon(GetFrameId()); }
    int GetRandomFrameId() const;

    // Key of the text that says where a head (type 0) or a frame (any other type) comes from.
    std::string GetFromKey(int type, int id) const;

    int m_newHeadID = 0, m_newFrameID = 0; // granted last

private:
    SkinArchive m_archive;
};

} // namespace fernhill
