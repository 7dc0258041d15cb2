using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Encrypts saved games against curious eyes. The key comes with the game, so it is no protection against anybody who looks for it.
/// </summary>
public interface ICryptographyManager : IBean
{
    string Encrypt(string data);

    /// <exception cref="FormatException">This is no enciphered text.</exception>
    /// <exception cref="System.Security.Cryptography.CryptographicException">It is damaged.</exception>
    string Decrypt(string encodedData);

    void Init();
}
