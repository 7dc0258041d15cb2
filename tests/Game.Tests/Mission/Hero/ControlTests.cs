using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Who moves the hero, and what his hands can do meanwhile.</summary>
public class ControlTests
{
    [Fact]
    public void There_is_always_one_control_mode()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        Assert.Throws<InvalidOperationException>(SceneContext.Instance.GetBean<IRagdollPlayerActor>().Play);
        yard.Hold("W", 1);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(yard.Speed > 4);
    }

    /// <summary>A low wall stands in between.</summary>
    [Fact]
    public void Somebody_else_can_lead_him_to_a_place()
    {
        using var yard = new Yard();
        yard.Put(0.5f, 0.05f, 12);
        var goal = yard.World.Scenes.Active.AddObject("Goal").Transform;
        goal.Position = new(0.5f, 0, 20);
        Assert.IsAssignableFrom<IAvailableGoToPointActor>(yard.Actors.GetCurrentActor()).GoToPoint(goal);
        yard.Press("S");
        yard.Run(1);
        Assert.Equal("GoToPointPlayerActor", yard.Actor);
        yard.Press("S", false);
        float nearest = float.MaxValue;
        yard.Run(14, () => nearest = MathF.Min(nearest, Vector3.Distance(goal.Position, yard.Place)));
        Assert.True(nearest < 0.5f);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
    }

    [Fact]
    public void A_gun_goes_up_fires_and_is_loaded_again()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        yard.Press("Q");
        yard.Run(0.2);
        yard.Press("Q", false);
        var ammo = SceneContext.Instance.GetBean<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        int full = ammo.GetLoadedAmmo();
        var muzzle = yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!;
        yard.Look(0, 25, 0.5);
        yard.Hold("MouseRight", 1);
        yard.Hold("MouseRight+MouseLeft", 0.1);
        Assert.InRange(ammo.GetLoadedAmmo(), 1, full - 1);
        yard.Hold("MouseRight", 0.6);
        // It points where he looks.
        Assert.True(Vector3.Dot(muzzle.Forward, yard.Eye.Transform.Forward) > 0.98f);
        yard.Hold("R", 0.1);
        yard.Run(4);
        Assert.Equal(full, ammo.GetLoadedAmmo());
    }
}
