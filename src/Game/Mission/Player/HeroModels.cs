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
        PlayerModelType.Simple => new($"{info} {type}", root =>
        {
            AddLook(root, info);
            float height = info.ModelHeight;
            root.Add(new CapsuleCollider { Centre = new(0, height / 2, 0), Radius = height * Slimness, Height = height });
            root.Add(new CollisionEnterRouter());
        }),
        PlayerModelType.Ragdoll => new($"{info} {type}", root => AddLook(root, info)),
        _ => throw new ArgumentException($"Can't found player model for type '{type}'.", nameof(type)),
    };

    private static void AddLook(SceneObject root, PlayerModelInfo info)
    {
        root.Layer = root.World.Layers[MissionLayers.Player];
        root.Add(new ModelRenderer { Model = root.World.Models.Get(info.Model) });
        root.Add(new PlayerModelHelper());
    }
}
