using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Balloons;

/// <summary>Notified when a balloon has burst.</summary>
public interface IBalloonBlow
{
    void OnBlow(Balloon balloon);
}

/// <summary>A pooled lifting balloon: it inflates, bobs above its load, and pops when it is hit.</summary>
public sealed class Balloon : Component, IWithID, IInitable
{
    public const string Model = "city/lift_balloon";

    public static readonly Template Template = new("Ballon", Build);

    /// <summary>Seconds for which the skin swells before it bursts.</summary>
    private const float TearSeconds = 0.12f;

    /// <summary>Lean in degrees per metre a second, and its limit.</summary>
    private const float Lean = 4, MostLean = 40;

    /// <summary>Metres from the knot to the middle of the skin.</summary>
    private const float Middle = 1.3f;

    private const float StartLiftForce = 2;

    private float fillTimer, blowTimer;
    private Action? afterBlowAction;
    private IBalloonBlow? balloonBlow;
    private Transform? tiedTo;
    private Vector3 tiedAt, lastPosition, way;

    public int ID { get; internal set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>Upward acceleration, in metres a second squared.</summary>
    public float LiftForce { get; set; }

    /// <summary>World height at which it holds its load.</summary>
    public float LiftHeight { get; set; }

    /// <summary>How fast <see cref="LiftForce"/> changes, a second.</summary>
    public float Acceleration { get; init; } = 1;

    /// <summary>Metres from the load to the balloon.</summary>
    public float RopeLength { get; init; } = 2;

    /// <summary>Seconds that it takes to fill, and to burst.</summary>
    public float BlowAnimationTime { get; init; } = 0.7f;

    /// <summary>What hangs on it.</summary>
    public SceneObject? Load => tiedTo is { Object.IsAlive: true } load ? load.Object.Root : null;

    public Vector3 Centre => Transform.Position + Vector3.UnitY * Middle;

    public required LineRenderer RopeRenderer { get; init; }
    public required SceneObject Skin { get; init; }

    public void FillBalloon(IBalloonBlow told)
    {
        (blowTimer, fillTimer, LiftForce, balloonBlow) = (0, 0, StartLiftForce, told);
        Skin.IsActive = true;
        Swell();
    }

    /// <summary>Bursts, and calls back when nothing of it is left.</summary>
    public void BlowAway(Action callback) => (afterBlowAction, blowTimer) = (callback, BlowAnimationTime);

    /// <summary>Positions the balloon above a point of its load.</summary>
    public void Hover(Transform load, Vector3 localPoint)
    {
        (tiedTo, tiedAt) = (load, localPoint);
        Transform.Position = load.ToWorld(localPoint) + Vector3.UnitY * RopeLength;
    }

    public void Untie()
    {
        tiedTo = null;
        RopeRenderer.Object.IsActive = false;
    }

    public void Init() => (lastPosition, way) = (Transform.Position, Vector3.Zero);

    public void DeInit()
    {
        Untie();
        (ID, afterBlowAction, balloonBlow) = (RuntimeIDUtils.UndefinedID, null, null);
    }

    protected override void OnStep()
    {
        fillTimer += Clock.Delta;
        if (blowTimer <= 0) return;
        blowTimer -= Clock.Delta;
        if (blowTimer > 0 || afterBlowAction is not { } action) return;
        afterBlowAction = null;
        balloonBlow?.OnBlow(this);
        action();
    }

    protected override void OnLateFrame()
    {
        Swell();
        Trail();
        bool isTied = tiedTo is { Object.IsAlive: true } && blowTimer <= 0;
        RopeRenderer.Object.IsActive = isTied;
        if (isTied) RopeRenderer.SetPoints([Transform.ShownPosition, Vector3.Transform(tiedAt, tiedTo!.ShownMatrix)]);
    }

    private static void Build(SceneObject root)
    {
        root.Layer = root.World.Layers[MissionLayers.Balloon];
        var skin = root.AddChild("Skin");
        skin.Add(new ModelRenderer { Model = root.World.Models.Get(Model) });
        root.Add(new Hittable());
        root.Add(new SphereCollider { Centre = Vector3.UnitY * Middle, Radius = 0.95f });
        root.Add(new Body { IsKinematic = true });
        var rope = root.AddChild("Rope").Add(new LineRenderer
        {
            Image = root.World.Effects.GetPicture("rope"), Width = 0.05f, RepeatEvery = 0.2f, Colour = new(0.95f, 0.9f, 0.8f, 1),
        });
        root.Add(new Balloon { Skin = skin, RopeRenderer = rope });
    }

    /// <summary>Scale of the skin: it overshoots its full size, and swells before it bursts.</summary>
    private void Swell()
    {
        if (blowTimer > 0)
        {
            float gone = BlowAnimationTime - blowTimer;
            Skin.IsActive = gone < TearSeconds;
            Skin.Transform.LocalScale = new(1 + 0.35f * gone / TearSeconds);
            return;
        }
        float share = Math.Clamp(fillTimer / BlowAnimationTime, 0, 1);
        float left = 1 - share;
        Skin.Transform.LocalScale = new(MathF.Max(0.05f, 1 - left * left * left * MathF.Cos(share * 7)));
    }

    private void Trail()
    {
        if (Clock.Delta <= 0) return;
        var now = Transform.ShownPosition;
        way += ((now - lastPosition) / Clock.Delta - way) * Numbers.Approach(0.35f, Clock.Delta);
        lastPosition = now;
        var against = -way.Flat();
        float lean = MathF.Min(against.Length() * Lean, MostLean);
        Skin.Transform.LocalRotation = lean > 0.1f ? Rotations.About(Vector3.Cross(Vector3.UnitY, against), lean) : Quaternion.Identity;
    }
}
