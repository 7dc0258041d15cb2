namespace Halyard.Engine.Picture;

/// <summary>Everything in a world that can be seen right now, for whoever draws it.</summary>
public sealed class PictureSpace
{
    private readonly List<Renderer> renderers = [];
    private readonly List<Lamp> lamps = [];
    private readonly List<Eye> eyes = [];

    public IReadOnlyList<Renderer> Renderers => renderers;
    public IReadOnlyList<Lamp> Lamps => lamps;
    public IReadOnlyList<Eye> Eyes => eyes;

    /// <summary>The hour of the day, 0 to 24, that sun, sky and lamps follow.</summary>
    public float Hour { get; set; } = 11;

    internal void Add(Renderer renderer) => renderers.Add(renderer);

    internal void Remove(Renderer renderer) => renderers.Remove(renderer);

    internal void Add(Lamp lamp) => lamps.Add(lamp);

    internal void Remove(Lamp lamp) => lamps.Remove(lamp);

    internal void Add(Eye eye)
    {
        eyes.Add(eye);
        eyes.Sort((a, b) => a.Order.CompareTo(b.Order));
    }

    internal void Remove(Eye eye) => eyes.Remove(eye);
}
