/*
 * Turns the effects file into effect objects. Load walks the entries, Make reads the settings and
 * picks the effect class by kind, and MakeController returns a function that later puts the
 * renderer and its controller on a scene object. The values are read once, up front, and the
 * function only captures them. Faults gather in one list and are logged at the end, so a bad entry
 * does not keep the others from loading.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Global.Effects.Controllers;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects;

/// <summary>Creates the effects that content/effects/effects.json lists: how each is placed, and its controller.</summary>
public static class EffectList
{
    public const string Name = "effects";

    private const string Path = $"effects/{Name}.json";

    public static IReadOnlyList<BaseVFX> Load(World world)
    {
        var faults = new Faults("content/" + Path);
        var data = DataValue.Read(world.Content.PathOf(Path), faults);
        var effects = new List<BaseVFX>();
        // Make gives null for an entry with an unknown kind or controller; it is left out of the
        // result.
        foreach (var entry in data.Get("effects").Items)
            if (Make(entry, world) is { } effect) effects.Add(effect);
        // Must follow the loop, since an entry's values are read only while Make works on it.
        data.FaultUnread();
        foreach (string fault in faults.All) world.Log.Error(fault);
        return effects;
    }

    private static BaseVFX? Make(DataValue entry, World world)
    {
        string name = entry.Get("name").Text(), kind = entry.Get("kind").Text();
        // An unknown controller ends the entry here, before its settings are read or its kind is
        // looked at.
        if (MakeController(entry, world) is not { } controller) return null;
        // Keys that the entry lacks take these defaults: a pool of one, all flags off and a
        // lifetime of -1. The cast cuts fractions, so a pool of 2.7 becomes 2.
        var settings = new VFXSettings(name, new($"Effect {name}", controller))
        {
            InitPoolCount = (int)entry.Number("pool", 1),
            Singleton = entry.Flag("singleton", false),
            Oneshot = entry.Flag("oneshot", false),
            Instantiate = entry.Flag("instantiate", false),
            LifeTime = entry.Number("lifeTime", -1),
            UpdateAndIgnoreLifeTime = entry.Flag("updates", false),
        };
        // The kind fixes which parameters the effect accepts, while the controller is chosen apart
        // from it. An entry must therefore pair them: the controller "box" expects the
        // SizedBoxEffectParameters that the kind "box" demands.
        switch (kind)
        {
            case "point": return new SimplePointEffect(settings);
            case "directed": return new SimpleDirectedEffect(settings);
            case "parented": return new SimpleParentedEffect(settings);
            case "box": return new SizedBoxEffect(settings);
            case "explosion": return new SizedExplosionEffect(settings);
            case "zone": return new VoidZoneEffect(settings);
            case "tracer": return new ShotTracerVFX(settings);
            case "lightning": return new LightningEffect(settings);
            case "interface": return new BaseUIVFX(settings);
            default:
                entry.Fault($"There is no kind \"{kind}\" of effect.");
                return null;
        }
    }

    private static Action<SceneObject>? MakeController(DataValue entry, World world)
    {
        string controller = entry.Text("controller", "simple");
        // An entry with a line is drawn by a line renderer and needs no look, so the particle keys
        // below are not read for it.
        if (entry.Find("line") is { } line) return MakeLine(line, controller);
        var plan = world.Effects.Get(entry.Get("look").Text());
        var ground = MissionLayers.Ground(world.Layers);
        // Only "count" uses the count and only "explosion" the radius.
        int count = (int)entry.Number("count", 1);
        // The scale goes to each particle system, but an explosion's controller overwrites it when
        // it fits the radius.
        float radius = entry.Number("radius", 1), scale = entry.Number("scale", 1);
        Func<ParticleSystem, BaseVFXRendererController>? make = controller switch
        {
            "simple" => system => new SimplePSController { ParticleSystem = system },
            "count" => system => new CountPSController { ParticleSystem = system, EmitCount = count },
            "windy" => system => new SimulateGlobalSpacePSController { ParticleSystem = system },
            "tyre" => system => new TireParentedEffectController { ParticleSystem = system },
            "spray" => system => new WaterAerosolParentedEffectController { ParticleSystem = system },
            "wake" => system => new WaterTrailParentedEffectController { ParticleSystem = system },
            "box" => system => new SizedBoxEffectRendererController { BoxParticleSystem = system },
            "explosion" => system => new SizedExplosionRendererController { ParticleSystem = system, RadiusForDefaultParams = radius },
            "zone" => system => new VoidZoneRendererController { ParticleSystem = system },
            "tracer" => system => new ShotTracerRendererController { ParticleSystem = system },
            _ => null,
        };
        // The inner Add returns the new particle system, so the controller drives the very one
        // that sits on the same object.
        if (make != null) return thing => thing.Add(make(thing.Add(new ParticleSystem { Plan = plan, Ground = ground, Scale = scale })));
        entry.Fault($"There is no controller \"{controller}\".");
        return null;
    }

    /// <summary>
    /// Reads the line's values at once and returns a function that builds the renderer and then the
    /// controller that holds it.
    /// </summary>
    private static Action<SceneObject> MakeLine(DataValue line, string controller)
    {
        var colour = line.Get("colour").Items;
        // Only a list of exactly three numbers counts as a colour, with an alpha of 1; any other
        // length gives white.
        var hue = colour is [var red, var green, var blue] ? new Vector4(red.Number(), green.Number(), blue.Number(), 1) : Vector4.One;
        float width = line.Get("width").Number(), glow = line.Number("glow", 1);
        bool followsMuzzle = line.Flag("followsMuzzle", false);
        return thing =>
        {
            var drawn = thing.Add(new LineRenderer { Width = width, Glow = glow, Colour = hue });
            // Any name but "lightning", the default "simple" included, gives a tracer line. Only
            // the tracer uses followsMuzzle.
            if (controller == "lightning") thing.Add(new LightningRendererController { LineRenderer = drawn });
            else thing.Add(new ShotTracerLineRendererController { LineRenderer = drawn, StartPositionByMuzzle = followsMuzzle });
        };
    }
}
