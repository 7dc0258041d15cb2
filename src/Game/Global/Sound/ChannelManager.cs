using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>
/// Limits the number of sounds of each category. When all channels are taken, the farthest sound is stopped if it is farther than the new one, else
/// the one that would end first. A loop leaves only for one that is clearly nearer, since it is asked for again at once.
/// </summary>
[Singleton]
public sealed class ChannelManager : Component, IChannelManager
{
    /// <summary>Age in seconds up to which a sound is never stopped, or two callers could silence each other forever.</summary>
    private const float MinSoundLifeTimeIntervalToStop = 0.01f;

    /// <summary>
    /// By how many times its distance, and at least how many metres, a loop must be farther than what is to replace it. Without this two helicopters side
    /// by side, or a single one that comes closer with a loop too many, would cut off each other's loops in every frame.
    /// </summary>
    private const float ClearlyFarther = 1.25f, LeastLead = 5;

    private const int None = -1;

    private readonly Dictionary<SoundCategory, List<int>> sourceToChannel = [];

    [Inject] private ISoundManager soundManager = null!;

    /// <summary>Distance in metres within which sounds are stopped only as the farthest of their category.</summary>
    public float MinCriticalRadius { get; init; } = 0.8f;

    /// <summary>Distance in metres up to which no sound counts as far.</summary>
    public float MaxCriticalRadius { get; init; } = 1.5f;

    public bool FillChannelWith(RuntimeSoundInfo runtimeSoundInfo, int soundId, Vector3 position)
    {
        var category = runtimeSoundInfo.Category;
        if (!sourceToChannel.TryGetValue(category, out var sounds)) sourceToChannel.Add(category, sounds = []);
        if (sounds.Count >= category.Limit)
        {
            int leaving = category.Limit < 1 ? None : FindLeaving(sounds, category, position);
            if (leaving == None) return false;
            sounds.Remove(leaving);
            soundManager.Stop(leaving);
        }
        sounds.Add(soundId);
        return true;
    }

    public void ClearChannelFrom(int soundId)
    {
        foreach (var sounds in sourceToChannel.Values)
            if (sounds.Remove(soundId)) return;
    }

    public bool TryGetHero(out Vector3 place)
    {
        place = default;
        return World.Companion<LiveContexts>().Find<ISoundFocus>()?.TryGetSoundFocus(out place) == true;
    }

    private int FindLeaving(List<int> sounds, SoundCategory category, Vector3 position)
    {
        float blend = category.HasPlace ? 1 : 0;
        var player = Vector3.Zero;
        bool countsDistance = blend > 0.5f && TryGetHero(out player);
        float newDistance = countsDistance ? blend * Vector3.Distance(position, player) : 0;
        float farthestDistance = Math.Max(blend * MaxCriticalRadius, newDistance);
        float loopReach = Math.Max(newDistance * ClearlyFarther, newDistance + LeastLead);
        float soonestEnd = float.PositiveInfinity;
        int farthest = None, soonest = None;
        foreach (int id in sounds)
        {
            if (Clock.UnscaledNow - soundManager.GetCreationTime(id) < MinSoundLifeTimeIntervalToStop) continue;
            float distance = countsDistance ? soundManager.GetDistanceToPoint(id, player) : 0;
            float end = soundManager.GetTimeToEnd(id);
            bool mayLeave = !float.IsPositiveInfinity(end) || distance > loopReach;
            if (countsDistance && mayLeave && distance > farthestDistance) (farthest, farthestDistance) = (id, distance);
            if (countsDistance && distance <= blend * MinCriticalRadius) continue;
            if (end < soonestEnd) (soonest, soonestEnd) = (id, end);
        }
        return farthest != None ? farthest : soonest;
    }
}
