using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>A spotlight of a location that follows the hero. It is drawn back as he comes nearer, so he stands in the same light all over the floor.</summary>
public sealed class FollowSpot : Component
{
    /// <summary>Brightness and colour of a white surface in the middle of the light.</summary>
    private static readonly Vector3 Brightness = new(4.2f, 3.9f, 3.3f);

    /// <summary>Range as a multiple of the distance.</summary>
    private const float Reach = 2.5f;

    /// <summary>How many times brighter it is at the height of a triumph, and the seconds in which that dies away.</summary>
    private const float Flare = 2.6f, FlareSeconds = 1.4f;

    private float flare;

    public void Blaze() => flare = 1;

    public void Aim(Vector3 place)
    {
        flare = Numbers.Toward(flare, 0, Clock.Delta / FlareSeconds);
        float distance = Vector3.Distance(Transform.Position, place);
        var lamp = Object.Get<Lamp>();
        (lamp.Reach, lamp.Colour) = (distance * Reach, Brightness * (distance * distance * Numbers.Lerp(1, Flare, flare)));
        Transform.LookAt(place);
    }
}

/// <summary>
/// Lets the arena's spectators answer what happens below: they cheer his blows, roar when somebody falls, and groan when it is he. Their host has
/// a word for whoever falls, too, and a bell rings each wave in.
/// </summary>
internal sealed class ArenaCrowd : Component, IBean, IPostResolved, IFactReceiver<HitNPCContainer>, IFactReceiver<DeadNPCContainer>
{
    /// <summary>Seconds from one cry to the next, so that a burst of shots is one.</summary>
    private const float Breath = 0.9f, RoarBreath = 2.5f;

    /// <summary>Share of his health that the hero must lose within a moment for them to groan.</summary>
    private const float HardBlow = 0.12f;

    /// <summary>Seconds from one word of the host to the next.</summary>
    private const double WordPause = 7;

    private static readonly string[] Words = ["Arena/Down/1", "Arena/Down/2", "Arena/Down/3"];

    /// <summary>Seconds between the points of a beaten wave and the bell of the next, whose people are on their way by then.</summary>
    private const double BellPause = 1.6;

    /// <summary>Share of the way to the hero that the spotlight covers in a second.</summary>
    private const float SpotSpeed = 4;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private FightTurns fightTurns = null!;

    private ArenaStands? stands;
    private FollowSpot? spot;
    private Vector3 lit;
    private double quietUntil;
    private double nextWord;
    private double bellFrom;
    private int word;

    /// <summary>Number of the wave that is to be rung in; 0 for none.</summary>
    private int wave;

    private float loudest, healthBefore;

    private SpeakerMurmur Host => field ??= new(soundManager);

    public void PostResolved() => loadSceneManager.OnLocation(_ =>
    {
        stands = World.Scenes.FindComponent<ArenaStands>();
        spot = World.Scenes.FindComponent<FollowSpot>();
        fightTurns.IsShow = stands != null;
    });

    /// <summary>Tells of a wave that has begun.</summary>
    public void Announce(int number) => wave = number;

    /// <summary>Celebrates a beaten wave, and tells what it was worth.</summary>
    public void Celebrate(int points)
    {
        Cry("Arena/Roar", 1, RoarBreath);
        spot?.Blaze();
        commonGameUIController.CreateInGameMessage($"+{points}", MessageType.Undefined, "star");
        (bellFrom, nextWord) = (Clock.Now + BellPause, Clock.Now + WordPause);
    }

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.IsPlayerKill && !data.NPCWasDie) Cry("Arena/Blow", 0.35f, Breath);
    }

    public void ReceiveEvent(DeadNPCContainer data)
    {
        if (stands == null) return;
        Cry("Arena/Roar", 1, RoarBreath);
        spot?.Blaze();
        if (Clock.Now < nextWord) return;
        nextWord = Clock.Now + WordPause;
        string said = Words[word++ % Words.Length];
        commonGameUIController.CreateInGameLocalisationMessage(said, MessageType.Undefined, "arena");
        Host.Begin(SpokenText.Split(localizationManager.Translate(said)), ("Talk/Hollis", 1), Tone.Open, isAngry: false, Clock.UnscaledNow);
    }

    protected override void OnFrame()
    {
        if (wave > 0 && Clock.Now >= bellFrom) RingIn();
        if (stands == null) return;
        Host.Update(Clock.UnscaledNow);
        float health = playerManager.GetPlayerHP();
        float hard = HardBlow * playerManager.GetPlayerMaxHP();
        bool isHard = healthBefore - health > hard;
        if (isHard) Cry("Arena/Groan", 0.1f, Breath);
        healthBefore = isHard ? health : Math.Max(health, Numbers.Toward(healthBefore, health, Clock.Delta * hard));
        if (spot == null) return;
        var hero = playerManager.GetPlayerPosition() + Vector3.UnitY;
        lit = Vector3.Distance(lit, hero) > 40 ? hero : Vector3.Lerp(lit, hero, Math.Min(1, SpotSpeed * Clock.Delta));
        spot.Aim(lit);
    }

    private void RingIn()
    {
        commonGameUIController.CreateInGameMessage(localizationManager.Translate(new("ArenaWaveNameKey"), [wave]), MessageType.Undefined);
        wave = 0;
        soundManager.Play("Arena/Bell", 0);
        stands?.Excite(0.5f);
    }

    /// <summary>Cries, unless somebody has just cried as loud. The louder the cry, the higher they hop.</summary>
    private void Cry(string sound, float excitement, float breath)
    {
        if (stands == null) return;
        stands.Excite(excitement);
        if (Clock.Now < quietUntil && excitement <= loudest) return;
        soundManager.Play(sound, 0);
        (quietUntil, loudest) = (Clock.Now + breath, excitement);
    }
}
