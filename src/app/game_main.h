// The first object of the game. It sets everything up, finds the way to the servers and keeps the main loop running.
#pragma once
#include "engine/objects/component.h"
#include "ui/dialogs/dialog_button.h"

#include <memory>
#include <string>
#include <vector>

namespace pelagor {

class GameLoop;
class Mono_SceneStateController;
struct DialogText;
struct DMServerResultStatus;
struct Data_FrontServer_Status;

class GameMain : public Component {
public:
    static inline Ref<GameMain> Instance;
    static inline std::string RsaPrivateKey;  // decrypts what the entry servers answer; set before the first scene
    static constexpr auto s_releaseVer = "", s_localVer = "";  // what a special build adds to its version
    static std::string GetClientVer();

    GameMain();
    ~GameMain() override;

private:
    void created() override;
    void update() override;
    void quitting() override;

    void setUp();
    void starGetEntranceServer();
    void entranceAnswered(const Data_FrontServer_Status& answer);
    void start_GameLoop();
    void restart_GameLoop();
    void changeToStartupScene(DMServerResultStatus status);

    using Retry = void (GameMain::*)();
    void offerRetry(const DialogText& text, Retry retry);
    void onRetryAnswer(Retry retry, DataUI_DialogWindow_Button::Ref button);
    void offerNewVersion();
    void openClientAppURL();

    struct Bridges;
    std::unique_ptr<Bridges> bridges_;
    std::unique_ptr<GameLoop> loop_;
    std::vector<std::string> entranceServerList_;
    Ref<Mono_SceneStateController> scenes_;
};

}  // namespace pelagor
