using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Physics;

namespace Halyard.City.Land;

/// <summary>Surface material and tint of the ground.</summary>
internal readonly record struct GroundCover(string Surface, PaintColour Tint)
{
    private static readonly BlockForm[] OpenCountry = [BlockForm.Wild, BlockForm.Heath, BlockForm.Dry, BlockForm.Field];

    public static GroundCover Road { get; } = new(Surfaces.Asphalt, new(0.57f, 0.575f, 0.6f));
    public static GroundCover Pavement { get; } = new(Surfaces.Paving, new(0.86f, 0.85f, 0.82f));
    public static GroundCover Kerbstone { get; } = new(Surfaces.Masonry, new(0.95f, 0.94f, 0.9f));
    public static GroundCover OldStreet { get; } = new(Surfaces.Cobbles, new(0.9f, 0.86f, 0.8f));
    public static GroundCover DarkSetts { get; } = new(Surfaces.Cobbles, new(0.58f, 0.6f, 0.63f));
    public static GroundCover Basalt { get; } = new(Surfaces.Cobbles, new(0.6f, 0.615f, 0.64f));
    public static GroundCover Porphyry { get; } = new(Surfaces.Cobbles, new(0.8f, 0.62f, 0.56f));
    public static GroundCover PatternSetts { get; } = new(Surfaces.Cobbles, new(0.74f, 0.725f, 0.7f));
    public static GroundCover CrossingSetts { get; } = new(Surfaces.Cobbles, new(0.8f, 0.53f, 0.43f));
    public static GroundCover PavementSetts { get; } = new(Surfaces.Cobbles, new(0.78f, 0.74f, 0.69f));
    public static GroundCover PavementBand { get; } = new(Surfaces.Paving, new(0.66f, 0.6f, 0.54f));
    public static GroundCover YardBand { get; } = new(Surfaces.Paving, new(0.76f, 0.53f, 0.43f));
    public static GroundCover Path { get; } = new(Surfaces.Earth, PaintColour.Parse("#b09f82"));
    public static GroundCover Gravel { get; } = new(Surfaces.Earth, PaintColour.Parse("#dccba6"));
    public static GroundCover ThinGrass { get; } = new(Surfaces.Grass, PaintColour.Parse("#868455"));
    public static GroundCover MownGrass { get; } = new(Surfaces.Grass, PaintColour.Parse("#8b9a58"));
    public static GroundCover SeaBed { get; } = new(Surfaces.Earth, PaintColour.Parse("#b5a878"));
    public static GroundCover PitFloor { get; } = new(Surfaces.Earth, PaintColour.Parse("#9c7650"));
    public static GroundCover Runway { get; } = new(Surfaces.Asphalt, new(0.8f, 0.8f, 0.81f));
    public static GroundCover Apron { get; } = new(Surfaces.Hardstanding, new(0.8f, 0.82f, 0.82f));

    /// <summary>Whether it sounds and holds like stone, whatever it is paved with.</summary>
    public bool IsHard => Surfaces.SubstanceOf(Surface) == Substance.Stone;

    /// <summary>Whether a patch is a lawn in town, which is watered and mown also on a slope.</summary>
    public static bool IsTended(GroundPatch patch)
        => patch.Surface == Surfaces.Grass && Array.TrueForAll(OpenCountry, form => patch.Tint != Of(form).Tint);

    public static GroundCover Of(BlockForm form) => form switch
    {
        BlockForm.Green => new(Surfaces.Grass, PaintColour.Parse("#5f7546")),
        BlockForm.Wild => new(Surfaces.Grass, PaintColour.Parse("#647348")),
        BlockForm.House => new(Surfaces.Grass, PaintColour.Parse("#6b8150")),
        BlockForm.Slab => new(Surfaces.Grass, PaintColour.Parse("#687d50")),
        BlockForm.Heath => new(Surfaces.Grass, PaintColour.Parse("#74784c")),
        BlockForm.Dry => new(Surfaces.Grass, PaintColour.Parse("#9f9666")),
        BlockForm.Field => new(Surfaces.Grass, PaintColour.Parse("#a89a5c")),
        BlockForm.Beach => new(Surfaces.Earth, PaintColour.Parse("#e2ca94")),
        BlockForm.Shed or BlockForm.Stack => new(Surfaces.Hardstanding, PaintColour.Parse("#aeaba4")),
        // No line shows where a pavement goes on into a square or up to a house.
        _ => Pavement,
    };
}
