/*
 * Hashes, signs and encrypts with OpenSSL. Encrypt derives a key from the password and a new salt,
 * runs AES-256-GCM and packs salt, nonce, tag and ciphertext, in that order, into one Base64 text.
 * Decrypt cuts that text apart by the same sizes and returns nothing if the tag does not match.
 * Digests and random keys come out as lowercase hex.
 */
#include "Cipher.h"

#include "Files.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

// Neither these sizes nor Rounds are stored with the text, so changing one makes earlier texts
// unreadable.
constexpr std::size_t SaltSize = 16, NonceSize = 12, TagSize = 16, KeySize = 32;
constexpr int Rounds = 100'000;

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    // Going on after a failure could leave a key, salt or nonce predictable.
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("no random numbers to be had");
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const char letter : bytes) {
        // char may be signed, and a negative value would index outside digits. Byte 0xA7 gives
        // "a7".
        const auto byte = static_cast<unsigned char>(letter);
        (text += digits[byte >> 4]) += digits[byte & 15];
    }
    return text;
}

std::string Digest(std::string_view text, const EVP_MD* method) {
    // Room for the longest digest; size then tells how much was used, for SHA-256 32 bytes and so
    // 64 hex digits.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned int size = 0;
    EVP_Digest(text.data(), text.size(), Bytes(digest), &size, method, nullptr);
    return ToHex(std::string_view(digest).substr(0, size));
}

std::string DeriveKey(std::string_view password, std::string_view salt) {
    std::string key(KeySize, '\0');
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt), static_cast<int>(salt.size()),
                      Rounds, EVP_sha256(), static_cast<int>(KeySize), Bytes(key));
    return key;
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

// Runs the cipher over the whole text; for decrypting, the tag is checked at the end.
std::optional<std::string> Run(bool isEncrypting, std::string_view text, std::string_view key, std::string_view nonce,
                               std::string& tag) {
    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    std::string result(text.size(), '\0');
    int size = 0, rest = 0;
    EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), isEncrypting);
    EVP_CipherUpdate(context.get(), Bytes(result), &size, Bytes(text), static_cast<int>(text.size()));
    // Must come before the final step, which compares the tag. When encrypting, the tag exists
    // only after that step.
    if (!isEncrypting) EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data());
    // For decrypting, a wrong password or a changed text ends here, and the bytes already
    // decrypted are dropped.
    if (EVP_CipherFinal_ex(context.get(), Bytes(result) + size, &rest) != 1) return {};
    if (isEncrypting) EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag.data());
    return result;
}

} // namespace

std::string RandomKey(std::size_t bytes) { return ToHex(RandomBytes(bytes)); }

std::string Fingerprint(std::string_view text) { return Digest(text, EVP_sha256()); }
std::string Md5(std::string_view text) { return Digest(text, EVP_md5()); }

// Another way would refuse what was signed before: a social network's tokens hold for months.
std::string Sign(const std::string& text, const std::string& key) { return Fingerprint(key + Fingerprint(key + text)); }

std::string Encrypt(std::string_view text, std::string_view password) {
    // New for each call, as GCM must not use a nonce twice under one key. The same text thus
    // encrypts differently each time.
    const std::string salt = RandomBytes(SaltSize), nonce = RandomBytes(NonceSize);
    std::string tag(TagSize, '\0');
    const std::string secret = Run(true, text, DeriveKey(password, salt), nonce, tag).value();
    return ToBase64(salt + nonce + tag + secret);
}

std::optional<std::string> Decrypt(std::string_view text, std::string_view password) {
    const std::string bytes = FromBase64(text);
    // 16 + 12 + 16 = 44 bytes are the least, which is what an empty text encrypts to. With fewer,
    // the substr calls below could throw.
    if (bytes.size() < SaltSize + NonceSize + TagSize) return {};
    const std::string_view all = bytes;
    std::string tag(all.substr(SaltSize + NonceSize, TagSize));
    return Run(false, all.substr(SaltSize + NonceSize + TagSize), DeriveKey(password, all.substr(0, SaltSize)),
               all.substr(SaltSize, NonceSize), tag);
}

} // namespace engine
