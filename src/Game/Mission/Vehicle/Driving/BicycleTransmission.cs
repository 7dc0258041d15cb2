namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>Selects among the ratios -2, -1, 0, 1 and 2 by the direction of pedalling.</summary>
public sealed class BicycleTransmission(CarVehicleParent vp) : GearboxTransmission(vp)
{
    /// <summary>Speed below which a coasting bicycle runs free, in metres a second.</summary>
    private const float FreeWheelSpeed = 2;

    public int GetGearIndexByRatio(float ratio)
    {
        for (int i = 0; i < Gears.Length; i++)
            if (Gears[i].Ratio == ratio) return i;
        return FirstGear;
    }

    protected override void ChooseGear(float wheelRPM)
    {
        float pedalling = Vehicle.RawAxisY;
        float coasting = Vehicle.LocalVelocity.Length() <= FreeWheelSpeed ? 0 : MathF.Sign(Gears[CurrentGear].Ratio);
        CurrentGear = GetGearIndexByRatio(pedalling.IsZero() ? coasting : 2 * pedalling.Sign());
    }
}
