using System.Collections.Concurrent;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Shadows;

namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>Templates of people's bodies. Each model file has a pool of its own, since a ragdoll is built to the measures of one.</summary>
public static class NPCModels
{
    public const string DefaultMachine = "people/townsfolk";

    /// <summary>Height in metres from which on somebody is a giant, who does not vanish before the camera.</summary>
    private const float GiantHeight = 2.5f;

    /// <summary>Radius in metres of anybody but a giant, who is as much thicker as he is taller.</summary>
    private const float Radius = 0.28f;

    /// <summary>Templates never change, so all worlds share them.</summary>
    private static readonly ConcurrentDictionary<string, Template> Bodies = new(), Accessories = new();

    /// <summary>The body of this person: that of his look, else that of his kind.</summary>
    public static Template Get(NPCStatus status) => Get(BodyOf(status));

    /// <summary>The file of that body.</summary>
    public static string BodyOf(NPCStatus status)
    {
        foreach (var cloth in status.VisualConfig?.ClothConfigs ?? [])
            if (!cloth.IsAccessory) return cloth.Mesh;
        return status.NPCInfo.ModelTemplate != "" ? status.NPCInfo.ModelTemplate
            : throw new InvalidOperationException($"There is no model for this NPC: {status.NPCInfo}.");
    }

    public static Template Get(string file) => Bodies.GetOrAdd(file, MakeBody);

    private static Template MakeBody(string file) => new($"Person {file}", root =>
    {
        var (world, model) = (root.World, root.World.Models.Get(file));
        // The limbs are made below the root and take its layer.
        root.Layer = world.Layers[MissionLayers.Ragdoll];
        float height = model.Bounds.Max.Y;
        bool isGiant = height > GiantHeight;
        var capsule = ModelHelper.AddCapsule(root, height, isGiant ? Radius * height / Person.Height : Radius);
        var figure = root.AddChild("Figure").Add(new ModelRenderer { Model = model, FadesWithRoot = true, StaysFaintly = isGiant });
        var animator = root.Add(new Animator { Machine = world.Animation.GetMachine(DefaultMachine), Renderer = figure, Life = new() });
        animator.FindSkeleton();
        // Far larger than the shield that is seen: he crouches behind it.
        var shield = root.Add(new HitZones { Animator = animator }).Add(BodyPartType.Shield, HumanBone.Hips, new(-0.14f, 0, 0.46f),
            new(0.8f, 1.5f, 0.05f));
        shield.IsEnabled = false;
        root.Add(new CustomNPCModelHelper
        {
            Animator = animator,
            Ragdoll = root.Add(new Ragdoll()),
            Pose = root.Add(new NPCPose(animator)),
            Figure = figure,
            Shield = shield,
            MainCollider = capsule,
            ShadowSettings = FakeShadowSettings.Below(capsule.Height, ShadowPrototype.Npc),
        });
    });

    internal static Template Accessory(string file) => Accessories.GetOrAdd(file, static file
        => new($"Accessory {file}", root => root.Add(new ModelRenderer { Model = root.World.Models.Get(file), FadesWithRoot = true })));
}
