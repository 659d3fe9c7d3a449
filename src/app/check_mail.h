// Looks for new mail, at most once a minute, for whichever screen asked last.
#pragma once
#include "core/global_state.h"
#include "requests/request.h"

namespace pelagor {

class CheckMailHandler : public Living {
public:
    static CheckMailHandler& Instance();
    static constexpr float CheckSpaceTime = 60;
    void CheckMail(Delegate<void()> refresh);

private:
    void checked(DMServerResultStatus status);
    DateTime lastCheckTime_;
    int player_ = 0;  // whose mail that was
    Delegate<void()> refresh_;
};

}  // namespace pelagor
