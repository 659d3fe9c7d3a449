// A picture of the stage without a window.
//
//     savePicture("mail.png");   // as large as the screen is
//
// To look at any screen or scene of content/:   ./play --picture SignIn sign_in.png [HEIGHT]
#pragma once
#include "engine/pictures/pixels.h"

#include <string>

namespace pelagor {

const Pixels& takePicture();  // good until the next one
bool paintPicture();          // the same, but leaves it on the card; false if it looks like the last one
bool savePicture(const std::string& path);

}  // namespace pelagor
