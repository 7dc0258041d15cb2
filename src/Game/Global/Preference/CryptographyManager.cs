/*
 * Turns text into Base64 of its AES-CBC encryption and back, with key and vector from
 * CipherSettings. Both directions share one Aes object and lock it, since it can't serve two
 * threads at once.
 */
using System.Security.Cryptography;
using System.Text;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Encrypts with AES. Any thread may use it once it has started.</summary>
[Singleton]
public sealed class CryptographyManager(CipherSettings settings) : Component, ICryptographyManager, IPostResolved
{
    private readonly Aes aes = Aes.Create();

    public void PostResolved() => Init();

    /// <summary>
    /// Has to run before the first call; without it, Aes would make up a random key, and earlier
    /// saves could not be read.
    /// </summary>
    public void Init() => aes.Key = settings.AesKey;

    public string Encrypt(string data)
    {
        if (string.IsNullOrEmpty(data)) return "";
        lock (aes) return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(data), settings.IVKey));
    }

    public string Decrypt(string encodedData)
    {
        if (string.IsNullOrEmpty(encodedData)) return "";
        lock (aes) return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(encodedData), settings.IVKey));
    }
}
