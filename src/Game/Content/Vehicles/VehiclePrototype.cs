/*
 * Selects the traits that VehicleKind.Of returns; a value without a case there gets those of
 * Submarine.
 */
namespace Halyard.Game.Content;

public enum VehiclePrototype
{
    Car = 0, Moto = 1, Tank = 2, Heli = 3, Aircraft = 4, Bicycle = 5, Mech = 6, Ship = 7, Transformer = 20, Ball = 25, Submarine = 26,
}
