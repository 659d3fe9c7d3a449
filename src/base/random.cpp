#include "base/random.h"

namespace pelagor {

Random& chance() {
    thread_local Random random;
    return random;
}

}  // namespace pelagor
