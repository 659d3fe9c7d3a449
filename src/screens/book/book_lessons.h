// What lessons may do to the picture book: nothing. They find what they point at by its name, and nothing has to be held back.
#pragma once

namespace pelagor {

struct IUI_TeachingHandler_Picture {};

}  // namespace pelagor
