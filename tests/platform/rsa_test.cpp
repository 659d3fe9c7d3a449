#include "platform/rsa.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

TEST(Rsa, TheOtherKeyOpensIt) {
    auto keys = RSAEncrypt::GenerateRSAKeys();
    EXPECT_EQ(keys.publicKey.find("<D>"), std::string::npos);
    for (std::string text : {"", "S1", "鑰匙"}) EXPECT_EQ(RSAEncrypt::Decrypt(keys.privateKey, RSAEncrypt::Encrypt(keys.publicKey, text)), text);

    auto secret = RSAEncrypt::Encrypt(keys.publicKey, "S1");
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.publicKey, secret), DataError);
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.privateKey, "no Base64"), DataError);
    EXPECT_THROW(RSAEncrypt::Decrypt(keys.privateKey, secret.substr(0, 40)), DataError);
    EXPECT_THROW(RSAEncrypt::Encrypt(keys.publicKey, std::string(300, 'x')), DataError);
    for (auto bad : {"", "<a/>", "<RSAKeyValue/>", "<RSAKeyValue><Modulus>AQAB</Modulus><Exponent>?</Exponent></RSAKeyValue>"})
        EXPECT_THROW(RSAEncrypt::Encrypt(bad, "x"), DataError) << bad;
}

}  // namespace
}  // namespace pelagor
