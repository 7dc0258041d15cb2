using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

/// <summary>An effect that goes along with something. The record names it until it ends.</summary>
public sealed class ParentedVFXParameters
{
    public string EffectType { get; private set; } = "";
    public Transform? Parent { get; private set; }
    public Vector3 Offset { get; private set; }

    public void Set(string type, Transform parent, Vector3 offset) => (EffectType, Parent, Offset) = (type, parent, offset);
}

public interface IVFXManager : IBean
{
    void PlayEffect(ParentedVFXParameters parameters);

    void StopEffect(ParentedVFXParameters parameters);
}

public interface IStatusEffectManager : IBean
{
    /// <summary>Ends what a target suffers from.</summary>
    void RemoveTargetStatusEffects(int targetId);
}

public sealed class NoEffects : Component, IVFXManager, IStatusEffectManager
{
    public void PlayEffect(ParentedVFXParameters parameters) { }

    public void StopEffect(ParentedVFXParameters parameters) { }

    public void RemoveTargetStatusEffects(int targetId) { }
}
