/*
 * Turns one machine file into an AnimationMachine, either from scratch or, if the file has "like",
 * as a variant of a machine that the system provides. Names in the file become indices into lists
 * that are filled on the way, so the order is fixed: the clip set, then parameters, then slots,
 * then layers, and within a layer the states before the groups and transitions that point to them.
 * Faulty entries are reported and mostly replaced by something usable, so reading goes on and one
 * pass can report several faults. The lists belong to the reader and are not cleared, so one
 * reader serves one call of Read.
 */
using System.Numerics;
using Halyard.Engine.Content;

namespace Halyard.Engine.Animation;

/// <summary>Parses and validates one state machine. Faults are collected, and the rest of the machine still works.</summary>
internal sealed class MachineReader(string name, Faults faults, AnimationSystem system)
{
    /// <summary>
    /// The position in this list is the index that conditions, "by" and "pace" store, so entries
    /// must keep their order. It stays empty for a variant, which takes its model's parameters.
    /// </summary>
    private readonly List<ParameterPlan> parameters = [];
    private readonly List<SlotPlan> slots = [];
    /// <summary>
    /// Set first by ReadWhole or ReadVariant, because FindClip searches it.
    /// </summary>
    private ClipSet clips = null!;

    public AnimationMachine Read()
    {
        var file = DataValue.Read(faults.File, faults);
        var machine = file.Find("like") is { } like ? ReadVariant(file, like) : ReadWhole(file);
        file.FaultUnread();
        return machine;
    }

    /// <summary>Reads a variant: the states and transitions of another machine, with other clips in its slots.</summary>
    private AnimationMachine ReadVariant(DataValue file, DataValue like)
    {
        // The model's slots are copied into this reader's list, so replacing an entry below leaves
        // the model as it is.
        var model = system.GetMachine(like.Text());
        clips = model.Clips;
        slots.AddRange(model.Slots);
        foreach (var (slot, value) in file.Get("slots").Fields)
        {
            int index = slots.FindIndex(known => known.Name == slot);
            if (index < 0) value.Fault($"\"{model.Name}\" has no slot \"{slot}\".");
            else slots[index] = new(slot, FindClip(value));
        }
        // The layers are the model's own. They refer to slots and parameters by index, which holds
        // because slots are replaced in place, never added, removed or moved.
        return new(name, faults.File, clips, model.Parameters, [.. slots], model.Layers);
    }

    private AnimationMachine ReadWhole(DataValue file)
    {
        clips = system.GetClips(file.Get("clips").Text());
        foreach (var (parameter, value) in file.Get("parameters").Fields) parameters.Add(ReadParameter(parameter, value));
        if (file.Find("slots") is { } slotList)
            foreach (var (slot, value) in slotList.Fields) slots.Add(new(slot, FindClip(value)));
        var layers = file.Get("layers");
        // Only an empty object is faulted here, not a value of another kind.
        if (layers.IsObject && layers.Fields.Count == 0) layers.Fault("A machine needs a layer.");
        return new(name, faults.File, clips, [.. parameters], [.. slots], [.. layers.Fields.Select(layer => ReadLayer(layer.Name, layer.Value))]);
    }

    private static ParameterPlan ReadParameter(string parameter, DataValue value)
    {
        // Every parameter ends up as a float: true starts at 1, false and triggers at 0. Only
        // "trigger" sets the last argument, and a value that fits nothing is faulted but still
        // becomes a trigger.
        if (value.IsFlag) return new(parameter, value.Flag() ? 1 : 0, false);
        if (value.IsNumber) return new(parameter, value.Number(), false);
        if (!value.IsText || value.Text() != "trigger") value.Fault("A parameter starts as a number, true or false, or is a \"trigger\".");
        return new(parameter, 0, true);
    }

    /// <summary>
    /// An unknown name still yields a clip, a missing one under that name, so callers need no null
    /// check.
    /// </summary>
    private Clip FindClip(DataValue value)
    {
        string clip = value.Text();
        if (clips.Find(clip) is { } found) return found;
        if (value.IsText) value.Fault($"{clips.Name} has no clip \"{clip}\".");
        return Clip.Missing(clip);
    }

    private LayerPlan ReadLayer(string layer, DataValue value)
    {
        var stateList = value.Get("states").Fields;
        StatePlan[] states = [.. stateList.Select(state => ReadState(state.Name, state.Value))];
        // FindState falls back to index 0, so a layer must have at least one state. An empty
        // object gives one without clips.
        if (states.Length == 0) states = [ReadState("None", DataValue.Parse("{}"u8, faults))];
        var ways = new List<WayPlan>[states.Length];
        for (int i = 0; i < ways.Length; i++) ways[i] = [];
        var groups = new Dictionary<string, int[]>();
        if (value.Find("groups") is { } groupList)
            foreach (var (group, members) in groupList.Fields) groups[group] = [.. members.Items.Select(member => FindState(member, states))];
        if (value.Find("ways") is { } wayList)
            foreach (var way in wayList.Items) ReadWay(way, states, groups, ways);
        // The ways come last because they need the indices of all states. They keep the order of
        // the file, which decides priority: LayerPlayer takes the first open one.
        for (int i = 0; i < states.Length; i++) states[i].Ways = [.. ways[i]];
        return new()
        {
            Name = layer,
            Bones = value.Find("bones")?.Items.Select(bone => bone.Text()).ToArray() ?? [],
            IsSteady = value.Flag("steady", false),
            KeepsStep = value.Flag("keepsStep", false),
            Weight = value.Number("weight", 1),
            TellsPose = value.Flag("tellsPose", false),
            States = states,
            Start = FindState(value.Get("start"), states),
            Line = value.Line,
        };
    }

    private StatePlan ReadState(string state, DataValue value)
    {
        string tag = value.Text("tag", "");
        // Read before the clips, since the number of parameters here is the number of coordinates
        // each clip needs.
        int[] by = value.Find("by")?.Items.Select(FindParameter).ToArray() ?? [];
        var (places, points) = ReadClips(value, by.Length);
        var pace = value.Find("pace");
        return new()
        {
            Name = state,
            Hash = AnimationName.Hash(state),
            Tag = tag,
            TagHash = AnimationName.Hash(tag),
            Clips = places,
            Space = new(points),
            By = by,
            Pace = pace is { IsNumber: true } ? pace.Number() : 1,
            PaceBy = pace is { IsNumber: false } ? FindParameter(pace) : -1,
            Seconds = value.Number("seconds", 1),
        };
    }

    /// <summary>
    /// The two arrays run in parallel: the point at an index places the clip at that index. A
    /// single "clip" wins over "clips" and sits at the origin; with neither, the state is empty.
    /// </summary>
    private (ClipPlace[], Vector2[]) ReadClips(DataValue state, int dimensions)
    {
        if (state.Find("clip") is { } single)
        {
            if (dimensions > 0) state.Fault("\"by\" chooses among several \"clips\", but there is one \"clip\".");
            return ([ReadClip(single, state, 1)], [default]);
        }
        if (state.Find("clips") is not { } list) return ([], []);
        if (dimensions is < 1 or > 2) state.Fault("Several clips need one or two parameters in \"by\" that choose among them.");
        var places = new List<ClipPlace>();
        var points = new List<Vector2>();
        foreach (var item in list.Items)
        {
            var at = item.Get("at");
            // With two parameters, [1, 2] becomes (1, 2); with one, 3 becomes (3, 0). Anything
            // else lands on the origin.
            var point = dimensions == 2 && at.Items.Count == 2 ? new Vector2(at.Items[0].Number(), at.Items[1].Number())
                : dimensions == 1 ? new(at.Number(), 0) : default;
            if (dimensions == 2 && at.IsList && at.Items.Count != 2) at.Fault("Here should be two numbers, as in \"by\".");
            var place = ReadClip(item.Get("clip"), item, item.Number("pace", 1));
            // The first clip at a point stays and the later one is dropped, though its own faults
            // have been reported by then.
            if (points.Contains(point)) item.Fault("Two clips are at the same place.");
            else
            {
                places.Add(place);
                points.Add(point);
            }
        }
        return ([.. places], [.. points]);
    }

    /// <summary>
    /// A slot hides a clip of the same name. The result holds either a slot index and no clip, or a
    /// clip and -1.
    /// </summary>
    private ClipPlace ReadClip(DataValue clip, DataValue around, float pace)
    {
        if (pace <= 0) around.Fault("A clip can't be played backwards or stand still.");
        bool isMirrored = around.Flag("mirror", false);
        int slot = slots.FindIndex(known => known.Name == clip.Text());
        return slot >= 0 ? new(null, slot, isMirrored, pace) : new(FindClip(clip), -1, isMirrored, pace);
    }

    /// <summary>Reads a transition. "from" is a state, a group, a list of them, or "*" for all states.</summary>
    private void ReadWay(DataValue way, StatePlan[] states, Dictionary<string, int[]> groups, List<WayPlan>[] ways)
    {
        int to = FindState(way.Get("to"), states);
        // Conditions that can't be read come back as null and are dropped here, so the way keeps
        // the others.
        var plan = new WayPlan(to, way.Number("over", 0.15f), [.. way.Get("when").Items.Select(ReadCondition).OfType<Condition>()]);
        if (plan.When.Length == 0) way.Fault("A way needs a condition, or its state would never be seen.");
        bool again = way.Flag("again", false);
        var from = way.Get("from");
        foreach (var name in from.IsList ? from.Items : [from])
        {
            // "*" is tried first, then groups, then states, so a group hides a state of the same
            // name.
            int[] starts = name.IsText && name.Text() == "*" ? [.. Enumerable.Range(0, states.Length)]
                : groups.TryGetValue(name.Text(), out int[]? group) ? group : [FindState(name, states)];
            // A state begins anew from itself only where the file says so.
            foreach (int start in starts)
                if (start != to || again) ways[start].Add(plan);
        }
    }

    private Condition? ReadCondition(DataValue value)
    {
        // The lookup gives -1 for a name that is no parameter; the unknown name, if there is one,
        // selects the more precise message.
        var condition = Condition.Read(value.Text(), known => parameters.FindIndex(parameter => parameter.Name == known), out string? unknown);
        if (condition == null && value.IsText)
        {
            value.Fault(unknown != null ? $"There is no parameter \"{unknown}\"."
                : $"\"{value.Text()}\" is no condition: write a name, or a name, < or >, and a number.");
        }
        return condition;
    }

    /// <summary>
    /// An unknown name is faulted and stands for the first parameter.
    /// </summary>
    private int FindParameter(DataValue value)
    {
        int index = parameters.FindIndex(known => known.Name == value.Text());
        if (index < 0 && value.IsText) value.Fault($"There is no parameter \"{value.Text()}\".");
        return Math.Max(index, 0);
    }

    /// <summary>
    /// An unknown name is faulted and stands for the first state, which ReadLayer makes sure
    /// exists.
    /// </summary>
    private static int FindState(DataValue value, StatePlan[] states)
    {
        int index = Array.FindIndex(states, known => known.Name == value.Text());
        if (index < 0 && value.IsText) value.Fault($"There is no state \"{value.Text()}\" in this layer.");
        return Math.Max(index, 0);
    }
}
