using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Contacts;

namespace Halyard.Game.Mission.Player;

/// <summary>The models that a body of the hero can wear.</summary>
public static class HeroModels
{
    public const float Height = 1.8f, Mass = 75;

    private const float Radius = 0.28f;

    public static Template Simple { get; } = new("HeroModel", root =>
    {
        AddLook(root);
        root.Add(new CapsuleCollider { Centre = new(0, Height / 2, 0), Radius = Radius, Height = Height });
        root.Add(new CollisionEnterRouter());
    });

    public static Template Ragdoll { get; } = new("HeroRagdollModel", AddLook);

    private static void AddLook(SceneObject root)
    {
        root.Layer = root.World.Layers[MissionLayers.Player];
        root.Add(new ModelRenderer { Model = root.World.Models.Get("people/hero") });
        root.Add(new PlayerModelHelper());
    }
}
