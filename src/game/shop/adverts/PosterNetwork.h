#pragma once

#include "services/ads/AdNetwork.h"

namespace fernhill {

// The advert network of a desktop: it shows the town's own posters in UIMockADS and earns nothing. An advert is always
// ready, except while one shows.
class PosterNetwork final : public AdNetwork, public Object {
public:
    void Initialize(Callback<const std::string&> onInitialized, Callback<const Event&> onEvent) override;
    void Load(AdType type, const std::string& adUnitId) override { Raise(Event::Loaded, type, adUnitId); }
    bool IsReady(AdType type, const std::string& adUnitId) const override;
    void Show(AdType type, const std::string& adUnitId) override;

private:
    void Raise(Event::Kind kind, AdType type, const std::string& adUnitId) const;

    Callback<const Event&> m_onEvent;
};

} // namespace fernhill
