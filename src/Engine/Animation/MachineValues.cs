namespace Halyard.Engine.Animation;

/// <summary>One body's values of its machine's parameters, and the clips in its slots.</summary>
internal sealed class MachineValues
{
    private readonly AnimationMachine machine;
    private readonly bool[] used;

    public MachineValues(AnimationMachine machine)
    {
        this.machine = machine;
        Numbers = new float[machine.Parameters.Length];
        used = new bool[machine.Parameters.Length];
        Slots = new Clip[machine.Slots.Length];
        Begin();
    }

    public float[] Numbers { get; }
    public Clip[] Slots { get; }

    /// <summary>Resets the clips too, as for a new body.</summary>
    public void Begin()
    {
        for (int i = 0; i < Slots.Length; i++) Slots[i] = machine.Slots[i].Clip;
        Array.Clear(used);
        Reset();
    }

    public void Reset()
    {
        for (int i = 0; i < Numbers.Length; i++) Numbers[i] = machine.Parameters[i].Start;
    }

    /// <summary>Marks a transition's triggers as used. They are reset once all layers have seen them.</summary>
    public void Use(Condition[] conditions)
    {
        foreach (var condition in conditions)
            if (condition.Watched == Watched.Parameter && machine.Parameters[condition.Parameter].IsTrigger) used[condition.Parameter] = true;
    }

    public void DropUsedTriggers()
    {
        for (int i = 0; i < used.Length; i++)
        {
            if (!used[i]) continue;
            used[i] = false;
            Numbers[i] = 0;
        }
    }
}
