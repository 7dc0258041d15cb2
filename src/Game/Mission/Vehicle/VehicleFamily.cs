/*
 * Matches a vehicle record to a preset in the family's handling file, then hands that preset to
 * the subclass to build the model.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>The base of the families: vehicles whose handling is in one file.</summary>
public abstract class VehicleFamily<T> : Component, IVehicleFamily where T : VehiclePreset, new()
{
    private static readonly Template Plain = VehiclePresenter.TemplateOf<VehiclePresenter>();

    public virtual Template Parked => Plain;
    public virtual Template Driven => Plain;

    /// <summary>Name of the file, which a <see cref="VehicleKind"/> refers to.</summary>
    protected abstract string File { get; }

    /// <summary>
    /// Loaded at the first lookup, then kept.
    /// </summary>
    private VehiclePresets<T> Presets => field ??= VehiclePresets<T>.Load(World, File);

    /// <summary>
    /// The cheap tests come first, so a record of another file doesn't load these presets.
    /// </summary>
    public bool Serves(VehicleInfo info) => info.Model != "" && info.HandlingFile == File && Presets.Find(info.Handling) != null;

    /// <summary>
    /// Health and place stay unset here; VehicleDepot.Create fills them in.
    /// </summary>
    public VehicleStatus NewStatus(int id, VehicleInfo info)
        => info is CarInfo ? new CarStatus { VehicleID = id, Info = info } : new VehicleStatus { VehicleID = id, Info = info };

    /// <summary>
    /// Needs a record that Serves accepts, or the preset may be null.
    /// </summary>
    public void BuildModel(SceneObject model, VehicleInfo info) => Build(model, info, Presets.Find(info.Handling)!);

    protected abstract void Build(SceneObject model, VehicleInfo info, T preset);
}
