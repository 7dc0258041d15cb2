using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Finds targets of melee attacks.</summary>
public interface IMeleeTargetManager : IBean
{
    /// <summary>Empties the list and fills it with the ids of all who live within a distance.</summary>
    void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll);

    /// <summary>Distance to a target; infinite for one who is dead or unknown.</summary>
    float GetDistanceToTarget(int targetId, Vector3 position);

    /// <summary>Position of a target; none for one who is unknown.</summary>
    Vector3? GetTargetPosition(int id);

    /// <summary>Metres before the middle of a target at which a blow meets it: 0 for all but the largest.</summary>
    float GetTargetGirth(int id);
}

/// <summary>An owner of people who can be targets.</summary>
public interface IMeleeTargetHolder : IBean, ICheckID
{
    /// <summary>Empties the table and fills it with all who live.</summary>
    void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters);

    Transform? GetTargetTransform(int id);
}
