using Halyard.City.Streets;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>A street at a junction with traffic lights.</summary>
/// <param name="CarCollider">Lies across the street while cars must wait, and is seen by drivers only.</param>
public sealed record SignalledStreet(Signal Signal, Collider CarCollider, StreetSignalLights CarLights, StreetSignalLights PedestrianLights);

/// <summary>A signal group: the streets of a junction that get green together. People cross them while the cars wait.</summary>
public sealed class StreetSignalLine(SignalledStreet[] streets)
{
    public IReadOnlyList<SignalledStreet> Streets => streets;

    /// <param name="freeForCar">People cross in the other case.</param>
    /// <param name="until">Game time.</param>
    public void SetState(bool freeForCar, double until)
        => Set(freeForCar ? SignalStatus.Green : SignalStatus.Red, freeForCar ? SignalStatus.Red : SignalStatus.Green, until);

    public void SetBroken() => Set(SignalStatus.Off, SignalStatus.Off, double.PositiveInfinity);

    private void Set(SignalStatus cars, SignalStatus people, double until)
    {
        foreach (var street in streets)
        {
            street.CarCollider.IsEnabled = cars == SignalStatus.Red;
            street.CarLights.SetStatus(cars, until);
            street.PedestrianLights.SetStatus(people, until);
        }
    }
}
