namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>The voice of somebody in the streets. It belongs to his looks, so he keeps it when he is startled, flees or fights.</summary>
/// <param name="Chatter">The sound of his talk.</param>
/// <param name="ChatterPitch">Pitch of that sound, so that two with the same one still differ.</param>
/// <param name="CryPitch">Pitch of all other calls, which are recorded in one middling voice.</param>
public readonly record struct PersonVoice(string Chatter, float ChatterPitch, float CryPitch)
{
    private const string ChatterFolder = "NPC/Pedestrian/", Whistling = ChatterFolder + "Wistle";

    /// <summary>Largest difference in pitch between two people with one voice, as a share.</summary>
    private const float Spread = 0.07f;

    private static readonly (string Name, float CryPitch)[] Men =
        [("Man1", 1), ("Man2", 0.94f), ("Man3", 1.1f), ("Man4", 0.87f), ("Man5", 0.9f), ("Man6", 1.12f), ("Man7", 1.04f), ("Man8", 0.96f)];

    private static readonly (string Name, float CryPitch)[] Women = [("Woman1", 1), ("Woman2", 0.9f), ("Woman3", 1.09f)];

    public static PersonVoice Of(NPCInfo info, NPCVisualConfig? look)
    {
        var voices = IsWoman(info, look) ? Women : Men;
        // Colours are drawn by the same number, so it is taken apart where they don't look.
        uint own = (uint)(look?.SkinMaterial ?? 0) / 1009;
        var (name, cryPitch) = voices[own % voices.Length];
        float difference = 1 + Spread * (own / 16 % 9 / 4f - 1);
        return new(ChatterFolder + name, difference, cryPitch * difference);
    }

    public static bool IsWoman(NPCInfo info, NPCVisualConfig? look)
        => look is { IsWoman: true } || info.VocalizeHit.EndsWith("/Woman", StringComparison.Ordinal);

    /// <summary>Finds a person's own recording for a line of an animation set. Everybody whistles alike.</summary>
    public string Speak(string talk) => talk.StartsWith(ChatterFolder, StringComparison.Ordinal) && talk != Whistling ? Chatter : talk;
}
