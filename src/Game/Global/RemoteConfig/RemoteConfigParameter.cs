using System.Globalization;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>A parameter with its default. Its type never changes: long, double, bool or string.</summary>
/// <param name="key">What the service calls it; by itself its name.</param>
internal sealed class RemoteConfigParameter(RemoteConfigParameterName name, object value, string? key = null)
{
    public RemoteConfigParameterName ParameterName { get; } = name;
    public string Key { get; } = key ?? name.ToString();
    public object Value { get; private set; } = value;

    /// <summary>Parses a value. False, and no change, for an invalid text.</summary>
    public bool Read(string text)
    {
        text = text.Trim();
        object? read = Value switch
        {
            long => long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? number : null,
            // Some people write 40,5.
            double => double.TryParse(text.Replace(',', '.'), CultureInfo.InvariantCulture, out double number) && double.IsFinite(number) ? number : null,
            bool => bool.TryParse(text, out bool flag) ? flag : null,
            _ => text,
        };
        Value = read ?? Value;
        return read != null;
    }
}
