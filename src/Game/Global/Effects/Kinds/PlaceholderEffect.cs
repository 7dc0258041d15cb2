namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Has a name but no look yet. It takes any record and shows nothing.</summary>
public sealed class PlaceholderEffect(string type) : BaseVFX(new(type, new($"Effect {type}", _ => { })) { InitPoolCount = 0 })
{
    public override void EmitEffect(VFXParameters parameters) { }

    public override void PlayEffect(VFXParameters parameters) { }

    public override void PlayEffect(VFXParameters parameters, float timeShift) { }
}
