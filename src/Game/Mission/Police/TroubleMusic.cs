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
/// The music of chases and fights, of which there are three pieces. The police have a calm tune while they search and a fast one while they attack, with
/// another band at the wheel, and on top a storm, which grows with the stars. A boss has his own, with a rage that grows with what he has lost. Any other
/// fight on foot is a brawl. A phrase in their key tells how a chase or a boss has ended. The radio gives way to all of this, unless the player turns to it.
/// </summary>
[Singleton]
public sealed class TroubleMusic : Component, IBean, IPostResolved, IFactReceiver<HitBossContainer>, IFactReceiver<HitNPCContainer>
{
    /// <summary>Number of stars from which music plays.</summary>
    private const int FewestStars = 2;

    /// <summary>Metres. A boss who has been met is fought as far as anybody else.</summary>
    private const float BossRange = 40, FightRange = 60;

    /// <summary>Share of the way from the calm tune to the fast one in a fight at the wheel without police and bosses.</summary>
    private const float HasteOfFight = 0.5f;

    /// <summary>Seconds.</summary>
    private const float RiseTime = 2, FallTime = 5, ChangeTime = 3, TalkTime = 0.8f, LookDelay = 0.5f;

    /// <summary>Seconds in which the music makes room for the phrase, and one piece for another.</summary>
    private const float EndTime = 1.5f, SwitchTime = 0.7f;

    /// <summary>Shares of the volume that are left to it at the height of the storm and at the wheel, so that shots and his engine stand above it.</summary>
    private const float StormVolume = 0.5f, WheelVolume = 0.75f;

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

    private LayeredMusic chase = null!, brawl = null!, boss = null!;

    /// <summary>The piece that is heard, and the one that fits.</summary>
    private LayeredMusic? playing, fitting;

    private int phrase = -1;
    private float loudness, haste, fury, wheel, radioShare = 1;

    /// <summary>What is left of it while time stands still, since somebody speaks then, and while the player hears his radio instead.</summary>
    private float presence = 1;

    /// <summary>The haste and the strength of the storm that fit, and the boss's health, as shares.</summary>
    private float pace, danger, bossHealth = 1;

    private double nextLook, troubleSince, lastHit = double.NegativeInfinity;
    private bool isInTrouble, isWanted, isPursued, fightsBoss;

    private bool PrefersRadio => radioManager.IsMusicOn && radioManager.LastChoice > troubleSince;

    public void PostResolved()
    {
        chase = new(soundManager, "Music/Tension", "Music/Chase", "Music/Drive", "Music/Storm");
        brawl = new(soundManager, "Music/Brawl");
        boss = new(soundManager, "Music/Boss", "Music/BossRage");
    }

    public void ReceiveEvent(HitBossContainer data) => bossHealth = data.BossHealthPercent / 100;

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.IsPlayerKill && fractionManager.GetRelation(data.Fraction, FractionType.Player) == Relation.Hostile) lastHit = Clock.Now;
    }

    protected override void OnFrame()
    {
        if (Clock.Now >= nextLook) Look();
        bool tellsEnd = soundManager.IsPlaying(phrase), prefersRadio = PrefersRadio;
        // A beaten hero falls in slow time, which must not hold the music back.
        float seconds = Clock.UnscaledDelta;
        bool isChanging = playing != fitting;
        loudness = Math.Clamp(loudness + seconds / (isChanging ? -SwitchTime : isInTrouble ? RiseTime : tellsEnd ? -EndTime : -FallTime), 0, 1);
        radioShare = Numbers.Toward(radioShare, tellsEnd ? 0 : prefersRadio ? 1 : isInTrouble ? 0 : 1 - loudness, seconds / RiseTime);
        fury = Numbers.Toward(fury, danger, Clock.Delta / ChangeTime);
        haste = Numbers.Toward(haste, pace, Clock.Delta / ChangeTime);
        wheel = Numbers.Toward(wheel, playerManager.IsPlayerCarDrive() ? 1 : 0, Clock.Delta / ChangeTime);
        presence = Numbers.Toward(presence, Clock.Delta > 0 && !prefersRadio ? 1 : 0, seconds / TalkTime);
        radioManager.SetMusicShare(radioShare);
        // Another piece waits until the phrase is over.
        if (loudness <= 0) ChangePieceTo(isInTrouble && !tellsEnd ? fitting : null);
        if (playing != null) Mix(canvasManager.IsSceneView ? loudness * presence * float.Lerp(1, StormVolume, fury) * float.Lerp(1, WheelVolume, wheel) : 0);
    }

    protected override void OnDisable() => radioManager.SetMusicShare(1);

    private void Mix(float volume)
    {
        playing!.Start();
        if (playing == brawl) brawl.SetVolumes(volume);
        else if (playing == boss) boss.SetVolumes(volume, volume * fury);
        else
        {
            var (fast, calm) = MathF.SinCos(haste * MathF.PI / 2);
            var (driven, onFoot) = MathF.SinCos(wheel * MathF.PI / 2);
            chase.SetVolumes(volume * calm, volume * fast * onFoot, volume * fast * driven, volume * fast * fury);
        }
    }

    private void ChangePieceTo(LayeredMusic? next)
    {
        playing?.Stop();
        playing = next;
        (haste, wheel) = (pace, playerManager.IsPlayerCarDrive() ? 1 : 0);
    }

    private void Look()
    {
        nextLook = Clock.Now + LookDelay;
        var (wasWanted, wasPursued, wasInTrouble) = (isWanted, isPursued, isInTrouble);
        int stars = policeManager.CurrentCriminalStars();
        isWanted = stars >= FewestStars;
        fightsBoss = bossManager.FindTarget(playerManager.GetPlayerPosition(), fightsBoss ? FightRange : BossRange).Transform != null;
        isPursued = isWanted || fightsBoss;
        isInTrouble = isPursued || (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive
            && (Clock.Now - lastHit < HitMemory
                || IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), FightRange)));
        if (isPursued) pace = fightsBoss || policeManager.PlayerInSearchRadius() ? 1 : 0;
        else if (isInTrouble) pace = HasteOfFight;
        // Who drives away from a brawl still hears its end.
        if (isInTrouble) fitting = fightsBoss ? boss : isWanted || (playing != brawl && playerManager.IsPlayerCarDrive()) ? chase : brawl;
        if (isInTrouble && !wasInTrouble) troubleSince = Clock.Now;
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
}
