// Plays the real program from a few lines of text: finds things by their names, presses and types as a player would, and
// takes pictures. It stops at the first line that fails, and says why.
//
//     # the mail screen
//     press btn_Mail
//     until MailUI                      goes on once it shows; "until no MailUI" once it is gone
//     expect txt_Count 3                shows exactly this
//     press uiForm_Letters/btn_Read     one below the other
//     press "Confirm"                   what bears this text
//     type txtInput_Name Ada Lovelace
//     drag obj_Letters up 300           in units of the reference screen; also "drag img_Card to img_Slot"
//     hold btn_Upgrade 2
//     picture mail                      pictures/mail.png
//
// Also: open NAME (a screen or scene of content/), size 960x540, wait SECONDS, back, touch NAME, or
// carry it as "drag" does, and, later, release.
//
// Run it with   ./play --drive FILE   and, to have it done at once and without a window,   ./play --headless --drive FILE
#pragma once
#include <functional>
#include <string>

namespace pelagor {

class Window;

bool drive(const std::string& file, Window* window);  // without a window, waits take no time
bool open(const std::string& name);                   // a screen, on a canvas of its own, or a scene in place of the present one

// A frame without a window. It takes no time, unless others owe an answer.
void playOn(float frameTime = 1 / 60.0f);
bool playUntil(const std::function<bool()>& holds, const std::function<void()>& frame = [] { playOn(); });  // gives up after a minute

}  // namespace pelagor
