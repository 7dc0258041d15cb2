using Halyard.Engine.Objects;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Boss;

/// <summary>Rings on the ground that close until something comes down there.</summary>
internal sealed class StrikeMark(IVFXManager vfxManager, string effect) : Component
{
    /// <summary>The rings of a blast, those round a giant whose hands burst, and those of a foot.</summary>
    public const string Large = "Other/StrikeMark", Giant = "Other/BurstMark", Small = "Other/FootMark";

    /// <summary>Seconds that the rings take.</summary>
    private const float FullSeconds = 2;

    private readonly ParentedVFXParameters mark = new();

    /// <summary>Seconds from now until the blow. The rings begin as late as they have to.</summary>
    public required float Seconds { get; init; }

    protected override void OnCreate()
    {
        mark.Set(effect, Transform);
        vfxManager.PlayEffect(mark, Math.Max(0, FullSeconds - Seconds));
    }

    protected override void OnDestroy() => vfxManager.StopEffect(mark);
}
