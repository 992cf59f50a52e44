#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Base of a singleton component: the one created last is the Instance.
template <class T>
class MonoSingleton : public Component {
public:
    static inline Ref<T> Instance;

protected:
    using Component::Component;
    void OnCreate() override { Instance = static_cast<T*>(this); }
};

} // namespace fernhill
