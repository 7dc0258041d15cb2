using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>The render scene: everything in a world that is visible right now, and the settings for drawing it.</summary>
public sealed class PictureSpace
{
    /// <summary>The hour of the day where no clock sets it.</summary>
    public const float UsualHour = 11;

    private readonly List<Lamp> lamps = [];
    private readonly List<Eye> eyes = [];
    private readonly List<Surroundings> surroundings = [];

    public ShownSet<ModelRenderer> Models { get; } = new();
    public ShownSet<CopiesRenderer> Copies { get; } = new();
    public ShownSet<PiecesRenderer> Pieces { get; } = new();
    public ShownSet<SpriteRenderer> Sprites { get; } = new();
    public ShownSet<StripRenderer> Strips { get; } = new();
    public ShownSet<ParticleRenderer> Particles { get; } = new();
    public ShownSet<Decal> Decals { get; } = new();
    public IReadOnlyList<Lamp> Lamps => lamps;
    public IReadOnlyList<Eye> Eyes => eyes;
    public IReadOnlyList<Surroundings> Surroundings => surroundings;

    /// <summary>Time of day in hours, 0 to 24, which sun, sky and lamps follow.</summary>
    public float Hour { get; set; } = UsualHour;

    /// <summary>Fog density, from 0 on a clear day to 1.</summary>
    public float Haze { get; set; }

    public bool HasFog { get; set; } = true;

    public Waves Waves { get; } = new();

    public DistantLamps? DistantLamps { get; internal set; }

    /// <summary>Height of the water surface above a point in water, null for a dry one. A camera below it renders the underwater look.</summary>
    public Func<Vector3, float?>? WaterAt { get; set; }

    /// <summary>Quality settings. The player chooses one of the levels and may switch single effects.</summary>
    public PictureQuality Quality { get; set; } = PictureQuality.High;

    /// <summary>Whether pictures still have the quality before, while the driver prepares the new one.</summary>
    public bool IsQualityPending { get; set; }

    /// <summary>Whether the processor draws the pictures, for want of a graphics card, while a player waits for them.</summary>
    public bool IsDrawnByProcessor { get; set; }

    public ScreenUse Screen { get; } = new();

    public Album Album { get; } = new();

    /// <summary>Whether anybody will ever look. If not, what is built only for the picture may be left out, which spares a test of the city much work.</summary>
    public bool IsDrawn { get; set; } = true;

    /// <summary>Width of the window's picture in pixels, set by the program.</summary>
    public int Width { get; set; } = 1280;

    public int Height { get; set; } = 720;

    /// <summary>The only camera that draws into the window as long as it is set, such as that of the shop.</summary>
    public Eye? OnlyEye { get; set; }

    /// <summary>The loading screen's camera. It goes before every other, whatever is being prepared behind it.</summary>
    public Eye? CoveringEye { get; set; }

    /// <summary>Whether a loading screen covers the picture, so that a long frame does not matter.</summary>
    public bool IsCovered { get; set; }

    /// <summary>The camera that fills the window, if there is one.</summary>
    public Eye? MainEye => CoveringEye is { IsRunning: true } ? CoveringEye : NextEye;

    /// <summary>The camera that fills the window as soon as the loading screen has gone.</summary>
    public Eye? NextEye => OnlyEye is { IsRunning: true } ? OnlyEye : PlayEye;

    /// <summary>The camera that follows the play, whatever hides its picture: the first in order without a render target.</summary>
    public Eye? PlayEye
    {
        get
        {
            foreach (var eye in eyes)
                if (eye.Target == null && eye != OnlyEye && eye != CoveringEye) return eye;
            return null;
        }
    }

    internal void Add(Renderer renderer)
    {
        switch (renderer)
        {
            case ModelRenderer model: Models.Add(model); break;
            case CopiesRenderer copies: Copies.Add(copies); break;
            case PiecesRenderer pieces: Pieces.Add(pieces); break;
            case SpriteRenderer sprite: Sprites.Add(sprite); break;
            case StripRenderer strip: Strips.Add(strip); break;
            case ParticleRenderer particles: Particles.Add(particles); break;
            case Decal decal: Decals.Add(decal); break;
            default: throw new NotSupportedException($"Nobody knows how to draw a {renderer.GetType().FullName}.");
        }
    }

    internal void Remove(Renderer renderer)
    {
        switch (renderer)
        {
            case ModelRenderer model: Models.Remove(model); break;
            case CopiesRenderer copies: Copies.Remove(copies); break;
            case PiecesRenderer pieces: Pieces.Remove(pieces); break;
            case SpriteRenderer sprite: Sprites.Remove(sprite); break;
            case StripRenderer strip: Strips.Remove(strip); break;
            case ParticleRenderer particles: Particles.Remove(particles); break;
            case Decal decal: Decals.Remove(decal); break;
        }
    }

    /// <summary>Notes a changed renderer. Only models and instances are numerous enough for that; the others are read anew in each frame.</summary>
    internal void Changed(Renderer renderer)
    {
        if (renderer is ModelRenderer model) Models.Changed(model);
        else if (renderer is CopiesRenderer copies) Copies.Changed(copies);
    }

    internal void Add(Lamp lamp) => lamps.Add(lamp);

    internal void Remove(Lamp lamp) => lamps.Remove(lamp);

    internal void Add(Surroundings places) => surroundings.Add(places);

    internal void Remove(Surroundings places) => surroundings.Remove(places);

    internal void Add(Eye eye)
    {
        eyes.Add(eye);
        eyes.Sort((a, b) => a.Order.CompareTo(b.Order));
    }

    internal void Remove(Eye eye) => eyes.Remove(eye);
}
