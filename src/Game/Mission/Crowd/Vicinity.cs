using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Answers about places round the hero: how far they are, who is there, and whether the player would see somebody come or go.</summary>
internal sealed class Vicinity : Component, IBean
{
    /// <summary>Distances in metres from the hero between which people appear. Beyond the larger one they are removed.</summary>
    public const float Nearest = 30, Farthest = 150;

    /// <summary>Metres a second from which on the hero is in a hurry.</summary>
    public const float Hurry = 4;

    private const float NearestHidden = 13;

    /// <summary>Metres that nothing may stand within where somebody appears.</summary>
    private const float Room = 1.2f;

    /// <summary>Distance in metres from which somebody may fade in within view, and the same for a hero in a hurry, to whom all grows in any case.</summary>
    private const float FadeInDistance = 55, HurriedFadeIn = 46;

    /// <summary>Distance factor of a point that houses hide from the hero: the few people are spent on his own street.</summary>
    public const float HiddenPenalty = 2.6f;

    /// <summary>Metres above the hero from which on a place is on another level, as the platforms over a street.</summary>
    private const float NextLevel = 8;

    private static readonly Vector3 Head = new(0, Person.Height, 0);

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public Vector3 Hero { get; set; } = new(float.PositiveInfinity);

    /// <summary>Whether he runs or drives.</summary>
    public bool IsHurried { get; set; }

    public float DistanceTo(Vector3 place) => Vector3.Distance(place, Hero);

    /// <summary>Whether a place lies so high above him that he would hardly see anybody there.</summary>
    public bool IsOverhead(Vector3 place) => place.Y - Hero.Y > NextLevel;

    public bool IsInRange(Vector3 place) => DistanceTo(place) is >= Nearest and <= Farthest;

    /// <summary>Whether a walker may set out there. Round a corner he may be nearer, since he comes from there in a moment.</summary>
    public bool IsInReach(Vector3 place) => IsInRange(place) || (DistanceTo(place) is >= NearestHidden and < Nearest && IsHidden(place));

    public float Remoteness(Vector3 place, Vector3 from) => Vector3.Distance(place, from) * (IsHidden(place) ? HiddenPenalty : 1);

    /// <summary>Whether somebody there would be hidden from the hero, wherever he looked.</summary>
    public bool IsHidden(Vector3 feet) => World.Physics.IsBlocked(Hero + Head, feet + Head, crowd.GroundLayerMask);

    /// <summary>Whether the player would see a shoulder of somebody who stood there.</summary>
    public bool IsSeen(Vector3 feet)
    {
        var aside = cameraManager.GetGameCameraTransform().Right * 0.6f;
        return cameraManager.Sees(feet + Head + aside) || cameraManager.Sees(feet + Head - aside);
    }

    public bool WouldBeNoticed(Vector3 feet) => DistanceTo(feet) < (IsHurried ? HurriedFadeIn : FadeInDistance) && IsSeen(feet);

    public bool IsSomebodyWithin(float metres, Vector3 place)
    {
        foreach (var pedestrian in crowd.Held)
            if (Vector3.Distance(pedestrian.GetInstancePosition(), place) < metres) return true;
        return false;
    }

    public bool IsClear(Vector3 place) => !World.Physics.Touches(Probe.Sphere(place + Vector3.UnitY, Room), MissionLayers.Moving(World.Layers));
}
