using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Predicts which vehicles the player will see in the next seconds, while he stands, runs or drives on as he does now.</summary>
internal readonly ref struct Outlook
{
    /// <summary>Speed of ordinary traffic, in metres a second.</summary>
    public const float UsualSpeed = 9;

    /// <summary>Distance from him within which a car fills the picture, in metres. Beyond it, it is a speck.</summary>
    public const float PictureRange = 110;

    /// <summary>Height of his eyes, and of the middle of a car, in metres.</summary>
    private const float Eyes = 1.6f, Bonnet = 1;

    /// <summary>Speed from which on he goes somewhere, in metres a second, and the distance within which a car there is seen whichever way he turns.</summary>
    private const float LeastRun = 1, AroundCorner = 70;

    /// <summary>Cosine of half the width of the picture.</summary>
    private const float HalfPicture = 0.75f;

    /// <summary>
    /// The moments that are looked at, in seconds from now: so many that no car crosses a narrow view between two of them. At each he may have stopped or gone on.
    /// </summary>
    private static readonly float[] Moments = [2, 3, 4, 5, 6, 7, 8];

    /// <summary>Metres that a vehicle drives until the last of them.</summary>
    public static float LongestWay => UsualSpeed * Moments[^1];

    private readonly World world = World.Running!;
    private readonly Vector3 place, way, run;
    private readonly float speed;

    public Outlook(ICameraManager camera, IPlayerManager player) : this(camera.GetLookDirection(), player)
    {
    }

    /// <param name="look">Where he will look.</param>
    public Outlook(Vector3 look, IPlayerManager player)
    {
        var velocity = player.GetPlayerVelocity().Flat();
        (place, way, speed) = (player.GetPlayerPosition(), look.Flat().Unit(), velocity.Length());
        run = speed < LeastRun ? Vector3.Zero : CameraSight.FocusFrom(place, velocity / speed, speed * Moments[^1]) - place;
    }

    /// <summary>Whether he would see a car there, if he turned to it.</summary>
    public bool WouldShow(Vector3 car)
    {
        var eyes = place + Eyes * Vector3.UnitY;
        return Vector3.Distance(car, eyes) < PictureRange
            && !world.Physics.IsBlocked(eyes, car + Bonnet * Vector3.UnitY, MissionLayers.FixedGround(world.Layers));
    }

    /// <summary>Whether he sees a car that is there so many seconds from now.</summary>
    public bool WillShowIn(float seconds, Vector3 car)
        => IsInView(place + run.ClampLength(speed * seconds), car + Bonnet * Vector3.UnitY, PictureRange, isTurned: false);

    /// <param name="vehicle">What the function gets, so that it captures nothing.</param>
    /// <param name="placeAfter">Where the vehicle will be after so many metres.</param>
    /// <param name="within">Distance from him up to which it counts.</param>
    /// <param name="mayTurn">Whether it counts, too, that a runner may see it round the next corner.</param>
    public bool WillShow<T>(T vehicle, Func<T, float, Vector3> placeAfter, float within = VehicleSight.Farthest, bool mayTurn = false)
    {
        foreach (float seconds in Moments)
        {
            var car = placeAfter(vehicle, UsualSpeed * seconds) + Bonnet * Vector3.UnitY;
            // By the last moment whoever runs may have turned a corner.
            if (IsInView(place, car, within, isTurned: false) || (speed > LeastRun
                && IsInView(place + run.ClampLength(speed * seconds), car, within, mayTurn && seconds == Moments[^1]))) return true;
        }
        return false;
    }

    private bool IsInView(Vector3 feet, Vector3 car, float within, bool isTurned)
    {
        var eyes = feet + Eyes * Vector3.UnitY;
        float away = Vector3.Distance(car, eyes);
        return away < within && (Vector3.Dot((car - eyes).Flat().Unit(), way) > HalfPicture || (isTurned && away < AroundCorner))
            && !world.Physics.IsBlocked(eyes, car, MissionLayers.FixedGround(world.Layers));
    }
}
