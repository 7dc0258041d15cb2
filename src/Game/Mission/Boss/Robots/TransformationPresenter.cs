using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Boss;

/// <summary>A robot between his two shapes: the pooled body that nobody but the <see cref="TransformerManager"/> owns.</summary>
public sealed class TransformationPresenter : Component, IWithID
{
    private const string Machine = "robots/change", ToRobot = "ToRobot", ToVehicle = "ToVehicle";

    private static readonly int RobotTag = AnimationName.Hash(ShapeChange.IsRobot), VehicleTag = AnimationName.Hash(ShapeChange.IsVehicle);

    public required Animator Animator { get; init; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>He stands, or has all his wheels on the ground.</summary>
    public bool HasArrived => Animator.State().TagHash == (IsToVehicle ? VehicleTag : RobotTag);

    public bool IsToVehicle { get; private set; }

    public static Template Template(string model) => new($"Change of {model}", root =>
    {
        var world = root.World;
        root.Layer = world.Layers[MissionLayers.Vehicle];
        var figure = root.AddChild("Figure").Add(new ModelRenderer { Model = world.Models.Get(model) });
        root.Add(new Body { IsKinematic = true });
        root.Add(new CapsuleCollider { Centre = new(0, 1.1f, 0), Height = 2, Radius = 0.9f });
        var animator = root.Add(new Animator { Machine = world.Animation.GetMachine(Machine), Renderer = figure });
        root.Add(new ShapeChange());
        root.Add(new TransformationPresenter { Animator = animator });
    });

    /// <summary>Begins a change in the shape that he has now.</summary>
    /// <param name="pose">That of the robot on foot, who is shown no longer.</param>
    public void Begin(int id, bool toVehicle, Animator? pose = null)
    {
        (ID, IsToVehicle) = (id, toVehicle);
        Animator.Restart();
        if (pose != null) Animator.TakePose(pose);
        Animator.Pull(toVehicle ? ToVehicle : ToRobot);
        // No frame may show him in the wrong shape.
        Animator.Advance(0);
    }

    public void DeInit() => ID = RuntimeIDUtils.UndefinedID;
}
