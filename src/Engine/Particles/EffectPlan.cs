using Halyard.Engine.Content;

namespace Halyard.Engine.Particles;

/// <summary>A particle effect as authored: its emitters, its light and the decal that it leaves on the ground.</summary>
public sealed record EffectPlan(IReadOnlyList<EmitterPlan> Emitters, FlashPlan? Flash = null, MarkPlan? Mark = null)
{
    public static EffectPlan Read(DataValue data, ImageFinder images)
    {
        var written = data.Get("emitters").Items;
        var emitters = written.Select(emitter => EmitterPlan.Read(emitter, images)).ToArray();
        for (int i = 0; i < emitters.Length; i++)
            if (emitters[i].Follows is { } leader && !emitters.Any(other => other.Name == leader)) written[i].Fault($"There is no emitter \"{leader}\".");
        var flash = data.Find("flash") is { } light ? FlashPlan.Read(light) : null;
        var mark = data.Find("mark") is { } spot ? MarkPlan.Read(spot, images) : null;
        data.FaultUnread();
        return new(emitters, flash, mark);
    }
}
