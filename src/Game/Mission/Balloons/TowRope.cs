using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Balloons;

/// <summary>The rope by which the hero tows an object on a balloon. It breaks when he is too far away for too long.</summary>
[Singleton]
public sealed class TowRope : Component, IBean
{
    /// <summary>Seconds beyond the longest distance after which it breaks.</summary>
    private const float BindBreakTimeout = 5;

    private const string ShootRope = "Attack/Aerostat/ShootRope";

    private readonly SimpleDirectedVFXParameters ropeBreakVFXParameters = new(VisualEffectType.RopeBreakEffect);
    private readonly Vector3[] curve = new Vector3[13];

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;

    private IAerostatMover? boundMover;
    private Transform? boundObject;
    private Vector3 boundLocalPoint;
    private float bindBreakTimer;

    /// <summary>Horizontal distance in metres beyond which the load is pulled.</summary>
    public float BindDistance { get; init; } = 1;

    /// <summary>Horizontal distance in metres beyond which the rope may break.</summary>
    public float BindBreakDistance { get; init; } = 10;

    public required LineRenderer LineRenderer { get; init; }

    /// <summary>Id of the towed object, or -1.</summary>
    public int BoundId { get; private set; } = RuntimeIDUtils.UndefinedID;

    public bool IsTowing => BoundId != RuntimeIDUtils.UndefinedID;

    /// <summary>Start of the rope: the muzzle of his weapon, or his hand.</summary>
    private Transform Muzzle => playerManager.GetCurrentPlayerPresenter() is var hero && hero.GetMuzzleTransform() is { } muzzle
        ? muzzle : hero.GetPlaceholder(ClothesSlot.RightPalm)?.Transform ?? hero.GetTransform();

    public static void AddTo(SceneObject balloons)
    {
        var line = balloons.AddChild("Tow rope");
        line.IsActive = false;
        balloons.Add(new TowRope
        {
            LineRenderer = line.Add(new LineRenderer
            {
                Image = balloons.World.Effects.GetPicture("rope"), Width = 0.06f, RepeatEvery = 0.2f, Colour = new(0.95f, 0.78f, 0.48f, 1),
            }),
        });
    }

    public void Bind(int id, IAerostatMover mover, bool withEffects)
    {
        mover.GetAttachPoint(id, out var load, out var localPoint);
        if (load == null)
        {
            boundMover = null;
            return;
        }
        (boundMover, boundObject, boundLocalPoint, BoundId) = (mover, load, localPoint, id);
        if (withEffects) soundManager.Play(ShootRope, Muzzle, 0);
        questReceiver.GetActionReceiver().AerostatBind(id);
    }

    public void BreakBind()
    {
        bindBreakTimer = 0;
        if (boundObject is { Object.IsAlive: true } load)
        {
            var muzzle = Muzzle;
            ropeBreakVFXParameters.Set(muzzle.Position, (load.ToWorld(boundLocalPoint) - muzzle.Position).Unit());
            vfxManager.PlayEffect(ropeBreakVFXParameters);
            soundManager.Play(ShootRope, muzzle, 0);
        }
        int id = BoundId;
        questReceiver.GetActionReceiver().AerostatBrakeBind(id);
        boundMover?.StopFollow(id);
        (BoundId, boundObject, boundMover) = (RuntimeIDUtils.UndefinedID, null, null);
        LineRenderer.Object.IsActive = false;
    }

    protected override void OnStep()
    {
        if (boundMover == null || boundObject is not { Object.IsAlive: true } load) return;
        var hero = playerManager.GetPlayerPosition();
        float distance = (load.ToWorld(boundLocalPoint) - hero).Flat().Length();
        if (distance > BindDistance) boundMover.MoveAerostatToPoint(BoundId, hero + Vector3.UnitY * boundMover.GetBalloonHeight());
        bindBreakTimer = distance > BindBreakDistance ? bindBreakTimer + Clock.Delta : 0;
        if (bindBreakTimer >= BindBreakTimeout) BreakBind();
    }

    /// <summary>Draws the rope late in the frame, when the muzzle has its final position. It sags as long as it is not pulled tight.</summary>
    protected override void OnLateFrame()
    {
        bool isShown = boundObject is { Object.IsAlive: true };
        LineRenderer.Object.IsActive = isShown;
        if (!isShown) return;
        var (start, end) = (Muzzle.ShownPosition, Vector3.Transform(boundLocalPoint, boundObject!.ShownMatrix));
        float sag = 0.9f * Math.Clamp(1 - Vector3.Distance(start, end) / (BindBreakDistance * 1.5f), 0, 1);
        for (int i = 0; i < curve.Length; i++)
        {
            float along = i / (curve.Length - 1f);
            curve[i] = Vector3.Lerp(start, end, along) - Vector3.UnitY * (4 * along * (1 - along) * sag);
        }
        LineRenderer.SetPoints(curve);
    }
}
