using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Boss;

/// <summary>The pooled body of a boss.</summary>
public sealed class BossModelHelper : ModelHelper
{
    public required Animator Animator { get; init; }
    public required CapsuleCollider MainCollider { get; init; }
    public float Height => MainCollider.Height;

    public static Template Template(string file, float radius) => new($"Boss {file}", root =>
    {
        var model = root.World.Models.Get(file);
        var capsule = AddCapsule(root, MathF.Max(model.Bounds.Max.Y, 2 * radius), radius);
        var figure = root.AddChild("Figure").Add(new ModelRenderer { Model = model });
        var animator = root.Add(new Animator { Renderer = figure, Life = new() });
        // A body of parts comes together before the fight and falls apart after it.
        if (model.Ways.Length > 0) root.Add(new ShapeChange());
        if (model.FindNode("Door") is >= 0 and var door) root.Add(new CabinetDoor(animator, door));
        root.Add(new HitZones { Animator = animator });
        root.Add(new BossModelHelper { Animator = animator, MainCollider = capsule });
    });
}
