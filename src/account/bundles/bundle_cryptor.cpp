/*
 * Puts a readable mark before the enciphered container, so that the way back can tell such a file
 * from others before it deciphers the rest with the same Key.
 */
#include "account/bundles/bundle_cryptor.h"

#include "core/cipher.h"

namespace pelagor {

constexpr std::string_view mark = "PGBUNDLE";

std::string BundleCryptor::EncryptBundle(std::string bundle) {
    BundleWordCipher(Key, BundleWordCipher::Encrypt).Transform(bundle);
    return std::string(mark) + bundle;
}

std::optional<std::string> BundleCryptor::DecriptBundle(std::string file) {
    if (!file.starts_with(mark)) return {};
    file.erase(0, mark.size());
    BundleWordCipher(Key, BundleWordCipher::Decrypt).Transform(file);
    return file;
}

}  // namespace pelagor
