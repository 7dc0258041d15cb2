using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// Lets scripts go to a start point by its quest's id, and after the nearest vehicle that the quest is about as "quarry". Logs how long each quest took, and
/// the hero's lowest health in it.
/// </summary>
internal sealed class QuestScripting : Component, IScriptTargets, IPostResolved
{
    /// <summary>Height in metres at which one hits a van behind what stands in a yard.</summary>
    private const float AimHeight = 1.5f;

    [Inject] private QuestManager quests = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>When the current quest began, and the least share of his health since then.</summary>
    private double? begunAt;
    private float leastHealth;

    public void PostResolved() => ((IQuestManager)quests).AddListener<QuestEvent>(Log, EventContextType.Scene);

    public Vector3? Find(string name) => name != IScriptTargets.Quarry ? quests.FindStart(name)
        : quests.Helpers.VehicleHelper.Vehicles.Where(vehicle => vehicle is { Order.Group: VehicleGroup.Enemy, IsGone: false })
            .MinBy(vehicle => Vector3.DistanceSquared(vehicle.CurrentPosition, playerManager.GetPlayerPosition()))?.CurrentPosition + Vector3.UnitY * AimHeight;

    protected override void OnFrame()
    {
        if (quests.CurrentQuest == null) return;
        if (begunAt == null) (begunAt, leastHealth) = (Clock.Now, 1);
        leastHealth = MathF.Min(leastHealth, playerManager.GetHealthShare());
    }

    private void Log(QuestEventParams ended)
    {
        if (begunAt is not { } begun) return;
        string end = ended.IsCompleted ? "won" : "lost";
        World.Log.Info(FormattableString.Invariant($"{ended.QuestId} {end} after {Clock.Now - begun:0} s; least health {leastHealth * 100:0} %"));
        begunAt = null;
    }
}
