using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>
/// Rim lights of those who attack the hero, and the signs over their heads. By night a faint light tells them from the dark at a distance. Who is about
/// to strike or fire, or comes round the hero's cover, has an amber one, and whose shot has just hit a red one; signs tell only of blows and shots. While
/// the hero aims, bright ones show all his enemies, even at noon. A blue shield is over who covers himself against blows.
/// </summary>
internal sealed class AttackerLight : Component, IBean
{
    /// <summary>Metres from the camera between which the faint light comes in, and from which on the others have their full strength.</summary>
    private const float Near = 7, Far = 12;

    private const float Faint = 0.5f, Strong = 1.5f, Bright = 5;

    /// <summary>What is left of the strong ones at arm's length, where one sees the blow itself.</summary>
    private const float ShareUpClose = 0.6f;

    /// <summary>Change of strength in a second, and the steps in which it is shown: each new value costs an upload.</summary>
    private const float Pace = 6, Step = 1 / 16f;

    private static readonly Vector3 Pale = new(0.62f, 0.78f, 1), Lemon = new(1, 0.9f, 0.2f), Amber = new(1, 0.5f, 0.06f), Red = new(1, 0.08f, 0.05f);

    [Inject] private NPCRegistry registry = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private FiringPlaces firingPlaces = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    protected override void OnFrame()
    {
        int hero = playerManager.GetPlayerID();
        var eye = cameraManager.GetGameCameraPosition();
        bool aims = playerManager.GetCurrentPlayerPresenter().HasGunUp();
        var (faint, strong) = aims ? (Bright, Bright) : (Faint, Strong);
        foreach (var npc in registry)
        {
            var menace = npc.Status.IsDead ? Menace.None : fightTurns.MenaceTo(npc.Id, hero);
            float? blowIn = menace != Menace.IsNext || npc.Controller.Arms.HoldsGun ? null : npc.Controller.SecondsToHit ?? float.PositiveInfinity;
            if (menace == Menace.Bursts) blowIn = fightTurns.SecondsToBurst(npc.Id, hero);
            // Nor does anybody strike next who still reels, lies or has just done so.
            bool isBusy = npc.Ragdoll != null || npc.Controller.InHitState || blowIn < 0 || npc.Controller.Arms is { HoldsGun: true, IsAboutToFire: false };
            if (menace == Menace.IsNext && isBusy) menace = Menace.Waits;
            bool isGuarded = fightTurns.IsGuarded(npc.Id) && !npc.Controller.InHitState;
            Dye? sign = isGuarded ? Dye.Blue : menace switch { Menace.IsNext or Menace.Bursts => Dye.Amber, Menace.HasHit => Dye.Red, _ => null };
            if (menace is Menace.None or Menace.Waits && registry.IsEnemyOf(hero, npc))
                menace = firingPlaces.IsPursuing(npc.Id) ? Menace.IsNext : aims ? Menace.Waits : menace;
            var light = npc.EdgeLight;
            if (menace == Menace.None && light.Strength == 0) continue;
            float away = Numbers.InverseLerp(Near, Far, Vector3.Distance(eye, npc.GetInstancePosition()));
            float goal = menace switch { Menace.None => 0, Menace.Waits => faint * away, _ => Numbers.Lerp(Strong * ShareUpClose, strong, away) };
            var waiting = light.Strength > Faint ? Lemon : Pale;
            if (menace != Menace.None) light.Colour = menace switch { Menace.HasHit => Red, Menace.IsNext or Menace.Bursts => Amber, _ => waiting };
            light.Strength = Numbers.Toward(light.Strength, goal, Pace * Clock.Delta);
            npc.Presenter.SetEdge(new(light.Colour, MathF.Round(light.Strength / Step) * Step));
            npc.EdgeLight = light;
            targetMarkManager.SetAlarm(npc.Id, sign, blowIn);
        }
    }
}
