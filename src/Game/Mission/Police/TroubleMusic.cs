using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// The music of police chases and boss fights: a calm tune while the police search, and a fast one while they or a boss attack. Both have the same
/// bars and start at once, so they can cross-fade at any moment. A radio takes precedence.
/// </summary>
[Singleton]
public sealed class TroubleMusic : Component, IBean
{
    /// <summary>Number of stars from which music plays.</summary>
    private const int FewestStars = 2;

    /// <summary>Metres.</summary>
    private const float BossRange = 40;

    /// <summary>Seconds.</summary>
    private const float RiseTime = 2, FallTime = 5, ChangeTime = 3, LookDelay = 0.5f;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRadioManager radioManager = null!;

    private int waiting = -1, running = -1;
    private float loudness, haste, place;
    private double nextLook;
    private bool isInTrouble, isChased;

    protected override void OnFrame()
    {
        if (Clock.Now >= nextLook) Look();
        loudness = Math.Clamp(loudness + Clock.Delta / (isInTrouble ? RiseTime : -FallTime), 0, 1);
        haste = Math.Clamp(haste + Clock.Delta / (isChased ? ChangeTime : -ChangeTime), 0, 1);
        if (loudness <= 0) Stop();
        else
        {
            if (!soundManager.IsPlaying(running)) Start();
            float volume = canvasManager.IsSceneView ? loudness : 0;
            var (chase, tension) = MathF.SinCos(haste * MathF.PI / 2);
            soundManager.SetVolume(waiting, volume * tension);
            soundManager.SetVolume(running, volume * chase);
        }
    }

    private void Look()
    {
        nextLook = Clock.Now + LookDelay;
        bool isWanted = policeManager.CurrentCriminalStars() >= FewestStars;
        isChased = (isWanted && policeManager.PlayerInSearchRadius())
            || bossManager.FindTarget(playerManager.GetPlayerPosition(), BossRange).Transform != null;
        isInTrouble = (isWanted || isChased) && !radioManager.IsMusicOn;
    }

    /// <summary>Resumes the music where the last trouble left it.</summary>
    private void Start()
    {
        haste = isChased ? 1 : 0;
        waiting = Begin("Music/Tension");
        running = Begin("Music/Chase");
    }

    private int Begin(string tune)
    {
        int id = soundManager.Play(tune, 0);
        soundManager.SetPlayTime(id, place);
        return id;
    }

    private void Stop()
    {
        if (!soundManager.IsPlaying(running)) return;
        place = soundManager.GetPlayTime(running);
        soundManager.Stop(waiting);
        soundManager.Stop(running);
        waiting = running = -1;
    }
}
