using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Crowd;

public sealed class NoCrowd : EmptyIdOwner, IPedestrianManager
{
    public void FillNPCTargetsList(List<NPCTarget> targets) { }

    public bool CanTakeOver(Vector3 position) => false;

    public void AddPedestrianControl(NPCStatus status, SceneObject model) => throw new NotSupportedException("There is no crowd.");
}
