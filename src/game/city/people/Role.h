#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// The story characters. A value's name is the key in MapGlobal::Roles and the name of its global script variable.
enum class Role : int32_t {
    None,
    MainRole,
    Tolvan,
    Butler,
    Customer1,
    Customer2,
    Parrot,
    Contractor,
    Deliveryman,
    Aviator,
    Baker,
    Farmer,
    Customer3,
    Customer4,
    Robot,
    Researcher,
    Fish,
    Pilot,
    Car
};
ENUM_NAMES(Role, None, MainRole, Tolvan, Butler, Customer1, Customer2, Parrot, Contractor, Deliveryman, Aviator, Baker,
           Farmer, Customer3, Customer4, Robot, Researcher, Fish, Pilot, Car)

} // namespace fernhill
