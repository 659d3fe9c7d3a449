/*
 * Makes RSA key pairs and encrypts or decrypts single blocks with them through OpenSSL. Keys
 * travel as XML text: each operation parses its key document anew into a library key, and a new
 * pair is written from the same table of parts, so reading and writing agree on the names.
 * Encrypting and decrypting share one path, which is told which library calls to use; the file
 * functions put that path between a read and a write.
 */
#include "platform/rsa.h"

#include "base/base64.h"
#include "base/files.h"

#include <openssl/core_names.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>
#include <pugixml.hpp>

#include <memory>
#include <span>
#include <sstream>
#include <vector>

namespace pelagor::RSAEncrypt {

namespace {

// Turns a free function into a deleter type, so a unique_ptr can be built from the raw pointer
// alone.
template <auto free> struct Freed {
    template <class T> void operator()(T* thing) const { free(thing); }
};
using Number = std::unique_ptr<BIGNUM, Freed<BN_clear_free>>;
using Key = std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>>;
using Context = std::unique_ptr<EVP_PKEY_CTX, Freed<EVP_PKEY_CTX_free>>;

// The numbers of a key, as the document and as the library call them. A public key has the first two.
constexpr struct { const char *element, *parameter; } parts[] = {
    {"Modulus", OSSL_PKEY_PARAM_RSA_N},         {"Exponent", OSSL_PKEY_PARAM_RSA_E},
    {"P", OSSL_PKEY_PARAM_RSA_FACTOR1},         {"Q", OSSL_PKEY_PARAM_RSA_FACTOR2},
    {"DP", OSSL_PKEY_PARAM_RSA_EXPONENT1},      {"DQ", OSSL_PKEY_PARAM_RSA_EXPONENT2},
    {"InverseQ", OSSL_PKEY_PARAM_RSA_COEFFICIENT1}, {"D", OSSL_PKEY_PARAM_RSA_D}};
// Relies on the order of the table: were a private number moved among the first two, public
// documents would contain it.
constexpr std::size_t publicParts = 2;

// Reports the oldest error in the library's queue and clears the rest, so that a later failure
// doesn't give a leftover reason.
[[noreturn]] void fail(const std::string& what) {
    auto code = ERR_get_error();
    ERR_clear_error();
    const char* reason = code ? ERR_reason_error_string(code) : nullptr;
    throw DataError(reason ? what + ": " + reason : what);
}

// Big-endian without leading zeros: 65537 becomes the three bytes 1, 0, 1. The string gets its
// full size first, as the library writes straight into it.
std::string bytesOf(const BIGNUM* number) {
    std::string bytes(std::size_t(BN_num_bytes(number)), '\0');
    BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
    return bytes;
}
Number numberOf(const std::string& bytes) {
    auto data = reinterpret_cast<const unsigned char*>(bytes.data());
    return Number(BN_bin2bn(data, int(bytes.size()), nullptr));
}

std::string documentOf(EVP_PKEY* key, std::size_t count) {
    pugi::xml_document document;
    auto root = document.append_child("RSAKeyValue");
    for (auto& part : std::span(parts, count)) {
        // Must start as null: then the library allocates the number, and Number wipes and frees
        // it.
        BIGNUM* raw = nullptr;
        if (!EVP_PKEY_get_bn_param(key, part.parameter, &raw)) fail(part.element);
        Number number(raw);
        root.append_child(part.element).text().set(toBase64(bytesOf(raw)).c_str());
    }

    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

Key readKey(const std::string& text) {
    pugi::xml_document document;
    auto root = document.load_string(text.c_str()) ? document.child("RSAKeyValue") : pugi::xml_node();
    if (!root) throw DataError("not an RSA key document");

    // D alone decides the kind. A document that has it must have all eight parts; without it, two
    // are enough and others are ignored.
    bool isPrivate = bool(root.child("D"));
    std::unique_ptr<OSSL_PARAM_BLD, Freed<OSSL_PARAM_BLD_free>> builder(OSSL_PARAM_BLD_new());
    std::vector<Number> numbers;  // the builder only points to them
    for (auto& part : std::span(parts, isPrivate ? std::size(parts) : publicParts)) {
        auto bytes = fromBase64(root.child_value(part.element));
        // A missing element reads as empty text, so it ends here just like an empty one.
        if (!bytes || bytes->empty()) throw DataError(std::string("RSA key without its ") + part.element);
        numbers.push_back(numberOf(*bytes));
        // The vector may move its Numbers while it grows, but each BIGNUM stays where it is, so
        // the builder's pointers hold until the values are made from them below.
        OSSL_PARAM_BLD_push_BN(builder.get(), part.parameter, numbers.back().get());
    }
    std::unique_ptr<OSSL_PARAM, Freed<OSSL_PARAM_free>> values(OSSL_PARAM_BLD_to_param(builder.get()));

    Context context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    int kind = isPrivate ? EVP_PKEY_KEYPAIR : EVP_PKEY_PUBLIC_KEY;
    bool good = EVP_PKEY_fromdata_init(context.get()) > 0 &&
                EVP_PKEY_fromdata(context.get(), &key, kind, values.get()) > 0;
    if (!good) fail("RSA key");
    return Key(key);
}

// Encrypting and decrypting differ in two calls of the library only.
struct Way {
    decltype(EVP_PKEY_encrypt_init)* begin;
    decltype(EVP_PKEY_encrypt)* run;
};
constexpr Way encrypting{EVP_PKEY_encrypt_init, EVP_PKEY_encrypt};
constexpr Way decrypting{EVP_PKEY_decrypt_init, EVP_PKEY_decrypt};

std::string apply(const Way& way, const std::string& keyDocument, const std::string& content) {
    Key key = readKey(keyDocument);
    Context context(EVP_PKEY_CTX_new_from_pkey(nullptr, key.get(), nullptr));

    // A block is as long as the modulus, 256 bytes for a 2048-bit key. The call takes size as the
    // room it has and leaves the true length there, which is shorter after decrypting.
    std::string result(std::size_t(EVP_PKEY_get_size(key.get())), '\0');
    std::size_t size = result.size();
    auto from = reinterpret_cast<const unsigned char*>(content.data());
    auto to = reinterpret_cast<unsigned char*>(result.data());
    // The padding can be set only after the init call. It takes at least 11 bytes, so a 2048-bit
    // key encrypts at most 245 bytes of content; more fails here.
    bool good = way.begin(context.get()) > 0 &&
                EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) > 0 &&
                way.run(context.get(), to, &size, from, content.size()) > 0;
    if (!good) fail("RSA");

    result.resize(size);
    return result;
}

}  // namespace

Keys GenerateRSAKeys() {
    Key key(EVP_RSA_gen(2048));
    if (!key) fail("RSA keys");
    return {documentOf(key.get(), publicParts), documentOf(key.get(), std::size(parts))};
}

std::string Encrypt(const std::string& publicKey, const std::string& content) {
    return toBase64(apply(encrypting, publicKey, content));
}

std::string Decrypt(const std::string& privateKey, const std::string& encryptedContent) {
    auto bytes = fromBase64(encryptedContent);
    if (!bytes) throw DataError("not Base64");
    return apply(decrypting, privateKey, *bytes);
}

// The files hold the raw bytes, not Base64 as the string functions use. The source is read whole
// before anything is written, and a failure in between leaves the target untouched.
static void convert(const Way& way, const std::string& key, const std::string& from, const std::string& to) {
    auto content = readFile(from);
    if (!content) throw DataError(from + ": can't be read");

    try {
        *content = apply(way, key, *content);
    } catch (const DataError& problem) {
        throw DataError(from + ": " + problem.what());
    }
    if (!writeFile(to, *content, Access::Owner)) throw DataError(to + ": can't be written");
}

void EncryptFile(const std::string& publicKey, const std::string& from, const std::string& to) {
    convert(encrypting, publicKey, from, to);
}
void DecryptFile(const std::string& privateKey, const std::string& from, const std::string& to) {
    convert(decrypting, privateKey, from, to);
}

}  // namespace pelagor::RSAEncrypt
