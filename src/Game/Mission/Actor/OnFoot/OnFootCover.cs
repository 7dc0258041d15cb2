using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// Lets the hero duck behind low things by himself: while he stands there under attack from afar, and neither aims nor fires. He comes up for that, and
/// as soon as he goes.
/// </summary>
internal sealed class OnFootCover(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>His height while he ducks, as a share of that at which he stands.</summary>
    public const float DuckedShare = 0.58f;

    /// <summary>
    /// The shares of his height at which others aim at him while he stands: his middle, or above what hides that and he can fire over. They aim at his
    /// head only where nothing else is to be seen.
    /// </summary>
    private const float Middle = 0.5f, Chest = 0.68f, Shoulders = 0.8f;

    /// <summary>Shares of his height up to which a cover has to reach, and below which one can fire over it, as over a car.</summary>
    private const float LeastCover = 0.38f, MostCover = 0.96f;

    /// <summary>Metres from his middle to any cover behind which he ducks, and to one that hides all of him then, or his middle while he stands.</summary>
    private const float Reach = 1.6f, FarReach = 4;

    /// <summary>Metres within which somebody counts as an attacker, and within which ducking helps no longer.</summary>
    private const float Farthest = 60, Nearest = 4;

    /// <summary>Metres by which somebody has to be nearer than those before his cover to bring him up from behind it.</summary>
    private const float Lead = 3;

    /// <summary>Metres above his feet at which an attacker looks out, and seconds for which the hero stays down after the last one did.</summary>
    private const float Eyes = 1.5f, Memory = 4;

    /// <summary>Vertical part of the normal of ground that is just too steep to walk on.</summary>
    private const float Walkable = 0.7f;

    /// <summary>Metres from which on a prop is wide enough to duck behind: a barrel is, and a bollard is not.</summary>
    private const float LeastWidth = 0.45f;

    /// <summary>Seconds for which he counts as exposed after somebody has seen him past his cover.</summary>
    private const float Glimpse = 0.6f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;

    private readonly List<Vector3> places = [];
    private double seenUntil, exposedUntil;

    private float standingShare = Middle;

    public bool IsDucking { get; private set; }

    /// <summary>Whether he would duck here if he only stood there.</summary>
    public bool IsAtCover { get; private set; }

    /// <summary>Whether one of his attackers sees him past his cover, or did a moment ago.</summary>
    public bool IsExposed => actor.World.Clock.Now < exposedUntil;

    public double DuckedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>The share of his height at which others aim at him.</summary>
    public float AimShare => IsDucking ? DuckedShare / 2 : standingShare;

    /// <summary>Called once a physics step.</summary>
    /// <param name="canDuck">Whether he ever does: no robot kneels.</param>
    /// <param name="mayDuck">Whether he only stands there.</param>
    public void Process(bool canDuck, bool mayDuck)
    {
        IsAtCover = IsBehindCover() && canDuck;
        Duck(IsAtCover && mayDuck);
    }

    /// <summary>Whether something right before him hides his legs from a place.</summary>
    public bool Hides(Vector3 from)
    {
        var feet = actor.Body.GetTransform().Position;
        return IsBlockedFrom(feet, Toward(feet, from), LeastCover, Reach);
    }

    public void End()
    {
        (standingShare, IsAtCover) = (Middle, false);
        Duck(false);
    }

    private void Duck(bool value)
    {
        if (value || IsDucking) DuckedAt = actor.World.Clock.Now;
        if (value == IsDucking) return;
        IsDucking = value;
        actor.Body.GetAnimator().Set(HumanoidAnimationsContainer.DuckParameterHash, value);
    }

    /// <summary>
    /// Whether something low stands between him and the nearest of his attackers, all of whom are far enough away. Those whom houses hide don't count:
    /// nobody ducks on a roof from a gang in the street, nor from fists alone.
    /// </summary>
    private bool IsBehindCover()
    {
        var feet = actor.Body.GetTransform().Position;
        int hero = playerManager.GetPlayerID();
        places.Clear();
        foreach (var side in attackers)
            if (side.HasGuns(hero)) side.AddAttackers(hero, feet, Farthest, places);
        bool isClose = false;
        float nearestCovered = float.PositiveInfinity, nearestOpen = float.PositiveInfinity;
        standingShare = Middle;
        foreach (var place in places)
        {
            var way = Toward(feet, place);
            float distance = (place - feet).Flat().Length();
            isClose |= distance < Nearest;
            bool isSeen = IsSeenFrom(place);
            if (isSeen) seenUntil = actor.World.Clock.Now + Memory;
            if ((IsBlocked(way, LeastCover, Reach) && !IsBlocked(way, MostCover, Reach))
                || (IsBlocked(way, DuckedShare, FarReach) && !IsBlocked(way, MostCover, FarReach)))
                nearestCovered = MathF.Min(nearestCovered, distance);
            else if (isSeen) (nearestOpen, exposedUntil) = (MathF.Min(nearestOpen, distance), actor.World.Clock.Now + Glimpse);
            if (standingShare == Middle && IsBlocked(way, Middle, FarReach) && !IsBlocked(way, Shoulders, FarReach))
                standingShare = IsBlocked(way, Chest, FarReach) ? Shoulders : Chest;
        }

        return !isClose && nearestCovered < nearestOpen + (IsDucking ? Lead : 0) && actor.World.Clock.Now < seenUntil;

        bool IsSeenFrom(Vector3 place) => !actor.World.Physics.IsBlocked(feet + Vector3.UnitY * playerManager.GetModelHeight(), place + Vector3.UnitY * Eyes,
            MissionLayers.Cover(actor.World.Layers));

        bool IsBlocked(Vector3 ahead, float share, float reach) => IsBlockedFrom(feet, ahead, share, reach);
    }

    /// <summary>The way in which somebody is. A helicopter looks over a car that would hide the hero from people, and from a roof he looks over its edge.</summary>
    private static Vector3 Toward(Vector3 feet, Vector3 place) => (place with { Y = MathF.Max(place.Y, feet.Y) } - feet).Unit();

    private bool IsBlockedFrom(Vector3 feet, Vector3 ahead, float share, float reach)
    {
        var from = feet + Vector3.UnitY * (share * playerManager.GetModelHeight());
        var solids = MissionLayers.Cover(actor.World.Layers) | actor.World.Layers.Mask(MissionLayers.Prop);
        // The slope of a hill, on which one can walk, hides nobody.
        return BulletWay.RayPastGaps(actor.World.Physics, from, ahead, reach, solids) is { Normal.Y: < Walkable, Collider: { } thing } && !IsPost(thing);
    }

    private static bool IsPost(Collider thing)
        => thing.Object.Layer == thing.World.Layers[MissionLayers.Prop] && MathF.Max(thing.Bounds.Size.X, thing.Bounds.Size.Z) < LeastWidth;
}
