// The master switch and level of everything that is heard.
#pragma once

namespace pelagor {

struct AudioListener_Controller {
    static void Initial();  // sets both as they were stored
    static bool IsOn();
    static float Volume();
    static void SetListener(bool isOn, float volume);
};

}  // namespace pelagor
