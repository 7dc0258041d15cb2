using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// Turns a long hull on the spot that stands wedged across a narrow lane, until it can drive on along it. Its corners need more room than there is, so
/// they scrape through the fronts of the houses and whatever stands before them.
/// </summary>
internal sealed class TurnInLane(Body body, VehicleInfo info)
{
    /// <summary>Metres ahead that it needs to drive on, and the degrees between two headings that it tries for that.</summary>
    private const float Room = 2.5f;
    private const int HeadingStep = 10;

    /// <summary>Rate at which it turns, in radians a second.</summary>
    private const float Rate = 0.9f;

    /// <summary>Height in metres above the ground from which on something is in its way.</summary>
    private const float Step = 0.7f;

    private readonly Collider[] touched = new Collider[64];
    private readonly List<Collider> passed = [];
    private int side;

    public bool IsTurning => passed.Count > 0;

    /// <summary>Begins if there is no room ahead, and some to a side.</summary>
    /// <param name="way">1 for a driver who drives ahead, -1 for one who backs.</param>
    /// <param name="steer">The side that he would like.</param>
    public void TryBegin(int way, float steer)
    {
        if (HasRoom(way, 0)) return;
        side = FindSide(way, steer * way < 0 ? -1 : 1);
        if (side == 0) return;
        float swing = info.VehicleDimensions.Flat().Length();
        var layers = body.World.Layers;
        var obstacles = layers.Mask(MissionLayers.Default, MissionLayers.Furniture, MissionLayers.Thin, MissionLayers.Prop);
        int count = body.World.Physics.Overlap(Above(Vector3.Zero, new(swing, info.VehicleDimensions.Y * 2, swing), Quaternion.Identity), obstacles, touched);
        passed.AddRange(touched.AsSpan(0, count));
        Pass(true);
    }

    /// <summary>Called in each physics step until it has turned. It stays on its spot, since nothing else would stop it at the walls that it passes.</summary>
    /// <param name="way">0 while the driver waits.</param>
    public void Process(int way)
    {
        body.Velocity = body.Velocity with { X = 0, Z = 0 };
        body.AngularVelocity = body.AngularVelocity.WithY(way == 0 ? 0 : side * Rate);
        if (way != 0 && HasRoom(way, 0)) End();
    }

    public void End()
    {
        Pass(false);
        passed.Clear();
    }

    private void Pass(bool ignore)
    {
        foreach (var obstacle in passed)
            foreach (var hull in body.Object.AllBelow<Collider>()) body.World.Physics.Ignore(obstacle, hull, ignore);
    }

    /// <summary>The side to which it has to turn less; 0 if there is no room anywhere.</summary>
    private int FindSide(int way, int first)
    {
        for (int turn = HeadingStep; turn <= 90; turn += HeadingStep)
            foreach (int aside in (ReadOnlySpan<int>)[first, -first])
                if (HasRoom(way, aside * turn)) return aside;
        return 0;
    }

    private bool HasRoom(int way, float turn)
    {
        var (size, heading) = (info.VehicleDimensions, Rotations.Look(body.Transform.Forward.Flat()) * Rotations.Yaw(turn));
        var space = Above(Vector3.Transform(Vector3.UnitZ, heading) * (way * Room / 2), new(size.X, size.Y - Step, size.Z + Room), heading);
        return !body.World.Physics.Touches(space, body.World.Layers.Mask(MissionLayers.Default));
    }

    /// <summary>A space over the ground below it, since it may hang on a wall by its nose.</summary>
    private Probe Above(Vector3 offset, Vector3 size, Quaternion heading)
    {
        var place = body.Transform.Position;
        var ground = body.World.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 5, MissionLayers.Structures(body.World.Layers));
        return Probe.Box((ground.Found ? ground.Point : place) + offset + Vector3.UnitY * (Step + size.Y / 2), size, heading);
    }
}
