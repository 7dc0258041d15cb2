using Halyard.Engine.Maths;

namespace Halyard.Engine.Sound;

/// <summary>The audio mixer: the player's volume of each bus, and snapshots that the game fades between.</summary>
public sealed class Mixer
{
    /// <summary>Decibels a second by which what has receded behind a blast comes back.</summary>
    private const float ReturnSpeed = 13;

    /// <summary>Decibels a second by which room is made and given back: too fast to miss a shot, too soft to be heard itself.</summary>
    private const float RoomSpeed = 120, RoomReturnSpeed = 6;

    /// <summary>Seconds for which room is kept, or music and sirens would pump between the shots and wounds of one fight.</summary>
    private const double RoomSeconds = 0.9;

    private readonly IReadOnlyList<Bus> buses;
    private readonly IReadOnlyDictionary<string, Dictionary<Bus, float>> snapshots;
    private double passed = 1;
    private double length = 1;
    private float receding, room, wantedRoom;
    private double holding;

    /// <param name="gain">Decibels for the whole, so that the usual volumes give a game that is loud enough.</param>
    /// <param name="buses">Parents before their children.</param>
    /// <param name="snapshots">For each name the decibels of the buses that it changes.</param>
    public Mixer(float gain, IReadOnlyList<Bus> buses, IReadOnlyDictionary<string, Dictionary<Bus, float>> snapshots)
    {
        Gain = gain;
        this.buses = buses;
        this.snapshots = snapshots;
        Advance(0);
    }

    public float Gain { get; }

    public IReadOnlyList<Bus> Buses => buses;

    /// <summary>Name of the active snapshot, or of the one being faded to.</summary>
    public string Snapshot { get; private set; } = "Main";

    public Bus Find(string name)
    {
        foreach (var bus in buses)
            if (bus.Name == name) return bus;
        throw new ArgumentException($"The mixer has no bus \"{name}\".");
    }

    /// <summary>Sets a player's volume by its setting, such as "musicVol".</summary>
    public void SetVolume(string parameter, float decibels)
    {
        foreach (var bus in buses)
        {
            if (bus.Parameter != parameter) continue;
            bus.Volume = decibels;
            return;
        }
        throw new ArgumentException($"The mixer has no volume \"{parameter}\".");
    }

    /// <summary>Fades to a snapshot in some seconds of unscaled time.</summary>
    public void ChangeTo(string snapshot, double seconds)
    {
        if (!snapshots.TryGetValue(snapshot, out var levels)) throw new ArgumentException($"The mixer has no snapshot \"{snapshot}\".");
        Snapshot = snapshot;
        foreach (var bus in buses) bus.BeginTransition(levels.GetValueOrDefault(bus));
        (passed, length) = (0, seconds);
        Advance(0);
    }

    /// <summary>Lets the buses that yield stand back at once, so that a crash is heard over the engine and a shot over a crowd.</summary>
    internal void Recede(float decibels) => receding = Math.Max(receding, decibels);

    /// <summary>
    /// Sets how much room the buses that yield make softly, so that the hero's own shots and wounds stand out of a battle. Who asks for less than they make already
    /// does not prolong it.
    /// </summary>
    internal void MakeRoom(float decibels)
    {
        if (holding > 0 && decibels < wantedRoom) return;
        wantedRoom = decibels;
        holding = decibels > 0 ? RoomSeconds : 0;
    }

    internal void Advance(double seconds)
    {
        receding = Math.Max(0, receding - (float)(seconds * ReturnSpeed));
        holding -= seconds;
        room = Numbers.Toward(room, wantedRoom, (float)seconds * (wantedRoom > room ? RoomSpeed : RoomReturnSpeed));
        passed = Math.Min(passed + seconds, length);
        float progress = length > 0 ? (float)(passed / length) : 1;
        for (int i = 0; i < buses.Count; i++) buses[i].Update(progress, receding, room);
    }
}
