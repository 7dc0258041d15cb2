
namespace Halyard.Engine.Animation;

internal sealed record ParameterPlan(string Name, float Start, bool IsTrigger);

/// <summary>A named clip slot of a state machine: another clip can be put there while the game runs.</summary>
internal sealed record SlotPlan(string Name, Clip Clip);

/// <summary>
/// A clip of a state: a fixed one, or whatever is in a slot. A playback rate other than 1 lets a gait cover speeds for which there is no clip.
/// </summary>
internal sealed record ClipPlace(Clip? Clip, int Slot, bool IsMirrored, float Pace);

/// <summary>A transition to another state, open when all conditions hold.</summary>
/// <param name="To">Index of the state.</param>
/// <param name="Over">Seconds in which the old pose dies away.</param>
/// <param name="When">Conditions.</param>
internal sealed record WayPlan(int To, float Over, Condition[] When);

internal sealed class StatePlan
{
    public required string Name { get; init; }
    public required int Hash { get; init; }
    public required string Tag { get; init; }
    public required int TagHash { get; init; }

    /// <summary>The clips of the state's blend. Empty where the layer shows nothing of its own.</summary>
    public required ClipPlace[] Clips { get; init; }

    public required BlendSpace Space { get; init; }

    /// <summary>Indices of the parameters that place the state in its blend space.</summary>
    public required int[] By { get; init; }

    public required float Pace { get; init; }

    /// <summary>Index of the parameter that multiplies the playback rate, or -1.</summary>
    public required int PaceBy { get; init; }

    /// <summary>Length of a state without clips.</summary>
    public required float Seconds { get; init; }

    public WayPlan[] Ways { get; set; } = [];
}

internal sealed class LayerPlan
{
    public required string Name { get; init; }

    /// <summary>Bones that the layer moves, with all below them. Empty for the whole body.</summary>
    public required string[] Bones { get; init; }

    /// <summary>Keeps the topmost bone's orientation relative to the body, however the hips below it sway.</summary>
    public required bool IsSteady { get; init; }

    /// <summary>Synchronises the layer with the stride of the first one, so that arms swing with the legs however long their own clips are.</summary>
    public required bool KeepsStep { get; init; }

    public required float Weight { get; init; }

    /// <summary>Whether components get the pose callback when the layer has a new pose.</summary>
    public required bool TellsPose { get; init; }

    public required StatePlan[] States
    {
        get;
        init => (field, MostClips) = (value, value.Max(state => state.Clips.Length));
    }

    /// <summary>The largest number of clips that any state blends.</summary>
    public int MostClips { get; private init; }

    public required int Start { get; init; }
    public required int Line { get; init; }
}

/// <summary>
/// An animation state machine with blend trees: parameters, layers of states with clips, and the transitions between them, read from a file in
/// content/animation. All bodies of one kind share it.
/// </summary>
public sealed class AnimationMachine
{
    private readonly Dictionary<int, int> parameterByHash = [];
    private readonly Dictionary<string, int> slotByName = [];

    internal AnimationMachine(string name, string file, ClipSet clips, ParameterPlan[] parameters, SlotPlan[] slots, LayerPlan[] layers)
    {
        Name = name;
        File = file;
        Clips = clips;
        Parameters = parameters;
        Slots = slots;
        Layers = layers;
        for (int i = 0; i < parameters.Length; i++) parameterByHash[AnimationName.Hash(parameters[i].Name)] = i;
        for (int i = 0; i < slots.Length; i++) slotByName[slots[i].Name] = i;
    }

    public string Name { get; }
    public ClipSet Clips { get; }

    internal string File { get; }
    internal ParameterPlan[] Parameters { get; }
    internal SlotPlan[] Slots { get; }
    internal LayerPlan[] Layers { get; }

    public bool HasParameter(string name) => FindParameter(AnimationName.Hash(name)) >= 0;

    public bool HasState(string name, int layer = 0) => FindState(AnimationName.Hash(name), layer) >= 0;

    /// <summary>Whether any state of a layer carries a tag.</summary>
    public bool HasTag(string tag, int layer = 0) => Array.Exists(Layers[layer].States, state => state.Tag == tag);

    public int FindLayer(string name) => Array.FindIndex(Layers, layer => layer.Name == name);

    internal int FindParameter(int hash) => parameterByHash.GetValueOrDefault(hash, -1);

    internal int FindSlot(string name) => slotByName.GetValueOrDefault(name, -1);

    /// <summary>Number of a state; -1 if the layer has none of that name. PERF: with each car that comes its crew sits down.</summary>
    internal int FindState(int hash, int layer)
    {
        var states = Layers[layer].States;
        for (int i = 0; i < states.Length; i++)
            if (states[i].Hash == hash) return i;
        return -1;
    }
}
