#include "ui/Install.h"

#include "ui/UIWindowAnimation.h"

namespace fernhill {

void InstallUi()
{
    RegisterComponent<UIAgileObject>("UIAgileObject");
    RegisterComponent<UIWindowAnimation>("UIWindowAnimation");
}

} // namespace fernhill
