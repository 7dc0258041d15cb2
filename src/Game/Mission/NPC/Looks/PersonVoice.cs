namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>The voice of somebody in the streets. It belongs to his looks, so he keeps it when he is startled, flees or fights.</summary>
/// <param name="Name">Who has lent it to him. There are recordings of his talk and of all his cries.</param>
/// <param name="Pitch">Playback rate, so that two with the same one still differ.</param>
public readonly record struct PersonVoice(string Name, float Pitch)
{
    /// <summary>What everybody cries who is afraid for his life.</summary>
    public const string Fear = "NPC/Vocalize/Coward/Man";

    private const string ChatterFolder = "NPC/Pedestrian/", Whistling = ChatterFolder + "Wistle";

    /// <summary>Largest difference in pitch between two people with one voice, as a share.</summary>
    private const float Spread = 0.07f;

    /// <summary>Voices for everybody who isn't old. Those of old people are named in their records.</summary>
    private static readonly string[] Men = ["Man1", "Man2", "Man3", "Man4", "Man6", "Man7", "Man8"], Women = ["Woman1", "Woman2", "Woman3", "Woman5"];

    private static readonly Dictionary<string, string> WomensCries = new()
    {
        ["NPC/Vocalize/Hit/Man"] = "NPC/Vocalize/Hit/Woman",
        ["NPC/Vocalize/Agressive/Man"] = "NPC/Vocalize/Agressive/Woman",
        [Fear] = "NPC/Vocalize/Coward/Woman",
        ["NPC/Vocalize/Effort/Man"] = "NPC/Vocalize/Effort/Woman",
        ["NPC/Vocalize/Joy/Man"] = "NPC/Vocalize/Joy/Woman",
        ["NPC/Vocalize/Cop"] = "NPC/Vocalize/CopWoman",
    };

    private static readonly HashSet<string> OwnCries = [.. WomensCries.Keys, .. WomensCries.Values];

    private bool IsWomans => Name.StartsWith("Woman", StringComparison.Ordinal);

    public static PersonVoice Of(NPCInfo info, NPCVisualConfig? look)
    {
        var voices = IsWoman(info, look) ? Women : Men;
        // Colours are drawn by the same number, so it is taken apart where they don't look.
        uint own = (uint)(look?.SkinMaterial ?? 0) / 1009;
        return new(info.Voice != "" ? info.Voice : voices[own % voices.Length], 1 + Spread * (own / 16 % 9 / 4f - 1));
    }

    public static bool IsWoman(NPCInfo info, NPCVisualConfig? look)
        => look is { IsWoman: true } || info.VocalizeHit.EndsWith("/Woman", StringComparison.Ordinal);

    /// <summary>Whether somebody who cries like this when he is hurt has a human throat.</summary>
    public static bool IsHuman(string cry) => OwnCries.Contains(cry);

    /// <summary>
    /// Finds a person's own recording of a talk or a cry. The first voice of each sex has the plain name, the others add their number. Everybody
    /// whistles alike, and so do all monsters of a kind.
    /// </summary>
    public string Speak(string line)
    {
        if (line.StartsWith(ChatterFolder, StringComparison.Ordinal)) return line == Whistling ? line : ChatterFolder + Name;
        if (IsWomans) line = WomensCries.GetValueOrDefault(line, line);
        return OwnCries.Contains(line) && Name[^1] != '1' ? line + Name[^1] : line;
    }
}
