/*
 * Runs a completion's function at once, or hands it to the frame's queue when it would be lost
 * unrun.
 */
#include "engine/base/calls/Completion.h"

#include "engine/base/time/Frame.h"

namespace fernhill::engine {

Completion& Completion::operator=(Completion&& other) noexcept
{
    if (this != &other) {
        Queue();
        m_body = std::move(other.m_body);
    }
    return *this;
}

Completion::~Completion()
{
    Queue();
}

void Completion::operator()()
{
    // The field is emptied first, so the function may call or destroy this completion without
    // running twice or losing its captures midway.
    const std::unique_ptr<Body> body = std::move(m_body);
    if (body && body->owner.Alive())
        body->Run();
}

void Completion::Queue() noexcept
{
    if (!m_body)
        return;
    if (Frame* frame = Frame::TryCurrent(); frame && m_body->owner.Alive())
        frame->Queue(std::move(*this));
    m_body.reset();
}

} // namespace fernhill::engine
