using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>What the whole town hears: the bell that strikes the hour, and trains that pass far away on the viaduct.</summary>
[Singleton]
public sealed class TownSounds : Component, IBean, IPostResolved
{
    private const int HoursOnClock = 12;

    /// <summary>A larger step of the clock, as for a film, strikes nothing.</summary>
    private const float LargestStep = 0.25f;

    private const float SecondsBetweenStrokes = 2.3f;

    /// <summary>Seconds between two trains, and metres that they go in one.</summary>
    private const float LeastPause = 45, MostPause = 130, TrainSpeed = 24;

    /// <summary>Metres along the line up to which a train is first heard.</summary>
    private const float FarthestStart = 900;

    /// <summary>Metres to a train within which it fades, since only its sound passes.</summary>
    private const float Nearest = 50, Full = 110;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private PointSound[] bells = [], railway = [];
    private float lastHour;
    private int strokesLeft, train = -1;
    private double nextStroke, nextTrain, trainSince;
    private bool isNorthbound;

    private RandomSource Random => field ??= World.RandomFor("Town");

    public void PostResolved() => loadSceneManager.OnLocation(_ => Begin(loadSceneManager.GetCurrentLocationName()));

    protected override void OnFrame()
    {
        if (bells.Length > 0) Strike();
        if (railway.Length > 1) Ride();
    }

    private void Begin(string location)
    {
        var ambient = databaseManager.GetAllInfoByType<LocationAmbient>().FirstOrDefault(known => known.GetName() == location + "/Ambient");
        (bells, railway, lastHour) = (ambient?.Bells ?? [], ambient?.Railway ?? [], World.Picture.Hour);
        nextTrain = Clock.Now + Random.Range(0, LeastPause);
    }

    private void Strike()
    {
        float hour = World.Picture.Hour, step = hour - lastHour;
        if ((int)hour != (int)lastHour && (step is > 0 and < LargestStep || step < LargestStep - 24))
            (strokesLeft, nextStroke) = (((int)hour + HoursOnClock - 1) % HoursOnClock + 1, Clock.Now);
        lastHour = hour;
        if (strokesLeft == 0 || Clock.Now < nextStroke) return;
        (strokesLeft, nextStroke) = (strokesLeft - 1, Clock.Now + SecondsBetweenStrokes);
        foreach (var bell in bells) soundManager.Play(bell.SoundString, bell.Position, 0);
    }

    private void Ride()
    {
        if (soundManager.IsPlaying(train))
        {
            var place = PlaceOn((float)(Clock.Now - trainSince) * TrainSpeed);
            float metres = Vector3.Distance(place, World.Sound.ListenerPosition);
            soundManager.SetPosition(train, place);
            soundManager.SetVolume(train, Math.Clamp((metres - Nearest) / (Full - Nearest), 0, 1));
            return;
        }
        if (Clock.Now < nextTrain) return;
        (nextTrain, isNorthbound) = (Clock.Now + Random.Range(LeastPause, MostPause), Random.Chance(0.5f));
        trainSince = Clock.Now - Random.Range(0, FarthestStart) / TrainSpeed;
        train = soundManager.Play(railway[0].SoundString, PlaceOn((float)(Clock.Now - trainSince) * TrainSpeed), 0);
    }

    /// <summary>The point so many metres along the line, from the end where the train has started.</summary>
    private Vector3 PlaceOn(float metres)
    {
        for (int i = 1; i < railway.Length; i++)
        {
            var (from, to) = isNorthbound ? (railway[^i].Position, railway[^(i + 1)].Position) : (railway[i - 1].Position, railway[i].Position);
            float length = Vector3.Distance(from, to);
            if (metres < length) return Vector3.Lerp(from, to, metres / length);
            metres -= length;
        }
        return isNorthbound ? railway[0].Position : railway[^1].Position;
    }
}
