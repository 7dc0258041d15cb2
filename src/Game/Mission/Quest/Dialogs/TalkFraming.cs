using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// Finds the side from which the camera of a talk sees a speaker best: straight from the front, unless a wall, a hedge or a car fills the picture there,
/// or a pole seems to grow out of his head.
/// </summary>
internal sealed class TalkFraming(World world)
{
    /// <summary>Metres before the camera from which on a thing fills the picture, the more the nearer it is, and the camera's own radius.</summary>
    private const float Close = 3, BodyOfCamera = 0.35f;

    /// <summary>Where somebody's hands are, aside of his middle and over his feet, and the radius that they need. In metres.</summary>
    private const float HandAside = 0.55f, HandHeight = 1.1f, HandRoom = 0.18f;

    /// <summary>What counts how much; each degree away from the front counts, too.</summary>
    private const float Walled = 10, Filled = 5, Pole = 0.3f, Degree = 0.006f;

    /// <summary>Degrees from the front. On the first side he looks towards his words, and on the other out of the picture, which costs twice as much.</summary>
    private static readonly float[] Sides = [0, -25, -45, 25];

    /// <summary>Degrees by which somebody with a telephone turns away from a wall, the least first.</summary>
    private static readonly float[] Turns = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>Directions through the picture: to the right and up for each metre ahead.</summary>
    private static readonly Vector2[] Looks = new Vector2[21];

    private readonly LayerMask walls = MissionLayers.Structures(world.Layers);
    private readonly LayerMask things = world.Layers.Mask(MissionLayers.Default, MissionLayers.Ledge, MissionLayers.Furniture, MissionLayers.Vehicle);
    private readonly LayerMask poles = world.Layers.Mask(MissionLayers.Thin, MissionLayers.Prop);

    /// <summary>Houses and squares, whose own lamp posts are part of them.</summary>
    private readonly LayerMask buildings = world.Layers.Mask(MissionLayers.Default, MissionLayers.Ledge);

    static TalkFraming()
    {
        for (int i = 0; i < Looks.Length; i++) Looks[i] = new Vector2(i / 3 - 3, i % 3 - 1) * 0.3f;
    }

    /// <summary>Returns the direction from the speaker in which the camera should stand.</summary>
    /// <param name="speaker">His feet, and where he looks.</param>
    /// <param name="face">The height of his face over them.</param>
    public Quaternion FindSide(DialogCameraBehaviour camera, Standpoint speaker, float face)
    {
        // PERF: a query would have a dozen methods of its own, all compiled in the frame in which the first talk begins.
        var (best, least) = (speaker.Rotation, float.PositiveInfinity);
        foreach (float side in Sides)
        {
            var point = Turned(speaker, FromReader(side));
            float cost = MathF.Abs(side) * (side < 0 ? Degree : 2 * Degree) + CostOf(camera, point, face);
            if (cost < least) (best, least) = (point.Rotation, cost);
        }
        return best;
    }

    /// <summary>
    /// Returns where somebody looks who talks to nobody in sight: as before, unless walls stand wherever the camera could, or beside him, where his hands
    /// would be in them.
    /// </summary>
    public Quaternion FindStance(DialogCameraBehaviour camera, Standpoint speaker, float face)
    {
        Standpoint[] seen = [.. Turns.Select(turn => Turned(speaker, turn))
            .Where(stance => Sides.Any(side => !IsWalled(camera, Turned(stance, FromReader(side)), face)))];
        return seen.FirstOrDefault(HasRoomForHands, seen.FirstOrDefault(speaker)).Rotation;
    }

    private static Standpoint Turned(Standpoint speaker, float degrees)
        => speaker with { Rotation = Rotations.About(Vector3.UnitY, degrees) * speaker.Rotation };

    private float FromReader(float side) => world.Interface.ReadsRightToLeft ? -side : side;

    private bool HasRoomForHands(Standpoint stance)
    {
        var (middle, aside) = (stance.Position + Vector3.UnitY * HandHeight, Vector3.Transform(Vector3.UnitX * HandAside, stance.Rotation));
        return !world.Physics.Touches(Probe.Capsule(middle - aside, middle + aside, HandRoom), walls);
    }

    private bool IsWalled(DialogCameraBehaviour camera, Standpoint speaker, float face)
    {
        var (eye, _) = camera.ViewOf(speaker.Position, Vector3.Transform(Vector3.UnitZ, speaker.Rotation));
        return world.Physics.IsBlocked(speaker.Position + Vector3.UnitY * face, eye, walls) || world.Physics.Touches(Probe.Sphere(eye, BodyOfCamera), walls);
    }

    private float CostOf(DialogCameraBehaviour camera, Standpoint speaker, float face)
    {
        if (IsWalled(camera, speaker, face)) return Walled;
        var (eye, rotation) = camera.ViewOf(speaker.Position, Vector3.Transform(Vector3.UnitZ, speaker.Rotation));
        var head = speaker.Position + Vector3.UnitY * face;
        float filled = 0;
        foreach (var look in Looks)
            if (world.Physics.Ray(eye, Vector3.Transform(new(look, 1), rotation).Unit(), Close, things) is { Found: true } hit)
                filled += MathF.Pow(1 - hit.Distance / Close, 2) / Looks.Length;
        return Filled * filled + (HasPole(eye, head) ? Pole : 0);
    }

    /// <summary>Whether a lamp post or trunk rises behind a head. The farther off it is, the farther aside it may stand and still seem to touch.</summary>
    private bool HasPole(Vector3 eye, Vector3 head)
    {
        const float overHead = 0.3f, besideHead = 15;
        var way = (head + Vector3.UnitY * overHead - eye).Unit();
        return Rises(2.2f, 8, 0.3f) || Rises(8, 25, 0.9f);

        // A building with air on both sides is a post.
        bool Rises(float from, float to, float aside)
            => Touches(0, poles, from, to, aside)
                || Touches(0, buildings, from, to, aside) && !Touches(-besideHead, buildings, from, to, aside) && !Touches(besideHead, buildings, from, to, aside);

        bool Touches(float degrees, LayerMask layers, float from, float to, float aside)
        {
            var turned = Vector3.Transform(way, Rotations.About(Vector3.UnitY, degrees));
            return world.Physics.Touches(Probe.Capsule(eye + turned * from, eye + turned * to, aside), layers);
        }
    }
}
