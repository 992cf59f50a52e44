/*
 * Holds what the car's windows share: picture names built from a destination's m_image, the two
 * buttons that act as the back key, the passing on of the car's state message to the window that
 * shows, and the book button's dot and wobble.
 */
#include "game/car/windows/CarWindow.h"

#include "game/core/app/MessageName.h"

namespace fernhill {

namespace {

// The families get this function, not its result, as they are static objects and the settings
// can't be counted on when those are built.
NameFamily::Members Stems()
{
    return NameFamily::Of(MapMaterialSettingData::Instance->m_listMapInfos, &MapMaterialSettingData::MapInfo::m_image);
}

} // namespace

// For an m_image of "lake", Sky gives "lake_sky" and Arrival "lake_scene2".
const NameFamily DestinationArt::Sky{NameFamily::Picture, "{0}_sky", &Stems};
const NameFamily DestinationArt::Scene{NameFamily::Picture, "{0}_scene", &Stems};
const NameFamily DestinationArt::Road{NameFamily::Picture, "{0}_road", &Stems};
const NameFamily DestinationArt::Arrival{NameFamily::Picture, "{0}_scene2", &Stems};
const NameFamily DestinationArt::Sign{NameFamily::Picture, "{0}_board", &Stems};
const NameFamily DestinationArt::Thumbnail{NameFamily::Picture, "{0}_1", &Stems};
const NameFamily DestinationArt::Cover{NameFamily::Picture, "{0}_cover", &Stems};

void CarWindow::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    MessageCenter::AddListener(MessageName::ON_MaterialCarState_CHANGE, Callback<>(this, [this] {
                                   if (Activite())
                                       OnCarStateChange();
                               }));
}

void BookButton::RefreshBookRed() const
{
    dot->SetActive(MapMaterialManager::Instance->HasBookDot());
}

void BookButton::DoRotationAniWhenOpen()
{
    // Degrees and seconds of each swing, 1.26 seconds in all. The last has to be 0, or the button
    // would stay tilted.
    constexpr std::pair<float, float> Swings[] = {{15, 0.08f},  {-15, 0.16f}, {12, 0.14f},
                                                  {-12, 0.28f}, {5, 0.2f},    {0, 0.4f}};
    // A wobble under way is left to finish, so two never turn the same node.
    if (m_wobble.IsRunning())
        return;
    Sequence wobble(*root);
    for (const auto& [degrees, seconds] : Swings)
        wobble.Append(Tween::Rotate(*root, {0, 0, degrees}, seconds, true));
    m_wobble = wobble.Play();
}

} // namespace fernhill
