using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>References to the parts of a vehicle's model, filled by its builder.</summary>
public class VehicleModelHelper : Component
{
    public required ModelRenderer Renderer { get; init; }

    /// <summary>Its seats; the driver's comes first.</summary>
    public VehicleSit[] Seats { get; init; } = [];

    public Collider[] AllColliders { get; init; } = [];

    /// <summary>Its colliders that stand for a rider.</summary>
    public Collider[] DropRagdollColliders { get; init; } = [];

    /// <summary>The place of the engine, which smokes, burns and drowns.</summary>
    public required Transform DamageParticlePoint { get; init; }

    public BeaconLights? BeaconLights { get; init; }

    /// <summary>Its lights. A wreck has none.</summary>
    public CarLights? Lights { get; init; }

    public ScatteringPart[] PartsForScattering { get; init; } = [];
    public FakeShadowSettings ShadowSettings { get; init; }

    public TurretParts Turrets { get; init; } = TurretParts.None;

    /// <summary>Its physics controller. A wreck has none.</summary>
    public VehicleParent? VehicleParent { get; init; }

    /// <summary>Paints the model, which forgets how it looked in its last use. Where a paint is not given, it keeps its own.</summary>
    /// <param name="home">See <see cref="VehicleStatus.Home"/>.</param>
    public void ApplyColorToModel(VehiclePalette palette, Vector3 home)
    {
        Renderer.Paint(palette);
        Renderer.Values.Set(LookNames.Home, new Vector4(home, 0));
    }

    public void SetFreezeAmount(float value) => Renderer.Values.Set(LookNames.Freeze, value);

    public void SetHeatAmount(float value) => Renderer.Values.Set(LookNames.Heat, value);
}
