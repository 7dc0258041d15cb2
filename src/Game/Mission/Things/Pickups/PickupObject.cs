using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Mission.Things.Pickups;

/// <summary>The pooled model of a pickup: it hovers and turns above a glowing ring, with a trail while it flies.</summary>
internal sealed class PickupObject : Component, IInitable
{
    public const string RingModel = "city/pickup_ring";

    private const float RotateSpeed = 80, Hover = 0.3f, Bob = 0.06f, BobSpeed = 2.4f, Size = 1.15f;

    /// <summary>Seconds in which it grows when it appears, and rises after its landing.</summary>
    private const float GrowSeconds = 0.25f;

    /// <summary>How far it has grown in flight. Loot is thrown over the heads of those who fight on, and must hide nobody.</summary>
    private const float GrownInFlight = 0.45f;

    /// <summary>
    /// Distances in metres between the camera and a pickup at which it is tiny, and from which on it isn't any smaller: whoever aims shall see his gun and his
    /// enemy, not the money between them.
    /// </summary>
    private const float NearCamera = 1.5f, ClearOfCamera = 4;

    /// <summary>Width of the trail of one in its full size, in metres.</summary>
    private const float TrailWidth = 0.18f;

    private Transform rotatePivot = null!;
    private ModelRenderer item = null!, ring = null!;
    private TrailRenderer trail = null!;
    private float grown, risen, grownInFlight;

    public static Template Template { get; } = new("Pickup", root =>
    {
        SceneObject pivot = root.AddChild("Pivot"), ring = root.AddChild("Ring");
        root.Layer = pivot.Layer = ring.Layer = root.World.Layers[MissionLayers.Pickup];
        root.Add(new PickupObject
        {
            rotatePivot = pivot.Transform,
            item = pivot.Add(new ModelRenderer()),
            ring = ring.Add(new ModelRenderer { Model = root.World.Models.Get(RingModel), CastsShadow = false }),
            trail = root.Add(new TrailRenderer { Colour = new(1, 0.8f, 0.35f, 0.8f), Seconds = 0.35f, Glow = 2 }),
        });
    });

    public void Init() => (grown, risen) = (0, 0);

    public void DeInit() => trail.Clear();

    /// <param name="isFind">Whether it also has its full size in flight.</param>
    public void Show(PickupInfo info, bool isFind)
        => (item.Model, grownInFlight) = (World.Models.Get(info.Model), isFind ? 1 : GrownInFlight);

    /// <summary>Lays the ring on the slope below it.</summary>
    public void Rest(Vector3 position, Quaternion rotation, Vector3 groundNormal)
    {
        Transform.Place(position, rotation);
        ring.Transform.Rotation = Rotations.Between(Vector3.UnitY, groundNormal);
    }

    public void UpdateProcess(float deltaTime, bool isFlying)
    {
        (ring.IsEnabled, trail.IsDrawing) = (!isFlying, isFlying);
        grown = Numbers.Toward(grown, isFlying ? grownInFlight : 1, deltaTime / GrowSeconds);
        if (!isFlying) risen = Numbers.Toward(risen, 1, deltaTime / GrowSeconds);
        rotatePivot.Turn(Vector3.UnitY, RotateSpeed * deltaTime);
        rotatePivot.LocalPosition = Vector3.UnitY * (risen * (Hover + Bob * (float)Math.Sin(Clock.Now * BobSpeed + Id)));
        float clearance = World.Picture.Eyes is [var eye, ..]
            ? (Vector3.Distance(eye.Transform.Position, Transform.Position) - NearCamera) / (ClearOfCamera - NearCamera)
            : 1;
        float share = Numbers.SmoothStep(0.1f, 1, MathF.Min(grown, clearance));
        rotatePivot.LocalScale = new(Size * share);
        trail.Width = TrailWidth * share;
    }
}
