using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>
/// Lets people cry out when they panic, a few at a time and no two in one voice. It breaks out close by; afterwards a cry now and then comes from those who
/// have got away.
/// </summary>
internal sealed class PanicCries : IFixedUpdatableLogic
{
    private const int MostAtOnce = 4;

    /// <summary>Seconds between the beginnings of two cries while it breaks out, and by how many times as many those that follow are apart.</summary>
    private const float ShortestPause = 0.2f, LongestPause = 0.9f, Rarer = 6;

    /// <summary>Cries with which it breaks out, and the seconds of silence after which it does so again.</summary>
    private const int Outbreak = 6;

    private const float Calm = 10;

    /// <summary>Seconds after which somebody who still flees cries again.</summary>
    private const float Breath = 12;

    /// <summary>Metres from which the later cries come, if anybody is there.</summary>
    private const float Away = 30;

    /// <summary>Metres from which on a cry is lost in the noise of the town.</summary>
    private const float Earshot = 50;

    private readonly List<(string Voice, int Sound)> crying = [];
    [Inject] private NPCHitEffects voices = null!;
    [Inject] private ISoundManager soundManager = null!;
    private double nextCryTime = double.NegativeInfinity;
    private int cries;

    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        for (int i = crying.Count - 1; i >= 0; i--)
            if (!soundManager.IsPlaying(crying[i].Sound)) crying.RemoveAt(i);
        bool mayCry = crying.Count < MostAtOnce && clock.Now >= nextCryTime;
        if (clock.Now > nextCryTime + Calm) cries = 0;
        float wanted = cries < Outbreak ? 0 : Away;
        var (next, least) = ((NPCContainer?)null, Earshot);
        foreach (var npc in people)
        {
            if (!npc.IsPanicking) npc.CriedOutAt = null;
            else if (mayCry && !(clock.Now - npc.CriedOutAt < Breath) && !npc.Status.IsNumb && PersonVoice.IsHuman(npc.Info.VocalizeHit))
            {
                float distance = Vector3.Distance(npc.GetInstancePosition(), people.World.Sound.ListenerPosition);
                float miss = MathF.Abs(distance - wanted);
                if (distance < Earshot && miss < least && !IsCrying(VoiceOf(npc))) (next, least) = (npc, miss);
            }
        }

        if (next == null) return;
        next.CriedOutAt = clock.Now;
        nextCryTime = clock.Now + people.World.RandomFor("Cries").Range(ShortestPause, LongestPause) * (++cries < Outbreak ? 1 : Rarer);
        int sound = voices.Say(next, PersonVoice.Fear);
        if (sound > 0) crying.Add((VoiceOf(next), sound));
    }

    private static string VoiceOf(NPCContainer npc) => PersonVoice.Of(npc.Info, npc.Status.VisualConfig).Name;

    private bool IsCrying(string voice)
    {
        foreach (var cry in crying)
            if (cry.Voice == voice) return true;
        return false;
    }
}
