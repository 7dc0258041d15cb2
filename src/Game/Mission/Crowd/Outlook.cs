using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Crowd;

/// <summary>
/// Counts the people whom the hero would see in each direction, from where he will be in some seconds: on a square, lawn or court he may turn anywhere,
/// and whoever is to be there then must have come before.
/// </summary>
internal sealed class Outlook : Component, IBean
{
    /// <summary>Number of directions, of which a picture shows two, and metres beyond which people are mere dots.</summary>
    private const int Directions = 8;
    private const float Reach = 38;

    /// <summary>Number of people in a picture below which each of them counts.</summary>
    private const int Few = 6;

    /// <summary>Seconds after which he is there, the farthest that this can be in metres, and the height from which its ground is looked for.</summary>
    private const float Seconds = 4, Farthest = 22, Above = 8;

    private static readonly Vector3 Head = new(0, Person.Height, 0);

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private Vicinity vicinity = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly int[] people = new int[Directions];

    /// <summary>Where he will be.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>Whether he goes on foot, and so may turn and stop anywhere.</summary>
    public bool IsOnFoot { get; private set; }

    /// <summary>Number of people in the emptiest picture.</summary>
    public int Least { get; private set; }

    public void Read(Vector3 velocity)
    {
        IsOnFoot = !playerManager.IsPlayerCarDrive();
        Place = vicinity.Hero;
        if (velocity.Length() > 1)
        {
            Place = CameraSight.FocusFrom(Place, velocity.Unit(), MathF.Min(velocity.Length() * Seconds, Farthest));
            var ground = World.Physics.Ray(Place + Above * Vector3.UnitY, -Vector3.UnitY, 2 * Above, crowd.GroundLayerMask);
            if (ground.Found) Place = ground.Point;
        }
        Array.Clear(people);
        foreach (var pedestrian in crowd.Held)
        {
            var place = pedestrian.GetInstancePosition();
            if (IsInReach(place) && !IsHidden(place)) Add(place);
        }
        Least = int.MaxValue;
        for (int i = 0; i < Directions; i++) Least = Math.Min(Least, people[i] + people[(i + 1) % Directions]);
    }

    /// <summary>How many people a picture would show in whose middle somebody stands.</summary>
    public float CountAround(Vector3 place)
    {
        int direction = DirectionOf(place);
        return people[direction] + (people[(direction + 1) % Directions] + people[(direction + Directions - 1) % Directions]) / 2f;
    }

    /// <summary>Whether he would miss somebody who goes from there.</summary>
    public bool Needs(Vector3 place) => IsOnFoot && IsInReach(place) && CountAround(place) < Few;

    public bool IsInReach(Vector3 place) => Vector3.DistanceSquared(place, Place) < Reach * Reach;

    /// <summary>Counts somebody who has come there since.</summary>
    public void Add(Vector3 place) => people[DirectionOf(place)]++;

    public bool IsHidden(Vector3 feet) => World.Physics.IsBlocked(Place + Head, feet + Head, crowd.GroundLayerMask);

    private int DirectionOf(Vector3 place)
        => (int)((MathF.Atan2(place.X - Place.X, place.Z - Place.Z) / MathF.Tau + 1) * Directions) % Directions;
}
