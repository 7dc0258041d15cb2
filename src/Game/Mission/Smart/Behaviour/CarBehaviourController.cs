using Halyard.Game.Content;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Mission.Smart.Behaviour;

/// <summary>Runs the behaviour graph of one driver.</summary>
public sealed class CarBehaviourController(SmartCar car) : BehaviourRunner<CarBehaviourController>
{
    public SmartCar Car => car;

    public CarBehaviourType CurrentBehaviourType { get; private set; } = CarBehaviourType.None;

    /// <summary>When its driver began to behave like this.</summary>
    public double BegunAt { get; private set; }

    /// <summary>Gives the car another graph. One that runs already goes on where it is.</summary>
    public void SetBehaviourGraph(CarBehaviourType type, BehaviourGraph<CarBehaviourController> graph)
    {
        if (IsInit() && type == CurrentBehaviourType) return;
        (CurrentBehaviourType, BegunAt) = (type, car.Body.Clock.Now);
        SetBehaviourGraph(graph);
    }
}
