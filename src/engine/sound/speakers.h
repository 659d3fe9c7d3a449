// What everything is heard from. Until somebody opens them, sounds play in silence, and end in their time all the same.
#pragma once

namespace pelagor {

bool openSpeakers();
bool speakersOpen();
void setListenerVolume(float volume);  // of everything heard, from 0 to 1; kept for speakers that open later

}  // namespace pelagor
