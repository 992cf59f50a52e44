/*
 * Passes each query for a flag to one provider shared by the whole process, and falls back to the
 * caller's default or an empty text without one.
 */
#include "framework/data/CloudFlag.h"

namespace fernhill {

namespace {
Ref<CloudFlagInterface> s_provider;
}

void CloudFlag::Load(Ref<CloudFlagInterface> provider)
{
    s_provider = provider;
}

int CloudFlag::GetInt(std::string_view key, int defaultValue)
{
    return s_provider ? s_provider->GetIntFlag(key, defaultValue) : defaultValue;
}

std::string CloudFlag::GetString(std::string_view key)
{
    return s_provider ? s_provider->GetStringFlag(key) : "";
}

void CloudFlag::Update()
{
    if (s_provider)
        s_provider->Update();
}

} // namespace fernhill
