// How a screen asks a server. Here the player sees that the game waits for an answer, and what went wrong. The screen
// only says what a good answer changes and, if need be, what else a failure does:
//
//     UI_DMServerHandler::Ask(this, OnBuy, [this](int left) { … }, item, count);
//     UI_DMServerHandler::Ask(this, OnChangeName, Either{[this] { build_AccountData(); }, [this] { Close(); }}, name);
#pragma once
#include "base/date_time.h"
#include "net/request_sender.h"
#include "platform/realtime_peer.h"
#include "ui/dialogs/dialog_button.h"

#include <optional>
#include <string>

namespace pelagor {

enum class Message : int;
struct DialogText;

// In place of options for ConnectBefore and ConnectAfter: the player doesn't wait, but hears of a failure.
constexpr int InBackground = 0;
enum ENUM_ConnectBeforeOption { ShowConnect = 1, PlayerPowerReady = 2, ErrorNonShow = 4 };
enum ENUM_ConnectAfterOption_Other { HideConnect = 1, ShowPlayerPower = 2 };
enum class ENUM_ConnectAfterError_Dialog { None_, Default };
// What the dialog's button does. By default it leads back to the sign-in where no answer has come, since only there the
// game hears what became of its question. After all else it only closes.
enum class ENUM_ConnectAfterError_Handle { None_, Default, Assign, QuitGame, SignIn };

// What went wrong on this side of the line. Lower codes are the servers' refusals.
struct ClientFailure {
    enum : int {
        SignIn_Facebook = 10000, SignIn_Google, SignIn_iOS,
        Advertisement, Purchase,
        PlayerData = 10007,  // at the start of the game
        Binding_Facebook = 10007, Binding_Google, Binding_iOS
    };
};

template <class Success, class Failure> struct Either {
    Success OnSuccess;
    Failure OnFailure;
};

struct UI_DMServerHandler {
    // False when nothing can be sent now. An answer that comes after its owner has gone changes nothing.
    template <class Owner, class Request, class Success, class... Asked>
    static bool Ask(Owner* owner, const Request& request, const Success& success, const Asked&... asked) {
        return askWith(ShowConnect, HideConnect, owner, request, success, asked...);
    }
    // The same for what may make the player's teams stronger: afterwards he sees by how much.
    template <class Owner, class Request, class Success, class... Asked>
    static bool AskForPower(Owner* owner, const Request& request, const Success& success, const Asked&... asked) {
        constexpr int before = ShowConnect | PlayerPowerReady, after = HideConnect | ShowPlayerPower;
        return askWith(before, after, owner, request, success, asked...);
    }

    // ---- Where other options are needed: the request then stands between ConnectBefore and ConnectAfter

    using AssignHandle = Delegate<void(ENUM_DialogButtonType, DMServerResultStatus)>;

    // Takes the options above, added up. False, and the player knows why, when nothing can be sent now. The time is how
    // long to wait, in seconds, before the way back to the sign-in is offered; 0 for the usual.
    static bool ConnectBefore(int option = ShowConnect, float waitBreakTime = 0);

    // False when the request failed. What the shop said comes along as detail.
    static bool ConnectAfter(DMServerResultStatus status, int other = HideConnect,
                             ENUM_ConnectAfterError_Dialog dialog = ENUM_ConnectAfterError_Dialog::Default,
                             ENUM_ConnectAfterError_Handle handle = ENUM_ConnectAfterError_Handle::Default,
                             AssignHandle assignhandle = {}, const std::string& detail = {});

    // ---- When something went wrong

    static inline int Troubles = 0;  // that the player has been told of

    // No answer came, or none that can be read. The question may have been heard all the same.
    static bool IsUnanswered(DMServerResultStatus status) {
        return !status.Success && status.ResultCode <= int(ErrorMsgCode::Client_Timeout_Sented_To_Server);
    }
    // For a request that mustn't get lost: the player sends it again, as often as he likes, or signs in anew and finds
    // everything as the servers have it.
    static void OfferToAskAgain(Message why, Delegate<void()> ask);

    // What to tell the player about an error code, or `otherwise` for a code without words of its own.
    static DialogText GetErrorMessage(int errorCode, const DialogText& otherwise);

    // Each day at a fixed time the servers renew the player. Whoever signed in before that has to do so again.
    static bool CheckReSignIn() { return signInTime_ && IsNewDaySince(*signInTime_); }
    static bool IsNewDaySince(DateTime signedIn);
    static bool TellOfNewDay();  // to ask before the game itself says "not today". False when no new day has come
    static void SetupSignIn(DateTime signedIn) { signInTime_ = signedIn; }
    static void ReleaseSignIn() { signInTime_.reset(); }

private:
    template <class Owner, class Request, class Success, class Failure, class... Asked>
    static bool askWith(int before, int after, Owner* owner, const Request& request,
                        const Either<Success, Failure>& either, const Asked&... asked) {
        if (!ConnectBefore(before)) return false;
        auto answered = [either, after](DMServerResultStatus status, const auto&... shown) {
            if (ConnectAfter(status, after)) either.OnSuccess(shown...);
            else either.OnFailure();
        };
        request(asked..., bind(owner, answered));
        return true;
    }
    template <class Owner, class Request, class Success, class... Asked>
    static bool askWith(int before, int after, Owner* owner, const Request& request, const Success& success,
                        const Asked&... asked) {
        return askWith(before, after, owner, request, Either{success, [] {}}, asked...);
    }

    static inline std::optional<DateTime> signInTime_;
};

// Tells the player when the line to a server breaks.
struct UI_DMServerHandler_Peer {
    static void RegisteSvrStatus();  // for each new ConnSvr
    static void OnConnServerStatusChangeHandler(ClientStatusCode statusCode);
};

}  // namespace pelagor
