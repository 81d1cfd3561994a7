using System.Security.Cryptography;
using System.Text;

namespace Quillfen;

public static class SecurityUtil
{
    /// <summary>The 16 characters that the server encrypts its responses with; the build's settings supply them.</summary>
    public static string ResponseKey { get; set; } = "";

    /// <summary>The MD5 digest of a text as 32 lower-case digits. Tells texts apart, protects nothing.</summary>
    public static string Md5Sum(string strToEncrypt) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(strToEncrypt)));

    /// <summary>Opens a response of the server. Both texts are Base64; a damaged one raises an error.</summary>
    public static string DecryptResponse(string encryptedPayload, string iv)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(ResponseKey);
        var plain = aes.DecryptCbc(Convert.FromBase64String(encryptedPayload), Convert.FromBase64String(iv), PaddingMode.PKCS7);
        return Encoding.UTF8.GetString(plain);
    }
}
