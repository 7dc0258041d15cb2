using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// The music of police chases and boss fights: a calm tune while the police search, a fast one while they or a boss attack, and on top of that one a
/// storm, which grows with the stars and with what the boss has lost. All have the same bars and start at once, so they can cross-fade at any moment.
/// A phrase in their key tells how it has ended. A radio takes precedence.
/// </summary>
[Singleton]
public sealed class TroubleMusic : Component, IBean, IFactReceiver<HitBossContainer>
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

    private int waiting = -1, running = -1, storm = -1;
    private float loudness, haste, fury, place;

    /// <summary>The strength of the storm that fits, and the boss's health, as shares.</summary>
    private float danger, bossHealth = 1;

    private double nextLook;
    private bool isInTrouble, isChased, isWanted;

    public void ReceiveEvent(HitBossContainer data) => bossHealth = data.BossHealthPercent / 100;

    protected override void OnFrame()
    {
        if (Clock.Now >= nextLook) Look();
        loudness = Math.Clamp(loudness + Clock.Delta / (isInTrouble ? RiseTime : -FallTime), 0, 1);
        fury = Numbers.Toward(fury, danger, Clock.Delta / ChangeTime);
        haste = Math.Clamp(haste + Clock.Delta / (isChased ? ChangeTime : -ChangeTime), 0, 1);
        if (loudness <= 0) Stop();
        else
        {
            if (!soundManager.IsPlaying(running)) Start();
            float volume = canvasManager.IsSceneView ? loudness : 0;
            var (chase, tension) = MathF.SinCos(haste * MathF.PI / 2);
            soundManager.SetVolume(waiting, volume * tension);
            soundManager.SetVolume(running, volume * chase);
            soundManager.SetVolume(storm, volume * chase * fury);
        }
    }

    private void Look()
    {
        nextLook = Clock.Now + LookDelay;
        var (wasWanted, wasInTrouble) = (isWanted, isInTrouble);
        int stars = policeManager.CurrentCriminalStars();
        isWanted = stars >= FewestStars;
        bool fightsBoss = bossManager.FindTarget(playerManager.GetPlayerPosition(), BossRange).Transform != null;
        isChased = (isWanted && policeManager.PlayerInSearchRadius()) || fightsBoss;
        isInTrouble = (isWanted || isChased) && !radioManager.IsMusicOn;
        danger = Math.Clamp((stars - FewestStars) / (float)(policeManager.MaxCriminalStars() - FewestStars), 0, 1);
        if (fightsBoss) danger = Math.Max(danger, 1 - bossHealth);
        if (wasInTrouble && !isWanted && !fightsBoss && !radioManager.IsMusicOn) TellEnd(hasWon: wasWanted || bossHealth <= 0);
        if (!fightsBoss) bossHealth = 1;
    }

    private void TellEnd(bool hasWon)
    {
        if (playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) soundManager.Play("Music/Lost", 0);
        else if (hasWon) soundManager.Play("Music/Won", 0);
    }

    /// <summary>Resumes the music where the last trouble left it.</summary>
    private void Start()
    {
        haste = isChased ? 1 : 0;
        waiting = Begin("Music/Tension");
        running = Begin("Music/Chase");
        storm = Begin("Music/Storm");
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
        soundManager.Stop(storm);
        waiting = running = storm = -1;
    }
}
