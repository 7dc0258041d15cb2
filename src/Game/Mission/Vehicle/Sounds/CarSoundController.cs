using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>
/// The engine sound of one vehicle. The hero's has no position and several loops that follow its speed; any other is one positional loop. The two
/// cross-fade.
/// </summary>
public sealed class CarSoundController(Transform target, ISoundManager soundManager, bool playerModOn, CarSound carSound) : IDisposable
{
    /// <summary>Share of the way between the ear and the place that it goes in a second.</summary>
    private const float BlendSpeed = 0.15f;

    private const float StopSmoothTransitionSpeedMultiplier = 3;

    /// <summary>Seconds in which the loops come in under the end of the starter; less for a driver who sets off at once.</summary>
    private const float StarterFade = 0.6f, HastyStart = 0.3f;

    /// <summary>What is left of others' volume and pitch while their engines idle.</summary>
    private const float IdleVolume = 0.35f, IdlePitch = 0.6f, TopPitch = 1.1f;

    /// <summary>Share of the volume that is left when the driver lifts his foot, and how quickly the engine answers it, in shares a second.</summary>
    private const float CoastingVolume = 0.55f, Answer = 1.5f;

    /// <summary>Shares of the volume that its driver hears while the car stands and at full speed, and that of the starter: speed is loud, not the way to it.</summary>
    private const float StandingVolume = 0.55f, FastVolume = 0.95f, StarterVolume = 0.35f;

    /// <summary>The speed above which an engine no longer idles.</summary>
    private const float IdleEnd = 0.2f;

    /// <summary>Seconds in which the flywheel follows. Without it a foot that taps, or wheels that slip and grip, would make the engine rattle.</summary>
    private const float FlywheelSeconds = 0.08f;

    /// <summary>Change of the speed that is not heard. Wheels at their limit tremble by less, which would make the engine warble.</summary>
    private const float Tremble = 0.01f;

    /// <summary>Most that wind and road at full speed take from the engine's pitch and volume or add to them, as shares.</summary>
    private const float PitchSway = 0.012f, VolumeSway = 0.14f;

    /// <summary>The loops that play: one for each part, and last the traffic loop; -1 where it does not play.</summary>
    private readonly int[] playbacks = [.. Enumerable.Repeat(-1, carSound.Parts.Length + 1)];

    private Transform? target = target;
    private bool playerModOn = playerModOn;
    private float spatialBlend = playerModOn ? 0 : 1;
    private float wantedRpm, flywheel, wantedLoad = 1, load = 1;
    private float trafficVolume, haste = 1, seconds;
    private bool engineIsRunning;

    /// <summary>Seconds until the loops take over from the starter.</summary>
    private float starting;

    public bool EngineInWater { get; set; }

    /// <summary>The speed that is heard, from 0 to 1.</summary>
    public float RpmPercentage { get; private set; }

    public void SetPlayerMod(bool value, bool fast)
    {
        playerModOn = value;
        if (fast) spatialBlend = value ? 0 : 1;
    }

    /// <summary>Sets the vehicle that is heard. None leaves the loops where they are, and starts no new ones.</summary>
    public void SetTarget(Transform? value)
    {
        target = value;
        foreach (int id in playbacks) soundManager.SetTarget(id, value);
    }

    /// <param name="fast">Without the sound of the starter.</param>
    public void EngineStartup(bool fast)
    {
        if (!engineIsRunning && !fast)
        {
            int starter = Play(carSound.StartupSound);
            soundManager.SetSpatialBlend(starter, spatialBlend);
            soundManager.SetVolume(starter, StarterVolume);
            starting = soundManager.GetTimeToEnd(starter);
        }
        engineIsRunning = true;
    }

    public void SetRpmPercentage(float rpmPercentage) => wantedRpm = MathF.Max(rpmPercentage, 0);

    /// <summary>Sets how hard the engine pulls, from 0 to 1. Its driver hears it louder then.</summary>
    public void SetLoad(float value) => wantedLoad = value;

    /// <summary>Sets how fast the car goes, from 0 to 1. Its driver hears the engine louder then, whatever the gear.</summary>
    public void SetHaste(float value) => haste = value;

    /// <summary>Takes the load off at once, as a clutch does. It comes back by itself.</summary>
    public void Release() => load = 0;

    /// <summary>Advances by one frame. In a pause the world's sounds rest by themselves.</summary>
    public void Update(float deltaTime)
    {
        if (!engineIsRunning || deltaTime == 0) return;
        spatialBlend = Numbers.Toward(spatialBlend, playerModOn ? 0 : 1, BlendSpeed * deltaTime);
        flywheel += (wantedRpm - flywheel) * Numbers.Approach(FlywheelSeconds, deltaTime);
        float speed = carSound.SmoothTransitionSpeed * (flywheel < RpmPercentage ? StopSmoothTransitionSpeedMultiplier : 1);
        float steady = flywheel > Tremble ? Math.Clamp(RpmPercentage, flywheel - Tremble, flywheel + Tremble) : flywheel;
        RpmPercentage = Numbers.Toward(RpmPercentage, steady, speed * deltaTime);
        load = Numbers.Toward(load, wantedLoad, Answer * deltaTime);
        if (wantedRpm > 0.05f) starting = MathF.Min(starting, HastyStart);
        starting = MathF.Max(0, starting - deltaTime);
        float heard = EngineInWater ? 0 : 1 - MathF.Min(1, starting / StarterFade);
        // An idling engine is as loud as ever: there is nothing to lift one's foot from.
        float pull = float.Lerp(1, float.Lerp(CoastingVolume, 1, load), MathF.Min(1, RpmPercentage / IdleEnd));
        float effort = float.Lerp(StandingVolume, FastVolume, haste);
        // Two slow waves that never meet at the same place: at a steady speed it would drone.
        seconds += deltaTime;
        float sway = haste * (MathF.Sin(1.9f * seconds) + MathF.Sin(5.3f * seconds)) / 2;
        int room = carSound.SoundLimit;
        for (int i = carSound.Parts.Length - 1; i >= 0; i--)
        {
            var part = carSound.Parts[i];
            float volume = room > 0 ? part.VolumeCurve[RpmPercentage] * carSound.PlayerVolume * (1 - spatialBlend) * heard * pull * effort * (1 + VolumeSway * sway) : 0;
            if (Sound(ref playbacks[i], part.SoundName, volume, part.PitchCurve[RpmPercentage] * (1 + PitchSway * sway))) room--;
        }
        trafficVolume = carSound.NonPlayerVolume * spatialBlend * heard * float.Lerp(IdleVolume, 1, RpmPercentage);
        Sound(ref playbacks[^1], carSound.TrafficSound, trafficVolume, carSound.NonPlayerPitch * float.Lerp(IdlePitch, TopPitch, RpmPercentage));
    }

    /// <summary>Gives the loop away that others hear, which stays where it is now, and tells its volume. -1 without one.</summary>
    public (int Playback, float Volume) LetGo()
    {
        int id = playbacks[^1];
        playbacks[^1] = -1;
        soundManager.SetTarget(id, null);
        return (id, trafficVolume);
    }

    public void Dispose()
    {
        foreach (int id in playbacks) soundManager.Stop(id);
        Array.Fill(playbacks, -1);
        engineIsRunning = false;
    }

    private int Play(string name) => target != null ? soundManager.Play(name, target, 0) : -1;

    /// <summary>Starts, tunes or stops one loop, and answers whether it plays. One that was refused is asked for again.</summary>
    private bool Sound(ref int id, string name, float volume, float pitch)
    {
        if (volume <= carSound.OptimisationLevel)
        {
            if (id >= 0) soundManager.Stop(id);
            id = -1;
            return false;
        }
        if (id < 0 || !soundManager.IsPlaying(id)) id = Play(name);
        soundManager.SetSpatialBlend(id, spatialBlend);
        soundManager.SetParams(id, volume, pitch);
        return id >= 0;
    }
}
