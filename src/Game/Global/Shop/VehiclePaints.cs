using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Shop;

/// <summary>The player's paint for vehicles that he orders.</summary>
public interface IVehiclePaints : IBean
{
    /// <summary>Name of the selected paint; empty leaves every vehicle its own.</summary>
    string Chosen { get; set; }

    /// <summary>The paint for a vehicle. One in a livery, such as a taxi, keeps it.</summary>
    VehiclePalette PaletteFor(VehicleInfo vehicle);
}

public sealed class VehiclePaints : Component, IVehiclePaints
{
    private const string ChosenKey = "ChosenVehiclePaint";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    public string Chosen { get => preferenceManager.LoadValue(ChosenKey, ""); set => preferenceManager.SaveValue(ChosenKey, value); }

    public VehiclePalette PaletteFor(VehicleInfo vehicle) => vehicle.VehicleColors switch
    {
        [] => default,
        [var livery] => databaseManager.GetInfo(livery).Palette,
        [var first, ..] => (databaseManager.FindInfo<VehicleColorsInfo>(Chosen) ?? databaseManager.GetInfo(first)).Palette,
    };
}
