using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>What the whole town hears: the bell that strikes the hour, and the trains on the viaduct.</summary>
[Singleton]
public sealed class TownSounds : Component, IBean, IPostResolved
{
    private const int HoursOnClock = 12;

    /// <summary>A larger step of the clock, as for a film, strikes nothing.</summary>
    private const float LargestStep = 0.25f;

    private const float SecondsBetweenStrokes = 2.3f;

    /// <summary>Speeds in metres a second at which a train is first heard, and at which it is loudest.</summary>
    private const float Rolling = 1, Fast = 15;

    /// <summary>Metres to a train from which on it is at full volume, and the share of that on its platform: the sound is made for far away.</summary>
    private const float Full = 110, Beside = 0.4f;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private PointSound[] bells = [];
    private Railway? railway;
    private float lastHour;
    private int strokesLeft, train = -1;
    private double nextStroke;

    public void PostResolved() => loadSceneManager.OnLocation(_ => Begin(loadSceneManager.GetCurrentLocationName()));

    protected override void OnFrame()
    {
        if (bells.Length > 0) Strike();
        if (railway != null) Ride(railway);
    }

    private void Begin(string location)
    {
        var ambient = databaseManager.GetAllInfoByType<LocationAmbient>().FirstOrDefault(known => known.GetName() == location + "/Ambient");
        (bells, railway, lastHour) = (ambient?.Bells ?? [], World.Scenes.FindComponent<Railway>(), World.Picture.Hour);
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

    private void Ride(Railway line)
    {
        var ear = World.Sound.ListenerPosition;
        var (place, speed) = line.NearestTo(ear);
        if (!soundManager.IsPlaying(train))
        {
            if (speed < Rolling) return;
            train = soundManager.Play(SoundType.Train, place, 0);
        }
        soundManager.SetPosition(train, place);
        soundManager.SetVolume(train, Math.Clamp(speed / Fast, 0, 1) * Numbers.Lerp(Beside, 1, Vector3.Distance(place, ear) / Full));
    }
}
