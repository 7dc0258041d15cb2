using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>
/// Tells those who fire at the hero when and where to. Their first volley goes beside him, as does one from outside the picture, so that he notices
/// them before he is hurt; after that they aim where he was a moment ago, so that it helps to run.
/// </summary>
[Singleton]
public sealed class Marksmanship : Component, IBean
{
    /// <summary>Seconds without a shot after which somebody has to find his aim again. It helps to hide for a moment.</summary>
    private const double Calm = 2.5, LauncherCalm = 8;

    /// <summary>Seconds for which somebody finds his aim.</summary>
    private const double Finding = 0.95;

    /// <summary>Seconds after which somebody outside the picture begins with a volley beside the hero again.</summary>
    private const double UnseenCalm = 3;

    /// <summary>Metres by which a bullet of the first volley misses, and by which a rocket goes wider, so that its blast only grazes him.</summary>
    private const float LeastMiss = 0.8f, MostMiss = 1.3f, WideOfBlast = 3;

    /// <summary>The longest time in seconds by which an aim is late.</summary>
    private const float SlowestEye = 0.3f;

    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly List<Gunner> gunners = [];

    private RandomSource Random => World.RandomFor("Marksmanship");

    /// <summary>Asks whether it is somebody's turn. He asks in each step in which he could fire.</summary>
    public bool MayFire(int shooter, Vector3 place)
        => fightTurns.MayFire(shooter, place, playerManager.GetPlayerID(), cameraManager.IsInCameraFrustum(place + Vector3.UnitY));

    /// <summary>Finds the point at which somebody fires now.</summary>
    /// <param name="shooter">Who fires.</param>
    /// <param name="from">From where.</param>
    /// <param name="target">The middle of the hero.</param>
    /// <param name="isRocket">Whether it flies slowly and bursts. Whoever fires one allows for the hero's way himself.</param>
    public Vector3 Aim(int shooter, Vector3 from, Vector3 target, bool isRocket = false)
    {
        var own = Find(shooter);
        bool isSeen = cameraManager.IsInCameraFrustum(from);
        if (Clock.Now - own.ShotAt > (isRocket ? LauncherCalm : Calm) || (!isSeen && Clock.Now - own.VolleyAt > UnseenCalm)) own.VolleyAt = Clock.Now;
        own.ShotAt = Clock.Now;
        if (Clock.Now - own.VolleyAt > Finding) return isRocket ? target : target - playerManager.GetPlayerVelocity() * Random.Range(0, SlowestEye);

        if (!isSeen) commonGameUIController.EmitUIBlood(Palette.AmberPale, from - target);
        var aside = Vector3.Cross(Vector3.UnitY, target - from).Unit() * (Random.Range(LeastMiss, MostMiss) + (isRocket ? WideOfBlast : 0));
        return target + (Random.Chance(0.5f) ? aside : -aside);
    }

    protected override void OnStep()
    {
        for (int i = gunners.Count - 1; i >= 0; i--)
            if (Clock.Now - gunners[i].ShotAt > LauncherCalm) gunners.RemoveAt(i);
    }

    private Gunner Find(int shooter)
    {
        foreach (var gunner in gunners)
            if (gunner.Shooter == shooter) return gunner;
        var one = new Gunner { Shooter = shooter };
        gunners.Add(one);
        return one;
    }

    private sealed class Gunner
    {
        public required int Shooter { get; init; }
        public double ShotAt { get; set; } = double.NegativeInfinity;

        /// <summary>Time at which his last volley beside the hero has begun.</summary>
        public double VolleyAt { get; set; } = double.NegativeInfinity;
    }
}
