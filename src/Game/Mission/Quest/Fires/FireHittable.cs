/*
 * Builds a burning object from a model and wears its fire down under water. The template adds
 * charred looks, a box collider and two particle systems; Init then fills the health and lights
 * the flames, and each HitByWater takes health and shrinks them until the last hit stops both
 * systems. Before Init health is zero, so the object counts as completed and ignores water.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Quest.Fires;

/// <summary>A burning object, whose fire shrinks with each hit of water. The burnt object stays.</summary>
public sealed class FireHittable : Component, IWithID, IInstancedID, IInitable
{
    public const float MaxHealth = 100;

    /// <summary>
    /// With 100 health and 5 a hit, the twentieth hit puts the fire out. The nineteen before it
    /// each leave 0.9 of the flame size, about 0.14 of it at the end.
    /// </summary>
    private const float WaterDamage = 5, Shrinking = 0.9f;

    private static readonly Vector4 Charred = new(0.28f, 0.25f, 0.23f, 1);

    private Vector3 size;

    public int ID { get; internal set; } = RuntimeIDUtils.UndefinedID;

    public float CurrentHealth { get; private set; }

    public bool IsCompleted => CurrentHealth <= 0;

    /// <summary>
    /// Half the model's height above the object's origin, so it is the middle only for a model
    /// whose origin lies at its base.
    /// </summary>
    public Vector3 Middle => Transform.ToWorld(Vector3.UnitY * (size.Y / 2));

    public required ParticleSystem Flames { get; init; }

    public required ParticleSystem WhiteSmoke { get; init; }

    public static Template TemplateOf(string model) => new($"Fire of {model}", thing =>
    {
        var look = thing.World.Models.Get(model);
        thing.Add(new ModelRenderer { Model = look }).Values.Set(LookNames.Colour, Charred);
        thing.Add(new BoxCollider { Centre = look.Bounds.Centre, Size = look.Bounds.Size });
        thing.Add(new Hittable());
        thing.Add(new FireHittable { Flames = AddParticles(thing, "blaze"), WhiteSmoke = AddParticles(thing, "doused"), size = look.Bounds.Size });
    });

    public int GetInstanceID() => ID;

    public Vector3 GetInstancePosition() => Transform.Position;

    public void HitByWater()
    {
        if (IsCompleted) return;
        CurrentHealth -= WaterDamage;
        if (IsCompleted)
        {
            Flames.Stop();
            WhiteSmoke.Stop();
            return;
        }
        if (!WhiteSmoke.IsPlaying) WhiteSmoke.Play();
        foreach (var emitter in Flames.Emitters) emitter.Size *= Shrinking;
    }

    void IInitable.Init()
    {
        CurrentHealth = MaxHealth;
        // Setting the scale forgets how small they had become.
        Flames.Scale = 1;
        // The model's height goes into the box's third component, and its depth into the second.
        foreach (var emitter in Flames.Emitters) emitter.Shape = new(ShapeKind.Box, Size: new(size.X, size.Z, size.Y));
        foreach (var emitter in WhiteSmoke.Emitters) emitter.Shape = new(ShapeKind.Box, Size: new(size.X, size.Z, size.Y));
        Flames.Play();
    }

    void IInitable.DeInit()
    {
        Flames.Clear();
        WhiteSmoke.Clear();
    }

    private static ParticleSystem AddParticles(SceneObject thing, string look)
        => thing.AddChild(look).Add(new ParticleSystem { Plan = thing.World.Effects.Get(look) });
}
