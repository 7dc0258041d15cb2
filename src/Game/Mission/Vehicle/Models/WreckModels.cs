using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Shadows;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Builds the wreck of a vehicle of any kind.</summary>
public static class WreckModels
{
    /// <summary>How the names of those parts of a wreck's file begin that fly off.</summary>
    private const string Loose = "Loose";

    public static void Build(SceneObject model, VehicleInfo info)
    {
        var shape = model.World.Models.Get(info.DestroyedModel);
        var renderer = model.Add(new ModelRenderer { Model = shape, GivesWay = true, IsHull = true });
        var parts = model.Add(new ModelParts());
        // Without what flies off, such as the long blades of a rotor.
        var bounds = shape.Parts.First(part => part.Name == "Body").Levels[0].Bounds;
        // Mirrors and bent panels stick out; the body itself is slimmer.
        var size = bounds.Size * new Vector3(0.85f, 1, 0.95f);
        var hull = model.Add(new BoxCollider { Centre = bounds.Centre, Size = size, Substance = Substance.Metal });
        model.Add(new VehicleModelHelper
        {
            Renderer = renderer,
            AllColliders = [hull],
            DamageParticlePoint = parts.Get("Engine").Transform,
            PartsForScattering = [.. shape.Parts.Where(part => part.Name.StartsWith(Loose, StringComparison.Ordinal))
                .Select(part => new ScatteringPart(parts.Get(part.Name), part.Levels[0].Bounds))],
            ShadowSettings = new(Vector3.Zero, new(bounds.Size.X * 1.3f, bounds.Size.Z * 1.2f, 1), 0.5f, ShadowPrototype.Car0),
        });
    }
}
