using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Location.Shadows;

namespace Halyard.Game.Mission.Player;

/// <summary>Pooled models for the hero's presenters.</summary>
public static class HeroModels
{
    /// <summary>Mass in his own form, in kilograms.</summary>
    public const float Mass = 75;

    /// <summary>The state machine that each of his bodies begins with.</summary>
    public const string OnFootMachine = "people/on-foot";

    private const float Slimness = 0.155f;

    /// <summary>Share of his height at which a swimmer lies above the place of his feet.</summary>
    public const float SwimmingLevel = 0.5f;

    public static Template Make(PlayerModelInfo info, PlayerModelType type) => type switch
    {
        PlayerModelType.Simple => new($"Hero {type}", root =>
        {
            AddLook(root, info);
            root.Add(new CapsuleCollider());
            root.Add(new CollisionEnterRouter());
            var helper = root.Get<PlayerModelHelper>();
            helper.HipsOrientedCollider = AddSpareCollider(root, "HipsOrientedCollider", CapsuleDirection.Y);
            helper.SwimmingCollider = AddSpareCollider(root, "SwimmingCollider", CapsuleDirection.Z);
            Fit(root, info);
        }),
        PlayerModelType.Ragdoll => new($"Hero {type}", root => AddLook(root, info)),
        _ => throw new ArgumentException($"Can't find player model for type '{type}'.", nameof(type)),
    };

    /// <summary>Makes a model as large as a form is.</summary>
    public static void Fit(SceneObject model, PlayerModelInfo info)
    {
        if (model.Find<CapsuleCollider>() is not { } capsule) return;
        float height = info.ModelHeight;
        var helper = model.Get<PlayerModelHelper>();
        Shape(capsule, height / 2);
        Shape(helper.HipsOrientedCollider!, 0);
        Shape(helper.SwimmingCollider!, height * SwimmingLevel);

        void Shape(CapsuleCollider body, float middle) => (body.Centre, body.Radius, body.Height) = (new(0, middle, 0), height * Slimness, height);
    }

    /// <summary>Adds a disabled collider that a control mode can use in place of the upright one.</summary>
    private static CapsuleCollider AddSpareCollider(SceneObject root, string name, CapsuleDirection direction)
    {
        var holder = root.AddChild(name);
        holder.Layer = root.Layer;
        holder.Add(new CollisionEnterRouter());
        return holder.Add(new CapsuleCollider { Direction = direction, IsEnabled = false });
    }

    private static void AddLook(SceneObject root, PlayerModelInfo info)
    {
        root.Layer = root.World.Layers[MissionLayers.Player];
        root.Add(new ModelRenderer { Model = root.World.Models.Get(info.Model) });
        root.Add(new PlayerModelHelper { ShadowSettings = FakeShadowSettings.Below(info.ModelHeight, ShadowPrototype.Player) });
    }
}
