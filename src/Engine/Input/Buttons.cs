namespace Halyard.Engine.Input;

/// <summary>Looks up buttons by the names that scripts and binding files use.</summary>
public static class Buttons
{
    public static readonly int Count = Enum.GetValues<Button>().Length;

    public static bool IsPad(this Button button) => button >= Button.PadA;

    /// <summary>Parses a button's name in any case; digits stand for their keys.</summary>
    public static Button? Find(string name)
    {
        if (name.Length == 1 && char.IsAsciiDigit(name[0])) return (Button)((int)Button.Digit0 + name[0] - '0');
        bool isName = name.Length > 0 && char.IsAsciiLetter(name[0]);
        return isName && Enum.TryParse(name, ignoreCase: true, out Button button) && button != Button.None ? button : null;
    }

    /// <summary>The default name of a button, where no keyboard is there to tell what is printed on it.</summary>
    public static string PlainName(Button button) => button is >= Button.Digit0 and <= Button.Digit9
        ? button.ToString()[^1..] : button.ToString();
}
