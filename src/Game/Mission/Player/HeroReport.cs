using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player;

/// <summary>Reports the hero's state to scripts and developers.</summary>
[Singleton]
public sealed class HeroReport : Component, IPostResolved
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private HeroCommand command = null!;

    /// <summary>His lowest health since the last report.</summary>
    private float leastHealth = float.PositiveInfinity;

    public void PostResolved()
    {
        command = new(World, playerManager, expManager, slotsManager, currentActorProcessor, cameraManager);
        World.Commands.Add(command);
        World.Report.Add("hero", Tell);
    }

    protected override void OnFrame() => leastHealth = MathF.Min(leastHealth, playerManager.GetPlayerHP());

    protected override void OnDestroy()
    {
        World.Commands.Remove(command);
        World.Report.Add("hero", () => null);
    }

    private JsonObject Tell()
    {
        var actor = currentActorProcessor.GetCurrentActor();
        var body = playerManager.GetPlayerTransform();
        float least = MathF.Min(leastHealth, playerManager.GetPlayerHP());
        leastHealth = float.PositiveInfinity;
        return new()
        {
            ["position"] = Report.Of(playerManager.GetPlayerPosition()),
            ["yaw"] = Report.Round(body.Euler.Y, 1),
            ["speed"] = Report.Round(actor.GetPlayerVelocity().Length()),
            ["health"] = Report.Round(playerManager.GetPlayerHP(), 1),
            ["leastHealth"] = Report.Round(least, 1),
            ["maxHealth"] = Report.Round(playerManager.GetPlayerMaxHP(), 1),
            ["form"] = playerManager.GetArchetype().GetName(),
            ["armour"] = Report.Round(playerManager.GetPlayerArmor(), 1),
            ["stamina"] = Report.Round(playerManager.GetPlayerStamina(), 1),
            ["breath"] = Report.Round(playerManager.GetPlayerBreath(), 1),
            ["level"] = expManager.GetCurrentLevel(),
            ["condition"] = playerManager.PlayerCurrentCondition().ToString(),
            ["actor"] = actor.Mode,
            ["state"] = playerManager.GetCurrentPlayerPresenter().GetAnimator().State().Name,
            ["onGround"] = actor.IsOnGround(),
        };
    }
}
