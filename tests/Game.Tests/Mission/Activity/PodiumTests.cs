/*
 * Stands the hero on a turntable beside its car to measure how far it carries him, then damages
 * the car in two steps to find the point at which it is replaced by a wreck.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class PodiumTests
{
    [Fact]
    public void A_turntable_carries_him_round_its_car_which_breaks_only_below_nothing()
    {
        using var yard = new Yard();
        yard.Put(0, 0, 0);
        yard.World.Commands.Run("spawn Podium 8");
        yard.Put(0, 0.3f, 5.5f);
        var (middle, before) = (new Vector3(0, 0, 8), yard.Place);
        yard.Run(9);
        float turned = Vectors.SignedAngle((before - middle).Flat(), (yard.Place - middle).Flat(), Vector3.UnitY);
        // Heights are flattened away, so only the turn about the vertical axis counts: 75 to 95
        // degrees in nine seconds, or roughly 8 to 11 a second.
        Assert.InRange(turned, 75, 95);

        var podium = Assert.Single(yard.World.Scenes.AllComponents<PodiumVehicleActivity>());
        var car = Assert.Single(yard.Find<VehicleDepot>().Shown.ToArray());
        Hit(DamageType.Collision, car.Status.CurrentHealth);
        yard.Run(0.1);
        Assert.Equal((0, true), (car.Status.CurrentHealth, podium.HasCar));
        // The first hit took all the health and left exactly 0, which the car survives. One more
        // point goes below zero and breaks it.
        Hit(DamageType.Bullet, 1);
        yard.Run(0.1);
        Assert.False(podium.HasCar);
        // The wreck is a different object under the same ID, and it is the only vehicle shown, so
        // the car has left the depot's list.
        Assert.True(Assert.Single(yard.Find<VehicleDepot>().Shown.ToArray()) is var wreck && wreck != car && wreck.ID == car.ID);

        void Hit(DamageType type, float damage)
        {
            using var _ = yard.World.Enter();
            yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(car.ID).Hit(new() { OwnerId = car.ID, OtherId = 0, Damage = damage, DamageType = type });
        }
    }
}
