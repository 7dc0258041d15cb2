using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>What is collected while a structure is drawn in one degree of detail.</summary>
internal sealed class Drawing(Workshop workshop, MeshSketch sketch, bool isNear)
{
    /// <summary>Share of its colour that a wall keeps where its picture is left out.</summary>
    private const float PictureShade = 0.86f;

    public Workshop Workshop => workshop;

    public bool IsNear => isNear;

    /// <summary>Lamps only reach the eye from near by, so what they shine on must glow by itself from afar.</summary>
    public bool IsFloodlit { get; set; }

    public MeshSketch Sketch => sketch;

    public List<Action<SceneObject>> Fittings { get; } = [];

    /// <summary>Bulbs that are seen from far beyond their size.</summary>
    public List<Glow> Glows { get; } = [];

    /// <summary>By name, so that equal parts share one model.</summary>
    public Dictionary<string, Structure> MovingParts { get; } = [];

    /// <summary>From afar all that is matt is paint, which takes a single call to draw.</summary>
    public Finish Simplify(Finish finish)
    {
        if (isNear) return finish;
        string paint = IsFloodlit ? StructureSurfaces.Floodlit : Surfaces.Paint;
        return finish.Surface switch
        {
            Surfaces.Paint or Surfaces.Metal or StructureSurfaces.Glaze => finish with { Surface = paint },
            Surfaces.Render or Surfaces.Masonry or Surfaces.Brick or Surfaces.Container => new(paint, finish.Colour.Darker(PictureShade)),
            Surfaces.Slates or Surfaces.FlatRoof or Surfaces.Paving => new(paint, finish.Colour.Darker(PictureShade * PictureShade)),
            _ => finish,
        };
    }
}
