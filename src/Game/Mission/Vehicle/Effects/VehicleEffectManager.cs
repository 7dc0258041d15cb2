/*
 * Shares a fixed set of tyre effect controllers among cars: the first, which alone leaves marks,
 * serves the player's car, the other three serve NPC cars. PostResolved builds them and must run
 * before a car is added. A controller's Target is the only record of who holds it, set on adding
 * and cleared on removal.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Effects;

public enum EffectPriority { Player = 0, NPC = 1 }

/// <summary>Assigns tyre smoke and skid marks to the hero's car, and smoke to a few others.</summary>
public interface IVehicleEffectManager : IBean
{
    void AddEffectCreator(CarPresenter carPresenter, EffectPriority effectPriority);

    void RemoveEffectCreator(CarPresenter carPresenter);
}

[Singleton]
public sealed class VehicleEffectManager : Component, IVehicleEffectManager, IPostResolved
{
    private const int NpcCars = 3;

    [Inject] private IVFXManager vfxManager = null!;

    /// <summary>The effects of all vehicles; the hero's come first.</summary>
    private TireEffectsController[] controllers = [];

    public void PostResolved() => controllers = [.. Enumerable.Range(0, 1 + NpcCars).Select(i => Object.AddChild("Tyres")
        .Add(new TireEffectsController(vfxManager, i == 0 ? VisualEffectType.VehicleTireSmoke : VisualEffectType.VehicleTireSmokeNpc,
            leavesMarks: i == 0)))];

    public void AddEffectCreator(CarPresenter carPresenter, EffectPriority effectPriority)
    {
        // Frees what the car already holds, so that adding it again, perhaps with another
        // priority, never gives it two controllers.
        RemoveEffectCreator(carPresenter);
        // A player's car takes the first even from another car; a fourth NPC car finds none free
        // and goes without.
        var controller = effectPriority == EffectPriority.Player ? controllers[0] : controllers.Skip(1).FirstOrDefault(free => free.Target == null);
        controller?.Track(carPresenter);
    }

    public void RemoveEffectCreator(CarPresenter carPresenter)
    {
        foreach (var controller in controllers)
            if (controller.Target == carPresenter) controller.Track(null);
    }
}
