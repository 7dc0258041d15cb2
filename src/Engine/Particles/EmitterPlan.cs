using System.Globalization;
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Particles;

/// <summary>One kind of particle of an effect, as authored.</summary>
public sealed class EmitterPlan
{
    /// <summary>Size of the lookup tables for colour and size over a particle's life.</summary>
    internal const int Steps = 64;

    private static readonly Vector4[] White = [.. Enumerable.Repeat(Vector4.One, Steps)];
    private static readonly float[] Even = [.. Enumerable.Repeat(1f, Steps)], Nothing = new float[Steps];

    public string Name { get; init; } = "";

    /// <summary>Delay before the first particle and length of the emission, in seconds.</summary>
    public float Delay { get; init; }

    public float Duration { get; init; }

    /// <summary>Restarts when it is over, until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>Number of particles at the start, in a second and per metre of movement.</summary>
    public Span Burst { get; init; }

    public float Rate { get; init; }
    public float PerMetre { get; init; }

    /// <summary>Name of another emitter of the effect. These particles are emitted from each of its own, and rates count for each.</summary>
    public string? Follows { get; init; }

    /// <summary>The largest number of particles alive at a time.</summary>
    public int Most { get; init; } = 100;

    public EmitterShape Shape { get; init; }

    /// <summary>Emits upward, however the object is oriented.</summary>
    public bool PointsUp { get; init; }

    /// <summary>Emits on the ground below, and not at all if that is far down: what burns on after a blast does not hang in the air.</summary>
    public bool Lies { get; init; }

    /// <summary>Lifetime in seconds.</summary>
    public Span Life { get; init; } = 1;

    /// <summary>Initial speed in metres a second.</summary>
    public Span Speed { get; init; }

    /// <summary>Diameter in metres.</summary>
    public Span Size { get; init; } = 1;

    /// <summary>Initial rotation in degrees, and angular speed in degrees a second to either side.</summary>
    public Span Turn { get; init; }

    public Span Spin { get; init; }

    /// <summary>The largest size of a particle as a share of its distance from the camera when it begins, so that it can't cover the picture; 0 for no limit.</summary>
    public float Widest { get; init; }

    /// <summary>Downward acceleration in metres a second squared: 9.81 falls like a stone, less than 0 rises.</summary>
    public float Gravity { get; init; }

    /// <summary>Fraction of its speed that a fast particle loses in a second.</summary>
    public float Drag { get; init; }

    /// <summary>Strength of the turbulence, in metres a second squared.</summary>
    public float Swirl { get; init; }

    /// <summary>Stretches a particle along its velocity, by so many seconds of movement.</summary>
    public float Stretch { get; init; }

    /// <summary>Fraction of its speed that a particle keeps when it bounces off the ground; less than 0 falls through.</summary>
    public float Bounce { get; init; } = -1;

    /// <summary>Whether particles that rise through water end at its surface, as bubbles do.</summary>
    public bool BurstsAtSurface { get; init; }

    /// <summary>Whether particles move along with the object.</summary>
    public bool IsLocal { get; init; }

    /// <summary>The model of solid particles, which tumble and bounce off everything. The settings below do not apply to them.</summary>
    public Model? Piece { get; init; }

    public Image? Image { get; init; }
    public int Across { get; init; } = 1;
    public int Down { get; init; } = 1;

    /// <summary>Plays the frames of the sheet over a particle's life; else each particle keeps one of them.</summary>
    public bool PlaysFrames { get; init; }

    public Blend Blend { get; init; }
    public bool IsLit { get; init; }
    public float Glow { get; init; } = 1;
    public float Softness { get; init; } = 0.4f;
    public float Sharpness { get; init; } = 1;
    public SpriteFacing Facing { get; init; }
    public float Tallness { get; init; } = 1;
    public bool Stands { get; init; }

    internal Vector4[] Colours { get; init; } = White;
    internal float[] Growth { get; init; } = Even;
    internal float[] Heat { get; init; } = Nothing;
    internal float[] Wear { get; init; } = Nothing;

    public static EmitterPlan Read(DataValue data, ImageFinder images)
    {
        var sheet = data.Find("sheet")?.Items;
        return new()
        {
            Name = data.Text("name", ""),
            Delay = data.Number("delay", 0),
            Duration = data.Number("duration", 0),
            Loops = data.Flag("loops", false),
            Burst = ReadSpan(data, "burst", 0),
            Rate = data.Number("rate", 0),
            PerMetre = data.Number("perMetre", 0),
            Follows = data.Find("follows")?.Text(),
            Most = (int)data.Number("most", 100),
            Shape = ReadShape(data) with { Ahead = data.Number("ahead", 0) },
            PointsUp = data.Flag("up", false),
            Lies = data.Flag("lies", false),
            Life = ReadSpan(data, "life", 1),
            Speed = ReadSpan(data, "speed", 0),
            Size = ReadSpan(data, "size", 1),
            Turn = ReadSpan(data, "turn", 0),
            Spin = ReadSpan(data, "spin", 0),
            Widest = data.Number("widest", 0),
            Gravity = data.Number("gravity", 0),
            Drag = data.Number("drag", 0),
            Swirl = data.Number("swirl", 0),
            Stretch = data.Number("stretch", 0),
            Bounce = data.Number("bounce", -1),
            BurstsAtSurface = data.Flag("bubbles", false),
            IsLocal = data.Flag("local", false),
            Piece = data.Find("piece") is { } piece ? PieceShape.Read(piece) : null,
            Image = ReadImage(data, images),
            Across = sheet?.Count == 2 ? (int)sheet[0].Number() : 1,
            Down = sheet?.Count == 2 ? (int)sheet[1].Number() : 1,
            PlaysFrames = data.Flag("plays", false),
            Blend = data.Flag("adds", false) ? Blend.Add : Blend.Cover,
            IsLit = data.Flag("lit", false),
            Glow = data.Number("glow", 1),
            Softness = data.Number("softness", 0.4f),
            Sharpness = data.Number("sharpness", 1),
            Facing = data.Flag("flat", false) ? SpriteFacing.Fixed : data.Flag("upright", false) ? SpriteFacing.Upright : SpriteFacing.ToEye,
            Tallness = data.Number("tallness", 1),
            Stands = data.Flag("stands", false),
            Colours = data.Find("colour") is { } colours ? ReadColours(colours) : White,
            Growth = ReadCurve(data, "grow") ?? Even,
            Heat = ReadCurve(data, "heat") ?? Nothing,
            Wear = ReadCurve(data, "wear") ?? Nothing,
        };
    }

    internal ParticleRenderer MakeRenderer(Particle[] particles, float nearer) => new()
    {
        Particles = particles,
        Nearer = nearer,
        Image = Image,
        SheetAcross = Across,
        SheetDown = Down,
        Blend = Blend,
        IsLit = IsLit,
        Glow = Glow,
        Softness = Softness,
        Sharpness = Sharpness,
        Facing = Facing,
        Tallness = Tallness,
        Stands = Stands,
        IsLocal = IsLocal,
    };

    private static Image? ReadImage(DataValue data, ImageFinder images)
    {
        if (data.Find("relief") is { } relief) return images(relief, ImageUse.Data);
        return data.Find("image") is { } image ? images(image, ImageUse.Colour) : null;
    }

    /// <summary>Reads a number, or a list of the least and the greatest.</summary>
    private static Span ReadSpan(DataValue data, string field, float otherwise)
    {
        if (data.Find(field) is not { } value) return otherwise;
        if (!value.IsList) return value.Number();
        if (value.Items is [var least, var most]) return new(least.Number(), most.Number());
        value.Fault("Here should be a number, or the least and the greatest in a list.");
        return otherwise;
    }

    /// <summary>Reads "cone": [degrees, radius], "ring": [degrees, radius], "sphere": radius or "box": [x, y, z].</summary>
    private static EmitterShape ReadShape(DataValue data)
    {
        if (data.Find("sphere") is { } sphere) return new(ShapeKind.Sphere, sphere.Number());
        if (data.Find("box")?.Items is [var x, var y, var z]) return new(ShapeKind.Box, Size: new(x.Number(), y.Number(), z.Number()));
        if (data.Find("ring")?.Items is [var rise, var radius]) return new(ShapeKind.Ring, radius.Number(), rise.Number());
        return data.Find("cone")?.Items is [var angle, var foot] ? new(ShapeKind.Cone, foot.Number(), angle.Number()) : new(ShapeKind.Cone);
    }

    /// <summary>Reads colours with opacity, like "#FF8020C0", at equal intervals over a particle's life.</summary>
    private static Vector4[] ReadColours(DataValue data)
    {
        var keys = data.Items.Select(ReadColour).ToArray();
        if (keys.Length == 0) return White;
        var table = new Vector4[Steps];
        for (int i = 0; i < Steps; i++)
        {
            float place = i / (Steps - 1f) * (keys.Length - 1);
            int key = Math.Min((int)place, keys.Length - 1);
            table[i] = Vector4.Lerp(keys[key], keys[Math.Min(key + 1, keys.Length - 1)], place - key);
        }
        return table;
    }

    internal static Vector4 ReadColour(DataValue data)
    {
        string text = data.Text();
        if (text.Length != 9 || text[0] != '#' || !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out uint value))
        {
            data.Fault("Here should be a colour with its opacity, like \"#FF8020C0\".");
            return Vector4.One;
        }
        // Authored in sRGB; the renderer needs linear light.
        return new(Light(value >> 24), Light(value >> 16 & 255), Light(value >> 8 & 255), (value & 255) / 255f);

        static float Light(uint seen) => MathF.Pow(seen / 255f, 2.2f);
    }

    /// <summary>Reads numbers at equal intervals over a particle's life.</summary>
    private static float[]? ReadCurve(DataValue data, string field)
    {
        if (data.Find(field)?.Items is not { Count: > 0 } keys) return null;
        var points = new (float, float)[keys.Count];
        for (int i = 0; i < points.Length; i++) points[i] = (i / Math.Max(1, points.Length - 1f), keys[i].Number());
        return Tabulate(Curve.Lines(points), new float[Steps]);
    }

    internal static float[] Tabulate(Curve curve, float[] table)
    {
        for (int i = 0; i < Steps; i++) table[i] = curve[i / (Steps - 1f)];
        return table;
    }
}
