using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>A turret of a quest, and the id by which it can be hit.</summary>
public readonly record struct TurretContainer(int Id, Key<TurretInfo> Kind, Standpoint Point);

public interface IStaticTurretManager : IBean
{
    void SpawnQuestTurrets(IReadOnlyList<TurretContainer> turrets);

    void RemoveQuestTurrets();

    /// <summary>Lowers the location's own turrets round a place, and keeps them down until <see cref="RecallTurrets"/>.</summary>
    void RelieveTurrets(Vector3 centre, float radius);

    /// <summary>Lets the turrets work again that were lowered, but like the guards not at once.</summary>
    void RecallTurrets();
}
