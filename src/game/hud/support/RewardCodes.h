#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

// Redeems reward codes at the backend, one at a time, and credits each only once in this town. The backend repeats its
// answer, so one that was lost on the way comes with the next try.
class RewardCodes final : public Single<RewardCodes>, public Object {
public:
    RewardCodes();

    // Acts on what was typed into the contact window. The two hidden codes never reach the backend.
    void Enter(const std::string& text);
    bool IsWaiting() const { return !m_request.IsIdle(); } // for the backend's answer

private:
    Task<> Redeem(std::string code);

    std::vector<std::string> m_credited; // in lower case
    TaskScope m_request;
};

} // namespace fernhill
