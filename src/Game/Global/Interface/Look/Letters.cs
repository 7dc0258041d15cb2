using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>The text styles of the interface. Signal is for titles, buttons and all figures.</summary>
public static class Letters
{
    public static readonly TextStyle Poster = new("Signal", 128), Title = new("Signal", 72), Heading = new("Signal", 48),
        Figure = new("Signal", 40), Label = new("Signal", 32), Small = new("Signal", 25);

    /// <summary>Names and short instructions.</summary>
    public static readonly TextStyle Lead = new("TextBold", 27);

    /// <summary>Lines of a talk.</summary>
    public static readonly TextStyle Speech = new("Text", 31);

    /// <summary>Body text and notes; nothing is smaller than the second.</summary>
    public static readonly TextStyle Body = new("Text", 25), Note = new("Text", 22);
}
