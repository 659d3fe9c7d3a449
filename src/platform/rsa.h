// RSA with keys as XML documents (RSAKeyValue) and PKCS #1 v1.5 padding. Encrypted texts are Base64.
#pragma once
#include "base/json.h"

#include <string>

namespace pelagor::RSAEncrypt {

struct Keys { std::string publicKey, privateKey; };
Keys GenerateRSAKeys();

// Both throw a DataError that says why it can't be done. It never holds what is secret.
std::string Encrypt(const std::string& publicKey, const std::string& content);
std::string Decrypt(const std::string& privateKey, const std::string& encryptedContent);

// These do the same with a small file, such as one that holds a key: it must fit into one block. They throw, too.
void EncryptFile(const std::string& publicKey, const std::string& rawFilePath, const std::string& encryptedFilePath);
void DecryptFile(const std::string& privateKey, const std::string& encryptedFilePath,
                 const std::string& decryptedFilePath);

}  // namespace pelagor::RSAEncrypt
