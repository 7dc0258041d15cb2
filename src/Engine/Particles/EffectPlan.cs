using Halyard.Engine.Content;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>Everything that belongs to one effect: its kinds of particles and its light.</summary>
public sealed record EffectPlan(IReadOnlyList<EmitterPlan> Emitters, FlashPlan? Flash = null)
{
    public static EffectPlan Read(DataValue data, Func<DataValue, Image?> images)
    {
        var emitters = data.Get("emitters").Items.Select(emitter => EmitterPlan.Read(emitter, images)).ToArray();
        var flash = data.Find("flash") is { } light ? FlashPlan.Read(light) : null;
        data.FaultUnread();
        return new(emitters, flash);
    }
}
