using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Quest;

/// <summary>Lets scripts go to a start point by its quest's id, and after the vehicle that the quest is about as "quarry".</summary>
internal sealed class QuestScripting : Component, IScriptTargets
{
    private const string Quarry = "quarry";

    [Inject] private QuestManager quests = null!;

    public Vector3? Find(string name) => name != Quarry ? quests.FindStart(name)
        : quests.Helpers.VehicleHelper.Vehicles.LastOrDefault(vehicle => vehicle is { Order.Group: VehicleGroup.Enemy, IsGone: false })?.CurrentPosition;
}
