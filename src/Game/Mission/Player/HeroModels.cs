using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Contacts;

namespace Halyard.Game.Mission.Player;

/// <summary>The models that the bodies of the hero are lent.</summary>
public static class HeroModels
{
    /// <summary>Of the hero in his own form.</summary>
    public const float Height = 1.8f, Mass = 75;

    private const float Slimness = 0.155f;

    public static Template Make(PlayerModelInfo info, PlayerModelType type) => type switch
    {
        PlayerModelType.Simple => new($"Hero {type}", root =>
        {
            AddLook(root, info);
            root.Add(new CapsuleCollider());
            root.Add(new CollisionEnterRouter());
            Fit(root, info);
        }),
        PlayerModelType.Ragdoll => new($"Hero {type}", root => AddLook(root, info)),
        _ => throw new ArgumentException($"Can't found player model for type '{type}'.", nameof(type)),
    };

    /// <summary>Makes a model as large as a form is.</summary>
    public static void Fit(SceneObject model, PlayerModelInfo info)
    {
        if (model.Find<CapsuleCollider>() is not { } capsule) return;
        float height = info.ModelHeight;
        (capsule.Centre, capsule.Radius, capsule.Height) = (new(0, height / 2, 0), height * Slimness, height);
    }

    private static void AddLook(SceneObject root, PlayerModelInfo info)
    {
        root.Layer = root.World.Layers[MissionLayers.Player];
        root.Add(new ModelRenderer { Model = root.World.Models.Get(info.Model) });
        root.Add(new PlayerModelHelper());
    }
}
