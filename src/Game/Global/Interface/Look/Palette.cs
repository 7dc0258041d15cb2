using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Palette colours that records may name.</summary>
public enum Dye { Cloth, Ink, Amber, Red, Teal, Blue }

/// <summary>All colours of the interface, each with one meaning.</summary>
public static class Palette
{
    /// <summary>Background of menus, text on cloth, and the outline that keeps marks readable over any picture.</summary>
    public static readonly Colour Ink = new(0x15, 0x1C, 0x3B);

    /// <summary>Elements on ink: buttons at rest, empty bars.</summary>
    public static readonly Colour InkRaised = new(0x27, 0x31, 0x5C);

    /// <summary>Lines and secondary text on ink.</summary>
    public static readonly Colour InkQuiet = new(0x9A, 0xA3, 0xC7);

    /// <summary>Text on ink, sheets to read from, and the neutral state.</summary>
    public static readonly Colour Cloth = new(0xFF, 0xF4, 0xDF);

    /// <summary>Fields and lines on cloth.</summary>
    public static readonly Colour ClothFolded = new(0xF0, 0xDD, 0xB8);

    /// <summary>Secondary text on cloth.</summary>
    public static readonly Colour ClothQuiet = new(0x6E, 0x66, 0x70);

    /// <summary>The player's own things: focus, position on the map, route, money. Text over the city uses the pale one.</summary>
    public static readonly Colour Amber = new(0xFF, 0xB3, 0x1F), AmberPale = new(0xFF, 0xD0, 0x78);

    /// <summary>Danger, loss, the law. Text uses the light one on ink, the pale one over the city and the deep one on cloth.</summary>
    public static readonly Colour Red = new(0xF0, 0x43, 0x3A), RedLight = new(0xFF, 0x8A, 0x7E), RedPale = new(0xFF, 0xB8, 0xAE), RedDeep = new(0xC4, 0x28, 0x20);

    /// <summary>Gain, friends, gems. Text uses the pale one over the city and the deep one on cloth.</summary>
    public static readonly Colour Teal = new(0x14, 0xB8, 0xA0), TealPale = new(0x7C, 0xE8, 0xD6), TealDeep = new(0x0A, 0x77, 0x69);

    /// <summary>Protection, water, facts.</summary>
    public static readonly Colour Blue = new(0x3D, 0x7B, 0xF2);

    public static Colour Of(Dye dye) => dye switch { Dye.Ink => Ink, Dye.Amber => Amber, Dye.Red => Red, Dye.Teal => Teal, Dye.Blue => Blue, _ => Cloth };

    /// <summary>The colour of text and icons that is readable on a background.</summary>
    public static Colour On(Colour ground) => ground == Amber || ground == Teal || ground == Cloth || ground == ClothFolded ? Ink : Cloth;
}
