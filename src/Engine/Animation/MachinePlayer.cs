namespace Halyard.Engine.Animation;

/// <summary>Plays a machine for one body: its parameters, slots and layers. The next body may use it after <see cref="Begin"/>.</summary>
internal sealed class MachinePlayer
{
    public MachinePlayer(AnimationMachine machine)
    {
        (Machine, Values) = (machine, new(machine));
        Layers = Array.ConvertAll(machine.Layers, layer => new LayerPlayer(layer, Values));
    }

    public AnimationMachine Machine { get; }
    public MachineValues Values { get; }
    public LayerPlayer[] Layers { get; }

    /// <summary>Resets everything, as for a new body.</summary>
    public void Begin()
    {
        Values.Begin();
        foreach (var layer in Layers) layer.Begin();
    }
}
