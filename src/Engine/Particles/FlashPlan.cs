using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

/// <summary>The light of an effect.</summary>
public sealed class FlashPlan
{
    /// <summary>Colour and strength, as in <see cref="Picture.Lamp.Colour"/>.</summary>
    public Vector3 Colour { get; private init; }

    public float Reach { get; private init; }
    public float Seconds { get; private init; }

    /// <summary>Metres above the effect.</summary>
    public float Height { get; private init; }

    /// <summary>Fraction of the brightness by which the light flickers, as fire does.</summary>
    public float Flicker { get; private init; }

    /// <summary>Whether the light burns as long as the effect plays, repeating its brightness curve.</summary>
    public bool Loops { get; private init; }

    /// <summary>Brightness over the light's duration, from 0 to 1.</summary>
    public Curve Brightness { get; private init; } = Curve.Constant(1);

    public static FlashPlan Read(DataValue data)
    {
        var colour = data.Get("colour").Items;
        var points = data.Find("brightness")?.Items.Select((value, i) => (i, value.Number())).ToArray() ?? [(0, 1f)];
        return new()
        {
            Colour = colour is [var red, var green, var blue] ? new(red.Number(), green.Number(), blue.Number()) : Vector3.One,
            Reach = data.Get("reach").Number(),
            Seconds = data.Number("seconds", 1),
            Height = data.Number("height", 0),
            Flicker = data.Number("flicker", 0),
            Loops = data.Flag("loops", false),
            Brightness = Curve.Lines([.. points.Select(point => (point.i / Math.Max(1, points.Length - 1f), point.Item2))]),
        };
    }
}
