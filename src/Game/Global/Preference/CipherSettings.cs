using System.Security.Cryptography;
using Halyard.Engine.Content;

namespace Halyard.Game.Global.Preference;

/// <summary>Key and initialisation vector of the encryption of saved games. Changing them makes every existing save unreadable.</summary>
public sealed record CipherSettings(byte[] AesKey, byte[] IVKey)
{
    public const string File = "save-cipher.json";

    /// <exception cref="InvalidDataException">The game must not start then: it would take every saved value for damaged.</exception>
    public static CipherSettings Read(ContentFolder content)
    {
        var faults = new Faults("content/" + File);
        var settings = Read(content, faults);
        return faults.Any ? throw new InvalidDataException(string.Join('\n', faults.All)) : settings;
    }

    /// <summary>Reads the file for the content check. A checksum tells of a single wrong digit.</summary>
    public static CipherSettings Read(ContentFolder content, Faults faults)
    {
        var data = DataValue.Read(content.PathOf(File), faults);
        var settings = new CipherSettings(Bytes("aesKeyHex", 32), Bytes("ivKeyHex", 16));
        byte[] check = Bytes("checkHex", 4);
        if (!faults.Any && !SHA256.HashData([.. settings.AesKey, .. settings.IVKey]).AsSpan(0, check.Length).SequenceEqual(check))
            faults.Add(data.Line, "\"aesKeyHex\" and \"ivKeyHex\" do not fit \"checkHex\". A wrong digit in them makes every saved game unreadable.");
        data.FaultUnread();
        return settings;

        byte[] Bytes(string field, int count)
        {
            var value = data.Get(field);
            string digits = value.Text().Replace(" ", "");
            if (digits.Length == count * 2 && digits.All(char.IsAsciiHexDigit)) return Convert.FromHexString(digits);
            faults.Add(value.Line, $"\"{field}\" must be {count} bytes in hexadecimal.");
            return [];
        }
    }
}
