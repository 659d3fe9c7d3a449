/*
 * Checks that text sealed with the public key opens with the private one and not with the public
 * key itself, and that unusable keys, damaged input and oversized text end in DataError. Keys are
 * passed as XML text and sealed text as Base64; the file functions are tested by a round trip over
 * temporary files.
 */
#include "platform/rsa.h"

#include "base/files.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

namespace pelagor {
namespace {

TEST(Rsa, TheOtherKeyOpensIt) {
    auto keys = RSAEncrypt::GenerateRSAKeys();
    // This element would hold the private exponent, which must not be handed out.
    EXPECT_EQ(keys.publicKey.find("<D>"), std::string::npos);
    for (std::string text : {"", "S1", "鑰匙"}) {
        auto sealed = RSAEncrypt::Encrypt(keys.publicKey, text);
        EXPECT_EQ(RSAEncrypt::Decrypt(keys.privateKey, sealed), text);
    }

    auto secret = RSAEncrypt::Encrypt(keys.publicKey, "S1");
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.publicKey, secret), DataError);
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.privateKey, "no Base64"), DataError);
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.privateKey, secret + secret), DataError);
    // Text must fit into one block, and 300 bytes do not.
    EXPECT_THROW(RSAEncrypt::Encrypt(keys.publicKey, std::string(300, 'x')), DataError);

    for (auto bad : {"", "<a/>", "<RSAKeyValue/>",
                     "<RSAKeyValue><Modulus>AQAB</Modulus><Exponent>?</Exponent></RSAKeyValue>"})
        EXPECT_THROW(RSAEncrypt::Encrypt(bad, "x"), DataError) << bad;
}

TEST(Rsa, AFileFitsIntoOneBlockOrIsRefusedByName) {
    auto keys = RSAEncrypt::GenerateRSAKeys();
    std::string file = testing::TempDir() + "pelagor_rsa" + std::to_string(getpid()), secret = file + ".secret";
    // The explicit length keeps the zero byte and what follows; without it the string would end
    // after k.
    writeFile(file, std::string("k\0y", 3));
    RSAEncrypt::EncryptFile(keys.publicKey, file, secret);
    EXPECT_NE(readFile(secret), readFile(file));
    RSAEncrypt::DecryptFile(keys.privateKey, secret, file + ".back");
    EXPECT_EQ(readFile(file + ".back"), readFile(file));
    writeFile(file, std::string(300, 'x'));
    try {
        RSAEncrypt::EncryptFile(keys.publicKey, file, secret);
        ADD_FAILURE();
    } catch (const DataError& problem) {
        EXPECT_TRUE(std::string(problem.what()).starts_with(file));
    }
    for (auto& made : {file, secret, file + ".back"}) std::filesystem::remove(made);
}

}  // namespace
}  // namespace pelagor
