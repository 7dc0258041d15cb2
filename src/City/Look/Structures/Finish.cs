using Halyard.City.Plan;
using Halyard.Engine.Physics;

namespace Halyard.City.Look.Structures;

/// <summary>Material and colour of a part. MadeOf is its surface type for footsteps, where the material does not tell.</summary>
internal readonly record struct Finish(string Surface, PaintColour Colour, Substance? MadeOf = null)
{
    public static Finish White { get; } = Paint("#eeece4");
    public static Finish Cream { get; } = Paint("#e6dabf");
    public static Finish Iron { get; } = Paint("#2c353d") with { MadeOf = Substance.Metal };
    public static Finish Shadow { get; } = Paint("#15181c");
    public static Finish Steel { get; } = Paint("#7f8b93") with { MadeOf = Substance.Metal };
    public static Finish Slate { get; } = Paint("#44525f");
    public static Finish Wood { get; } = Paint("#7a5436") with { MadeOf = Substance.Wood };
    public static Finish DarkWood { get; } = Paint("#4a3122") with { MadeOf = Substance.Wood };
    public static Finish Planks { get; } = Paint("#a3835b") with { MadeOf = Substance.Wood };
    public static Finish Rope { get; } = Paint("#c4ab78");
    public static Finish Red { get; } = Paint("#bf3f32");
    public static Finish Blue { get; } = Paint("#2c6aa3");
    public static Finish Yellow { get; } = Paint("#dfa92e");
    public static Finish Amber { get; } = Paint("#d98a26");
    public static Finish Teal { get; } = Paint("#238581");
    public static Finish ShipGreen { get; } = Paint("#2a5f4e");
    public static Finish Copper { get; } = Paint("#55897a");
    public static Finish Brass { get; } = new(Surfaces.Metal, PaintColour.Parse("#d9a63a"));
    public static Finish Silver { get; } = new(Surfaces.Metal, PaintColour.Parse("#c9ced2"));
    public static Finish Stone { get; } = new(Surfaces.Masonry, PaintColour.Parse("#d6cdb9"));
    public static Finish Concrete { get; } = new(Surfaces.Render, PaintColour.Parse("#b9b6ad"));
    public static Finish Paving { get; } = new(Surfaces.Paving, PaintColour.Parse("#c9c3b6"));
    public static Finish Brick { get; } = new(Surfaces.Brick, PaintColour.Parse("#9a5340"));
    public static Finish SlateTiles { get; } = new(Surfaces.Slates, PaintColour.Parse("#566472"));
    public static Finish Felt { get; } = new(Surfaces.FlatRoof, PaintColour.Parse("#85878a"));

    /// <summary>Glass with a room behind it, which is lit or not at random.</summary>
    public static Finish Room { get; } = new(StructureSurfaces.Room, PaintColour.White);

    /// <summary>Glass with a room full of books behind it, in which few still read at night.</summary>
    public static Finish Study { get; } = new(StructureSurfaces.Study, PaintColour.White);

    /// <summary>Glass with the lobby of an office behind it, which is lit by day and night.</summary>
    public static Finish Lobby { get; } = new(StructureSurfaces.Hall, PaintColour.White);

    /// <summary>Glass of a hall that is lit all night.</summary>
    public static Finish LitGlass { get; } = new(StructureSurfaces.LitGlass, PaintColour.Parse("#ffcf94"));

    public static Finish WarmLight { get; } = Light("#ffd9a0");
    public static Finish WhiteLight { get; } = Light("#f4f1e6");
    public static Finish RedLight { get; } = Light("#e0382c");
    public static Finish TealLight { get; } = Light("#35c9bd");

    /// <summary>A signal colour, for whatever should look festive.</summary>
    public static Finish Flag(int number) => (number & 3) switch { 0 => Red, 1 => Yellow, 2 => Blue, _ => White };

    public static Finish Paint(string colour) => Paint(PaintColour.Parse(colour));

    public static Finish Paint(PaintColour colour) => new(Surfaces.Paint, colour);

    public static Finish Plaster(PaintColour colour) => new(Surfaces.Render, colour);

    public static Finish Glaze(PaintColour colour) => new(StructureSurfaces.Glaze, colour);

    public static Finish Glaze(string colour) => Glaze(PaintColour.Parse(colour));

    /// <summary>Bulbs and neon: paint by day, bright at night.</summary>
    public static Finish Light(string colour) => new(StructureSurfaces.Bulb, PaintColour.Parse(colour));

    public bool Shines => Surface is StructureSurfaces.Bulb or StructureSurfaces.LitGlass;

    public Finish Darker(float by) => this with { Colour = Colour.Darker(by) };

    public Finish In(PaintColour colour) => this with { Colour = colour };

    public Finish In(string colour) => In(PaintColour.Parse(colour));

    /// <summary>The finish with a faint glow at night, for what is too tall or too wide for lamps.</summary>
    public Finish Floodlit => this with { Surface = StructureSurfaces.Floodlit };
}
