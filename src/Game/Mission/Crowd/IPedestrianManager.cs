using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Crowd;

/// <summary>People in the street.</summary>
public interface IPedestrianManager : IBean, ICheckID
{
    /// <summary>Adds all of the crowd, as passive targets.</summary>
    void FillNPCTargetsList(List<NPCTarget> targets);

    /// <summary>Whether somebody who stands there could walk on as one of the crowd: not on a roof, for one.</summary>
    bool CanTakeOver(Vector3 position);

    /// <summary>Takes over somebody who has calmed down, with his model.</summary>
    void AddPedestrianControl(NPCStatus status, SceneObject model);
}
