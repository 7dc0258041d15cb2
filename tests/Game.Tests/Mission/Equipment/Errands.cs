/*
 * Sits the player of a yard at a wheel, spawning a car by him only when he drives none, and hands
 * back the car that he has then.
 */
using Halyard.Game.Mission.Actor;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Equipment;

internal static class Errands
{
    /// <summary>Gets into a new car, unless he drives one already.</summary>
    public static IPlayerActorWithVehicle TakeCar(Yard yard)
    {
        if (!yard.Actors.IsPlayerCarDrive())
        {
            yard.Put(0, 0.05f, -20, 90);
            yard.World.Commands.Run("spawn Vehicle/Car/SedanA 4");
            yard.Run(0.5);
            yard.Hold("E", 0.1);
            // Getting in takes a while, so it looks again every quarter second, for ten seconds at
            // most.
            for (int i = 0; i < 40 && !yard.Actors.IsPlayerCarDrive(); i++) yard.Run(0.25);
        }

        Assert.True(yard.Actors.IsCurrentActorHasVehicle(out var car), $"He is still {yard.Actor}.");
        return car;
    }
}
