/*
 * Gathers the places of sounds from the holders through slowUpdateProc, and moves every behaviour
 * on in each frame. A collection empties the position lists, refills them and then tells the
 * behaviours, so places from several holders for one sound end up in one list. Behaviours are made
 * on first demand and kept.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Asks around a few times a second where sirens and the like are, and lets each of them be heard once.</summary>
[Singleton]
public sealed class SoundBehaviourManager : Component, IBean
{
    private const float UpdateSoundPositionsTime = 0.2f;

    private readonly List<BaseSoundBehaviour> soundBehaviours = [];
    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private ISoundBehaviourHolder[] soundBehaviourHolders = [];

    public SoundBehaviourManager() => slowUpdateProc = new(CollectPositions, UpdateSoundPositionsTime);

    protected override void OnFrame()
    {
        slowUpdateProc.ProceedOnFixedUpdate();
        foreach (var behaviour in soundBehaviours) behaviour.ProcessOnFixedUpdate(Clock.Delta);
    }

    private void CollectPositions()
    {
        // A behaviour whose list stays empty is kept too, and fades its sound out.
        foreach (var behaviour in soundBehaviours) behaviour.Positions.Clear();
        foreach (var holder in soundBehaviourHolders)
        {
            var heard = holder.GetInfoForSoundBehaviours();
            for (int i = 0; i < heard.Count; i++) Get(heard[i]).Positions.AddRange(heard[i].Positions);
        }
        // Waits for the last holder, as the closest place is sought in the whole list.
        foreach (var behaviour in soundBehaviours) behaviour.OnCollected(UpdateSoundPositionsTime);
    }

    private BaseSoundBehaviour Get(SoundPlaces places)
    {
        // The volumes given first for a sound and type stay in force.
        foreach (var known in soundBehaviours)
            if (known.SoundType == places.Sound && known.BehaviourType == places.Type) return known;
        var behaviour = SceneContext.Instance.InjectDependenciesTo(new ClosestSoundBehaviour(places.Sound, places.OwnVolume, places.LastingVolume));
        soundBehaviours.Add(behaviour);
        return behaviour;
    }
}
