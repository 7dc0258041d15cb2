using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>Lets people cry out when they panic: the nearest first, a few at a time, no two in one voice, and again when they have got their breath back.</summary>
internal sealed class PanicCries : IFixedUpdatableLogic
{
    private const int MostAtOnce = 4;

    /// <summary>Seconds between the beginnings of two cries.</summary>
    private const float ShortestPause = 0.2f, LongestPause = 0.9f;

    /// <summary>Seconds after which somebody who still flees cries again.</summary>
    private const float Breath = 5;

    /// <summary>Metres from which on a cry is lost in the noise of the town.</summary>
    private const float Earshot = 50;

    private readonly List<(string Voice, int Sound)> crying = [];
    [Inject] private NPCHitEffects voices = null!;
    [Inject] private ISoundManager soundManager = null!;
    private double nextCryTime = double.NegativeInfinity;

    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        for (int i = crying.Count - 1; i >= 0; i--)
            if (!soundManager.IsPlaying(crying[i].Sound)) crying.RemoveAt(i);
        bool mayCry = crying.Count < MostAtOnce && clock.Now >= nextCryTime;
        var (nearest, least) = ((NPCContainer?)null, Earshot);
        foreach (var npc in people)
        {
            if (!npc.IsPanicking) npc.CriedOutAt = null;
            else if (mayCry && !(clock.Now - npc.CriedOutAt < Breath) && !npc.Status.IsNumb && PersonVoice.IsHuman(npc.Info.VocalizeHit))
            {
                float distance = Vector3.Distance(npc.GetInstancePosition(), people.World.Sound.ListenerPosition);
                if (distance < least && !IsCrying(VoiceOf(npc))) (nearest, least) = (npc, distance);
            }
        }

        if (nearest == null) return;
        nearest.CriedOutAt = clock.Now;
        nextCryTime = clock.Now + people.World.RandomFor("Cries").Range(ShortestPause, LongestPause);
        int sound = voices.Say(nearest, PersonVoice.Fear);
        if (sound > 0) crying.Add((VoiceOf(nearest), sound));
    }

    private static string VoiceOf(NPCContainer npc) => PersonVoice.Of(npc.Info, npc.Status.VisualConfig).Name;

    private bool IsCrying(string voice)
    {
        foreach (var cry in crying)
            if (cry.Voice == voice) return true;
        return false;
    }
}
