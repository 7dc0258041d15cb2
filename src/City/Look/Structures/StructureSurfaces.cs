using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.City.Look.Structures;

/// <summary>Materials without textures: glass, glaze, and what lights up at night.</summary>
internal sealed class StructureSurfaces
{
    public const string Room = "room", Hall = "hall", Study = "study", LitGlass = "lit glass", Bulb = "bulb", Floodlit = "floodlit", Glaze = "glaze";

    private const float GlassGlow = 0.42f, BulbGlow = 2.6f, FloodGlow = 0.075f;

    /// <summary>What every pane has in place of pictures, a single pixel each.</summary>
    private static readonly Image PaneColour = Dot([44, 60, 76, 0], ImageUse.Colour),
        PaneNormal = Dot([128, 128, 255, 0], ImageUse.Data), PaneRoughness = Dot([255, 16, 0, 255], ImageUse.Data);

    private readonly Material litGlass = new() { Name = LitGlass, Colour = new(0.035f, 0.085f, 0.22f, 1), Roughness = 0.1f, Varnish = 1 };
    private readonly Material bulb = new() { Name = Bulb, Roughness = 0.4f };
    private readonly Material floodlit = new() { Name = Floodlit, Roughness = 0.7f };

    public StructureSurfaces(Surfaces surfaces)
    {
        surfaces.Add(Pane(Room, Interior.Homes, surfaces["plaster"].GlowImage));
        surfaces.Add(Pane(Hall, Interior.Shops, surfaces["plaster"].GlowImage));
        surfaces.Add(Pane(Study, Interior.Studies, surfaces["plaster"].GlowImage));
        surfaces.Add(new() { Name = Glaze, Roughness = 0.35f, Varnish = 1 });
        surfaces.Add(litGlass);
        surfaces.Add(bulb);
        surfaces.Add(floodlit);
    }

    /// <summary>Sets the brightness of lit materials, from 0 by day to 1 at night.</summary>
    public void LightUp(float share)
    {
        litGlass.Glow = new(GlassGlow * share);
        bulb.Glow = new(BulbGlow * share);
        floodlit.Glow = new Vector3(1, 0.86f, 0.68f) * (FloodGlow * share);
    }

    /// <summary>A house front that is one pane from edge to edge.</summary>
    private static Material Pane(string name, Interior interior, Image? rooms) => new()
    {
        Name = name,
        Surface = Surface.Facade,
        Interior = interior,
        Rooms = Vector2.One,
        ColourImage = PaneColour,
        NormalImage = PaneNormal,
        RoughnessImage = PaneRoughness,
        GlowImage = rooms,
    };

    private static Image Dot(byte[] pixel, ImageUse use) => new() { Name = Room, Width = 1, Height = 1, Pixels = pixel, Use = use };
}
