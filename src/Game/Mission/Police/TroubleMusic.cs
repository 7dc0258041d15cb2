using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// The music of chases and fights: a calm tune while the police search, a fast one while they or a boss attack, both together in any other fight, and on
/// top a storm, which grows with the stars and with what the boss has lost. All have the same bars and start at once, so they can cross-fade at any moment.
/// A phrase in their key tells how a chase or a boss has ended. The radio gives way to all of this.
/// </summary>
[Singleton]
public sealed class TroubleMusic : Component, IBean, IFactReceiver<HitBossContainer>, IFactReceiver<HitNPCContainer>
{
    /// <summary>Number of stars from which music plays.</summary>
    private const int FewestStars = 2;

    /// <summary>Metres.</summary>
    private const float BossRange = 40, FightRange = 60;

    /// <summary>Share of the way from the calm tune to the fast one in a fight without police and bosses.</summary>
    private const float HasteOfFight = 0.5f;

    /// <summary>Seconds.</summary>
    private const float RiseTime = 2, FallTime = 5, ChangeTime = 3, TalkTime = 0.8f, LookDelay = 0.5f;

    /// <summary>Seconds in which the music makes room for the phrase.</summary>
    private const float EndTime = 1.5f;

    /// <summary>Share of the volume that is left to it at the height of the storm, so that shots stand above it.</summary>
    private const float StormVolume = 0.6f;

    /// <summary>Seconds for which a fight goes on after the hero has hit an enemy who does not reach him.</summary>
    private const float HitMemory = 4;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRadioManager radioManager = null!;
    [Inject] private IFractionManager fractionManager = null!;
    [Inject] private IAttackers[] attackers = [];

    private int waiting = -1, running = -1, storm = -1, phrase = -1;
    private float loudness, haste, fury, place, radioShare = 1;

    /// <summary>What is left of it while time stands still, since somebody speaks then.</summary>
    private float presence = 1;

    /// <summary>The haste and the strength of the storm that fit, and the boss's health, as shares.</summary>
    private float pace, danger, bossHealth = 1;

    private double nextLook, lastHit = double.NegativeInfinity;
    private bool isInTrouble, isWanted, isPursued;

    public void ReceiveEvent(HitBossContainer data) => bossHealth = data.BossHealthPercent / 100;

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.IsPlayerKill && fractionManager.GetRelation(data.Fraction, FractionType.Player) == Relation.Hostile) lastHit = Clock.Now;
    }

    protected override void OnFrame()
    {
        if (Clock.Now >= nextLook) Look();
        bool tellsEnd = soundManager.IsPlaying(phrase);
        // A beaten hero falls in slow time, which must not hold the music back.
        loudness = Math.Clamp(loudness + Clock.UnscaledDelta / (isInTrouble ? RiseTime : tellsEnd ? -EndTime : -FallTime), 0, 1);
        radioShare = Numbers.Toward(radioShare, tellsEnd ? 0 : 1 - loudness, Clock.UnscaledDelta / RiseTime);
        fury = Numbers.Toward(fury, danger, Clock.Delta / ChangeTime);
        haste = Numbers.Toward(haste, pace, Clock.Delta / ChangeTime);
        presence = Numbers.Toward(presence, Clock.Delta > 0 ? 1 : 0, Clock.UnscaledDelta / TalkTime);
        radioManager.SetMusicShare(radioShare);
        if (loudness <= 0) Stop();
        else
        {
            if (!soundManager.IsPlaying(running)) Start();
            float volume = canvasManager.IsSceneView ? loudness * presence * float.Lerp(1, StormVolume, fury) : 0;
            var (chase, tension) = MathF.SinCos(haste * MathF.PI / 2);
            soundManager.SetVolume(waiting, volume * tension);
            soundManager.SetVolume(running, volume * chase);
            soundManager.SetVolume(storm, volume * chase * fury);
        }
    }

    protected override void OnDisable() => radioManager.SetMusicShare(1);

    private void Look()
    {
        nextLook = Clock.Now + LookDelay;
        var (wasWanted, wasPursued) = (isWanted, isPursued);
        int stars = policeManager.CurrentCriminalStars();
        isWanted = stars >= FewestStars;
        bool fightsBoss = bossManager.FindTarget(playerManager.GetPlayerPosition(), BossRange).Transform != null;
        isPursued = isWanted || fightsBoss;
        isInTrouble = isPursued || (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive
            && (Clock.Now - lastHit < HitMemory
                || IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), FightRange)));
        if (isPursued) pace = fightsBoss || policeManager.PlayerInSearchRadius() ? 1 : 0;
        else if (isInTrouble) pace = HasteOfFight;
        danger = Math.Clamp((stars - FewestStars) / (float)(policeManager.MaxCriminalStars() - FewestStars), 0, 1);
        if (fightsBoss) danger = Math.Max(danger, 1 - bossHealth);
        if (wasPursued && !isPursued) TellEnd(hasWon: wasWanted || bossHealth <= 0);
        if (!fightsBoss) bossHealth = 1;
    }

    private void TellEnd(bool hasWon)
    {
        if (playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) phrase = soundManager.Play("Music/Lost", 0);
        else if (hasWon) phrase = soundManager.Play("Music/Won", 0);
    }

    /// <summary>Resumes the music where the last trouble left it.</summary>
    private void Start()
    {
        haste = pace;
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
