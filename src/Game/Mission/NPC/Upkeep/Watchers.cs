using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>Shows a soft shadow below standing people.</summary>
internal sealed class FakeShadowUpdater : IUpdatableLogic
{
    [Inject] private IFakeShadowManager fakeShadowManager = null!;

    public void Update(NPCRegistry people)
    {
        foreach (var npc in people)
            if (npc.CurrentState == NPCState.Smart)
                fakeShadowManager.DrawShadow(npc.Id, new(npc.Presenter.GetTransform()), npc.Presenter.ModelHelperInstance.ShadowSettings);
    }
}

/// <summary>Updates the map markers of people.</summary>
internal sealed class NPCIconDrawer : IUpdatableLogic
{
    [Inject] private IMapManager mapManager = null!;

    public void Update(NPCRegistry people)
    {
        foreach (var npc in people)
            if (npc.Controller.CurrentMapIcon is var icon and not MapIconType.None)
                mapManager.SetMapIcon(npc.Id, icon, npc.Presenter.GetSourcePosition(), npc.Presenter.GetSourceRotation());
    }
}

/// <summary>
/// Shows health bars over people who attack the hero, also while they fire at somebody else, and over those whom he has just hit; but none through the
/// walls of a house, unless a shot of theirs has just hit him: then an arrow at the edge of the picture leads to them, also from a roof to the street.
/// That of a passer-by is white: he is no officer, however he joins in. Quests mark their own people.
/// </summary>
internal sealed class NPCHealthBarDrawer : IUpdatableLogic
{
    private const float FarthestBar = 50, SecondsAfterHit = 4;

    /// <summary>Metres within which he hears them behind a wall.</summary>
    private const float Heard = 5;

    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    public void Update(NPCRegistry people)
    {
        int hero = playerManager.GetPlayerID();
        foreach (var npc in people)
        {
            var status = npc.Status;
            string bar = npc.Info.Fraction == FractionType.Civilian ? TargetMarkType.PasserByBar : TargetMarkType.HealthBarMark;
            bool isHit = status.LastHit.DamagerId == hero && people.Clock.Now - status.LastHit.Time < SecondsAfterHit;
            if (status.IsDead || !(isHit || (status.SqrDistanceToPlayer < FarthestBar * FarthestBar && people.IsEnemyOf(hero, npc)))) continue;
            if (questDataAdapter.IsIDQuestNPC(npc.Id)) continue;
            var crown = npc.GetCrown();
            if (status.SqrDistanceToPlayer > Heard * Heard && !fightTurns.HasHitLately(npc.Id, hero) && !cameraManager.HasClearWayTo(crown))
            {
                targetMarkManager.RemoveTarget(bar, npc.Id);
                continue;
            }

            targetMarkManager.SetTarget(bar, npc.Id, crown);
            targetMarkManager.UpdateHealthBar(npc.Id, status.CurrentHP / status.MaxHP);
        }
    }
}

/// <summary>Tracks each person's distance to the hero, and for how long he has been out of view.</summary>
internal sealed class OutFrustumTimeAndDistanceUpdater : IUpdatableLogic
{
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public void Update(NPCRegistry people)
    {
        foreach (var npc in people)
        {
            var (status, position) = (npc.Status, npc.GetInstancePosition());
            status.OutCameraFrustumTimeInSeconds = cameraManager.IsInCameraFrustum(position)
                ? 0 : status.OutCameraFrustumTimeInSeconds + people.Clock.Delta;
            status.SqrDistanceToPlayer = Vector3.DistanceSquared(position, playerManager.GetPlayerPosition());
        }
    }
}
