/*
 * Turns the authored data of one timeline into a Timeline of roles, camera paths and time-ordered
 * cues. Read sets the length and the cast first, because TimeOf checks moments against the one and
 * RoleOf looks up names in the other. The section readers then append to a shared cue list, which
 * Read sorts at the end. That list is never emptied, so each timeline needs a new reader. Reading
 * goes on after a fault, with a fallback value or without the faulty cue.
 */
using System.Numerics;
using Halyard.Engine.Content;

namespace Halyard.Engine.Timelines;

/// <summary>Reads one timeline, and reports each unknown name with its line.</summary>
internal sealed class TimelineReader(World world)
{
    private const float UsualView = 40, UsualBlend = 0.25f;

    private readonly List<Cue> cues = [];
    private IReadOnlyList<(string Name, DataValue Value)> cast = [];
    private float seconds;

    public Timeline Read(string name, DataValue data)
    {
        seconds = data.Get("seconds").Number();
        if (seconds <= 0) data.Fault("A timeline lasts longer than 0 seconds.");
        // Set before any role is read, so a role may name one that stands later in the list.
        cast = data.Find("roles")?.Fields ?? [];
        Role[] roles = [.. cast.Select((role, index) => ReadRole(role.Name, role.Value, index))];
        foreach (var sound in List(data, "sounds")) ReadSound(sound);
        foreach (var effect in List(data, "effects")) ReadEffect(effect);
        foreach (var mark in List(data, "marks")) cues.Add(new MarkCue(TimeOf(mark), mark.Get("name").Text()));
        // OrderBy is stable: cues of the same moment keep the order of reading, which is clips
        // role by role, then sounds, effects and marks.
        var timeline = new Timeline(name, seconds)
        {
            Loops = data.Flag("loops", false) && seconds > 0,
            Hour = data.Find("hour")?.Number(),
            Camera = ReadCamera(List(data, "camera")),
            Roles = roles,
            Cues = [.. cues.OrderBy(cue => cue.At)],
        };
        data.FaultUnread();
        return timeline;
    }

    private static IReadOnlyList<DataValue> List(DataValue data, string field) => data.Find(field)?.Items ?? [];

    /// <summary>
    /// Null data gives null, not an empty array, so a caller can tell a missing field from an empty
    /// list.
    /// </summary>
    private static Period[]? ReadPeriods(DataValue? data) => data?.Items.Select(period =>
    {
        if (period.Items is [var from, var to]) return new Period(from.Number(), to.Number());
        period.Fault("Here should be [from, to], in seconds.");
        return default;
    }).ToArray();

    private static Vector3 ReadTurn(DataValue turn) => turn.IsNumber ? new(0, turn.Number(), 0) : turn.Vector();

    private CameraTrack? ReadCamera(IReadOnlyList<DataValue> keys)
    {
        if (keys.Count == 0) return null;
        // A key without a place repeats the previous one. Only a first key can get as far as Get,
        // as it has none before it.
        var place = ReadPath(keys, true, (key, last) => key.Find("place")?.Vector() ?? last ?? key.Get("place").Vector());
        var look = ReadPath(keys, true, (key, last) => key.Find("look")?.Vector() ?? last ?? key.Get("look").Vector());
        // View and roll share one path as X and Y. After a key with view 30, a key with only roll
        // 5 becomes (30, 5, 0).
        return new(place, look, ReadPath(keys, true, (key, last) => new(key.Number("view", last?.X ?? UsualView), key.Number("roll", last?.Y ?? 0), 0)));
    }

    private Role ReadRole(string name, DataValue data, int index)
    {
        var clips = List(data, "clips");
        // Stays null without clips, so the loop below never passes a null machine.
        string? machine = clips.Count > 0 ? data.Text("machine", Acting.Machine) : null;
        foreach (var clip in clips) ReadClip(clip, machine!, index);
        var model = data.Find("model");
        if (model != null && !File.Exists(world.Content.PathOf($"models/{model.Text()}.glb")))
        {
            model.Fault($"The model \"{model.Text()}\" is missing.");
            model = null;
        }
        // Whoever moves along with another role has no keyframes of its own, but stands aside from it and may be turned otherwise.
        var with = data.Find("with");
        int movesWith = RoleOf(with);
        // Only the leader's own "move" list counts. A leader that itself follows another usually
        // has none, and is faulted below.
        var leader = movesWith >= 0 ? cast[movesWith].Value : data;
        var (moves, isSmooth) = (List(leader, "move"), leader.Flag("smooth", false));
        var aside = with == null ? Vector3.Zero : data.Get("place").Vector();
        if (with != null && moves.Count == 0) with.Fault($"\"{with.Text()}\" does not move.");
        // With an aside of (1, 0, 0), a leader's key at (4, 0, 2) gives (5, 0, 2). Repeated values
        // already contain the aside, so it is added once.
        var place = Track("place", aside, value => value.Vector() + aside);
        // A "turn" of the role itself becomes a single key at 0 and replaces the turns of the
        // moves. Without "onGround", only a role with a machine and a level path stands on the
        // ground.
        return new(name)
        {
            Model = model?.Text(),
            Machine = machine,
            Place = place,
            StandsOnGround = data.Flag("onGround", machine != null && place is { IsLevel: true }),
            MovesWith = movesWith,
            Turn = data.Find("turn") is { } turn ? new([new(0, ReadTurn(turn))], isSmooth: false) : Track("turn", Vector3.Zero, ReadTurn),
            Size = Track("size", Vector3.One, value => new(value.Number())),
            Shown = ReadPeriods(data.Find("shown")),
            Talks = ReadPeriods(data.Find("talks")) ?? [],
            Sleeps = ReadPeriods(data.Find("sleeps")) ?? [],
            LooksAt = RoleOf(data.Find("looksAt")),
        };

        // Null if no key has the field. Otherwise keys before its first value take atFirst, and
        // later gaps repeat the last value.
        KeyedPath? Track(string field, Vector3 atFirst, Func<DataValue, Vector3> read) => moves.Any(key => key.Find(field) != null)
            ? ReadPath(moves, isSmooth, (key, last) => key.Find(field) is { } value ? read(value) : last ?? atFirst) : null;
    }

    private KeyedPath ReadPath(IReadOnlyList<DataValue> data, bool isSmooth, Func<DataValue, Vector3?, Vector3> read)
    {
        var keys = new PathKey[data.Count];
        for (int i = 0; i < keys.Length; i++)
        {
            keys[i] = new(TimeOf(data[i]), read(data[i], i > 0 ? keys[i - 1].Value : null), data[i].Flag("cut", false));
            if (i > 0 && keys[i].At < keys[i - 1].At) data[i].Fault("Keys stand in the order of their times.");
        }
        return new(keys, isSmooth);
    }

    private void ReadClip(DataValue data, string machine, int role)
    {
        var clip = data.Get("clip");
        float at = TimeOf(data);
        // A clip at 0 starts unblended, one at 3 blends over 0.25, unless "over" says otherwise.
        var cue = new ClipCue(at, clip.Text(), data.Number("over", at > 0 ? UsualBlend : 0), data.Number("pace", 1), data.Number("from", 0)) { Role = role };
        if (world.Animation.GetMachine(machine).Clips.Find(cue.Clip) != null) cues.Add(cue);
        else clip.Fault($"There is no clip \"{cue.Clip}\".");
    }

    private void ReadSound(DataValue data)
    {
        var name = data.Get("sound");
        var (at, volume, role) = (TimeOf(data), data.Number("volume", 1), RoleOf(data.Find("role")));
        if (world.Sound.Library.Find(name.Text()) is { Clips.Count: > 0 } sound) cues.Add(new SoundCue(at, sound, volume) { Role = role });
        else name.Fault($"There is no recording of \"{name.Text()}\".");
    }

    private void ReadEffect(DataValue data)
    {
        var look = data.Get("look");
        bool isKnown = File.Exists(world.Content.PathOf($"effects/{look.Text()}.json"));
        if (!isKnown) look.Fault($"There is no effect \"{look.Text()}\".");
        // An unknown effect still gets a cue, with an empty effect, so its other fields are read
        // and checked too.
        cues.Add(new EffectCue(TimeOf(data), isKnown ? world.Effects.Get(look.Text()) : new([]))
        {
            Role = RoleOf(data.Find("role")),
            Bone = data.Find("bone")?.Text(),
            Seconds = data.Number("seconds", 0),
            Scale = data.Number("scale", 1),
            Place = data.Find("place")?.Vector() ?? default,
            Turn = data.Find("turn") is { } turn ? ReadTurn(turn) : default,
        });
    }

    private float TimeOf(DataValue data)
    {
        float at = data.Number("at", 0);
        // Both ends are allowed: of 10 seconds, 10 passes and 10.5 is faulted, yet returned
        // unchanged.
        if (at < 0 || at > seconds) data.Fault("This moment lies outside the timeline.");
        return at;
    }

    private int RoleOf(DataValue? name)
    {
        if (name == null) return -1;
        // Searches from the end, so the last of equal names wins and an unknown name ends at -1,
        // the same as no name.
        int index = cast.Count - 1;
        while (index >= 0 && cast[index].Name != name.Text()) index--;
        if (index < 0) name.Fault($"There is no role \"{name.Text()}\".");
        return index;
    }
}
