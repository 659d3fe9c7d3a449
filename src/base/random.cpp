/*
 * Makes random names and gives each thread a generator of its own, so that draws need no lock.
 */
#include "base/random.h"

#include <string_view>

namespace pelagor {

std::string Random::RandomString(int length) {
    constexpr std::string_view signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::string text;
    while (std::ssize(text) < length) text += signs[std::size_t(below(0, int(signs.size())))];
    // A length of zero or less gives an empty text.
    return text;
}

Random& chance() {
    thread_local Random random;
    return random;
}

}  // namespace pelagor
