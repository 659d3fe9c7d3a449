// Plays the real program from a few lines of text: finds things by their names, presses and types as a player would,
// and takes pictures. It stops at the first line that fails, and says why.
//
//     # the mail, from the island, where no lesson leads
//     press ui_Home_MenuItem_Mail
//     until txt_TotalCount              # goes on once it shows; "until no txt_TotalCount" once it is gone
//     expect txt_TotalCount 3           # shows exactly this
//     press ui_Mail_Cell/btn_Main       # one below the other
//     wait 1
//     picture mail                      # pictures/mail.png
//     drag Scroll_Main up 300           # in units of the reference screen; also "drag img_Card to img_Slot"
//     press "Take all gifts (1)"        # what bears this text
//
// Also: open NAME (a screen or scene of content/), size 960x540, back, type NAME TEXT, hold NAME SECONDS. "touch NAME"
// and "carry NAME up 300" leave the finger there until "release".
//
//     ./play --drive FILE              # in the window
//     ./play --headless --drive FILE   # at once, and without one
#pragma once
#include <functional>
#include <string>

namespace pelagor {

class Window;

bool drive(const std::string& file, Window* window);  // without a window, waits take no time

// Opens a screen on a canvas of its own, or a scene in place of the present one.
bool open(const std::string& name);

// Plays one frame without a window. It takes no real time, unless a server or another thread owes an answer.
void playOn(float frameTime = 1 / 60.0f);

// Plays until `holds` says yes. False when it hasn't after a minute.
bool playUntil(const std::function<bool()>& holds, const std::function<void()>& frame = [] { playOn(); });

}  // namespace pelagor
