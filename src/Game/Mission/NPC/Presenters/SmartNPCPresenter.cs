/*
 * Turns a person into a physics-driven walker that can probe for obstacles around itself. The
 * template builds the object on the people layer, with a body that physics moves but cannot turn,
 * and a hit source. Setup then ties the model's animator to that body, and OnBeforeDeInit undoes
 * those ties. In between, IsSensorBlocked answers from the current pose and stores nothing.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The presenter of a standing person with a behaviour graph: a dynamic body with sensors.</summary>
public sealed class SmartNPCPresenter : NPCPresenter
{
    private const float Mass = 75;

    /// <summary>Kerbs and steps lie below them.</summary>
    private static readonly SmartNPCCollisionSensor[] CollisionSensors =
    [
        new(CollisionSensorType.Front, new(0, 1.1f, 0.65f), new(0.44f, 1, 0.6f)),
        new(CollisionSensorType.Right, new(0.45f, 1.1f, 0.55f), new(0.45f, 1, 0.8f)),
        new(CollisionSensorType.Left, new(-0.45f, 1.1f, 0.55f), new(0.45f, 1, 0.8f)),
    ];

    /// <summary>
    /// Made by the first Setup that needs it and reused by later ones; OnBeforeDeInit only detaches
    /// it from the animator.
    /// </summary>
    private FootPlacement? feet;

    public static Template Template { get; } = new(nameof(SmartNPCPresenter), root =>
    {
        root.Layer = root.World.Layers[MissionLayers.People];
        root.Add(new SmartNPCPresenter
        {
            Rigidbody = root.Add(new Body { Mass = Mass, Freeze = Freeze.Rotation }),
            Source = BaseSource.AddTo<NPCSource>(root, new(0, 0.9f, 0), new(0.5f, 1.7f, 0.5f)),
        });
    });

    public required Body Rigidbody { get; init; }

    public override void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false)
    {
        // Must come first, since the lines below work on the animator of the model given here.
        // Zeroing the velocity keeps earlier motion from carrying over.
        base.Setup(context, model, status, hideHat);
        (Rigidbody.Velocity, Rigidbody.UsesGravity) = (Vector3.Zero, true);
        var animator = GetAnimator();
        animator.Machine = World.Animation.GetMachine(status.NPCInfo.SmartOverrideAnimator);
        (animator.Body, animator.Timing) = (Rigidbody, AnimatorTiming.ByBody);
        // Flies get null, which also clears any placement set before; for them none is created.
        animator.Feet = status.NPCInfo.NpcPrototype == NPCPrototype.Fly ? null : feet ??= new(MissionLayers.Ground(World.Layers));
    }

    /// <summary>Asks the physics now; a trigger would not notice the walls of the city, which are thin sheets.</summary>
    public bool IsSensorBlocked(CollisionSensorType type, LayerMask obstacles)
    {
        // Zones are relative to the person, so each box is moved and turned with him. His own
        // object is excepted, or his body could count as an obstacle. The first touch decides, and
        // a type without a zone gives false.
        foreach (var (zone, centre, size) in CollisionSensors)
            if (zone == type && World.Physics.Touches(Probe.Box(Transform.ToWorld(centre), size, Transform.Rotation),
                new(obstacles, Except: Object))) return true;
        return false;
    }

    /// <summary>Upright rotation, since he may come out of a seat that leans.</summary>
    protected override Quaternion Stance(Transform model) => Rotations.Look(model.Forward.Flat());

    protected override void OnBeforeDeInit()
    {
        var animator = GetAnimator();
        (animator.Body, animator.Feet, animator.MovesBody, ModelHelperInstance.Shield.IsEnabled) = (null, null, false, false);
    }

    private readonly record struct SmartNPCCollisionSensor(CollisionSensorType Zone, Vector3 Centre, Vector3 Size);
}
