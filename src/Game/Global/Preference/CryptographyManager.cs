using System.Security.Cryptography;
using System.Text;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Any thread may use it once it has started.</summary>
[Singleton]
public sealed class CryptographyManager : Component, ICryptographyManager, IPostResolved
{
    // Saved games can only be read with these, so they never change.
    private const string AesKeyHex = "bd 01 86 6f 4f 12 f6 2a 7f 6b 75 c4 8a c9 a9 65 02 d2 19 f0 d8 46 24 a7 01 70 f9 1f f6 4b ae 82";
    private const string IVKeyHex = "3c 46 d3 c5 78 22 ac ae 76 85 dc f4 88 c7 75 01";

    private readonly Aes aes = Aes.Create();
    private byte[] ivKey = [];

    public void PostResolved() => Init();

    public void Init()
    {
        ivKey = Convert.FromHexString(IVKeyHex.Replace(" ", ""));
        aes.Key = Convert.FromHexString(AesKeyHex.Replace(" ", ""));
    }

    public string Encrypt(string data)
    {
        if (string.IsNullOrEmpty(data)) return "";
        lock (aes) return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(data), ivKey));
    }

    public string Decrypt(string encodedData)
    {
        if (string.IsNullOrEmpty(encodedData)) return "";
        lock (aes) return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(encodedData), ivKey));
    }
}
