/*
 * Lets a quest put up its turrets as one batch and take them down with a single call that names
 * none of them. Where NoTurrets stands in, both calls do nothing.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity;

/// <summary>A turret that a quest puts up.</summary>
public readonly record struct TurretContainer(int Id, Standpoint Point);

public interface IStaticTurretManager : IBean
{
    void SpawnQuestTurrets(IReadOnlyList<TurretContainer> turrets);

    void RemoveQuestTurrets();
}

/// <summary>Nothing shoots but people.</summary>
public sealed class NoTurrets : Component, IStandIn, IStaticTurretManager
{
    public void SpawnQuestTurrets(IReadOnlyList<TurretContainer> turrets) { }

    public void RemoveQuestTurrets() { }
}
