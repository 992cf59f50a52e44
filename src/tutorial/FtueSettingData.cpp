/*
 * Finds the name under which a step's actual class is registered, and checks tutorial ids within
 * their groups.
 */
#include "tutorial/FtueSettingData.h"

namespace fernhill {

std::string_view IFtueBehaviour::StepName() const
{
    return KindsOf<IFtueBehaviour>().Of(typeid(*this)).description->Name();
}

bool FtueSettingData::IsValidateID(int id) const
{
    // An id that appears once in each of two groups passes; twice in one group fails.
    return id >= 0 && std::ranges::none_of(ftueSettings, [id](const FtueSetting& group) {
               return std::ranges::count(group.Ftues, id, &Ftue::id) > 1;
           });
}

} // namespace fernhill
