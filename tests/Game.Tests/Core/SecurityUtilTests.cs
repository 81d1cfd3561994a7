/*
 * Compares MD5 digests with fixed values, and tests decryption on text encrypted here by .NET's
 * AES with a key lent to the static SecurityUtil.ResponseKey.
 */
using System.Security.Cryptography;
using System.Text;
using Xunit;

namespace Quillfen.Tests;

public class SecurityUtilTests
{
    [Theory]
    [InlineData("", "d41d8cd98f00b204e9800998ecf8427e")]
    [InlineData("abc", "900150983cd24fb0d6963f7d28e17f72")]
    public void Digests_texts(string text, string digest) => Assert.Equal(digest, SecurityUtil.Md5Sum(text));

    [Fact]
    public void Opens_what_was_locked_with_the_key_and_refuses_the_rest()
    {
        string before = SecurityUtil.ResponseKey;
        try
        {
            // AES needs a key of 16, 24 or 32 bytes, and these ASCII letters make 16 in UTF-8.
            SecurityUtil.ResponseKey = "sixteen letters!";
            byte[] iv = RandomNumberGenerator.GetBytes(16);
            using Aes aes = Aes.Create();
            aes.Key = Encoding.UTF8.GetBytes(SecurityUtil.ResponseKey);
            byte[] locked = aes.EncryptCbc(Encoding.UTF8.GetBytes("Für alle: 5 €"), iv);

            Assert.Equal("Für alle: 5 €", SecurityUtil.DecryptResponse(Convert.ToBase64String(locked), Convert.ToBase64String(iv)));
            // One byte short, the data no longer fills its last 16-byte block.
            Assert.ThrowsAny<CryptographicException>(() => SecurityUtil.DecryptResponse(Convert.ToBase64String(locked[..^1]), Convert.ToBase64String(iv)));
            Assert.Throws<FormatException>(() => SecurityUtil.DecryptResponse("?", Convert.ToBase64String(iv)));
        }
        finally
        {
            // The key is static and would otherwise stay changed for later tests.
            SecurityUtil.ResponseKey = before;
        }
    }
}
