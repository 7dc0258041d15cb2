using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>Collects a structure's parts while it is drawn at one level of detail.</summary>
internal sealed class Drawing(Workshop workshop, MeshSketch sketch, bool isNear)
{
    /// <summary>Factor by which a wall darkens where its texture is left out.</summary>
    private const float PictureShade = 0.86f;

    public Workshop Workshop => workshop;

    public bool IsNear => isNear;

    /// <summary>Makes what is drawn glow by itself from afar, since lamps only light what is near the camera.</summary>
    public bool IsFloodlit { get; set; }

    public MeshSketch Sketch => sketch;

    public List<Action<SceneObject>> Fittings { get; } = [];

    /// <summary>Bulbs with a glow that is seen from far away.</summary>
    public List<Glow> Glows { get; } = [];

    /// <summary>Moving parts by name, so that equal ones share one model.</summary>
    public Dictionary<string, Structure> MovingParts { get; } = [];

    /// <summary>The finish for the distant model: all that is matt is paint, which takes a single draw call.</summary>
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
