// The sound output. Until it is opened, sounds play unheard, and take as long as they would.
#pragma once

namespace pelagor {

bool openSpeakers();
bool speakersOpen();
void setListenerVolume(float volume);  // of everything heard, from 0 to 1; kept for speakers that open later

}  // namespace pelagor
