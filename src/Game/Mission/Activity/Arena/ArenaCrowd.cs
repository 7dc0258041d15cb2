using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>A spotlight of a location that follows the hero. It is drawn back as he comes nearer, so he stands in the same light all over the floor.</summary>
public sealed class FollowSpot : Component
{
    /// <summary>Brightness and colour of a white surface in the middle of the light.</summary>
    private static readonly Vector3 Brightness = new(4.2f, 3.9f, 3.3f);

    /// <summary>Range as a multiple of the distance.</summary>
    private const float Reach = 2.5f;

    public void Aim(Vector3 place)
    {
        float distance = Vector3.Distance(Transform.Position, place);
        var lamp = Object.Get<Lamp>();
        (lamp.Reach, lamp.Colour) = (distance * Reach, Brightness * (distance * distance));
        Transform.LookAt(place);
    }
}

/// <summary>Lets the arena's spectators answer what happens below: they cheer his blows, roar when somebody falls, and groan when it is he.</summary>
internal sealed class ArenaCrowd : Component, IBean, IPostResolved, IFactReceiver<HitNPCContainer>, IFactReceiver<DeadNPCContainer>
{
    /// <summary>Seconds from one cry to the next, so that a burst of shots is one.</summary>
    private const float Breath = 0.9f, RoarBreath = 2.5f;

    /// <summary>Share of his health that the hero must lose within a moment for them to groan.</summary>
    private const float HardBlow = 0.12f;

    /// <summary>Share of the way to the hero that the spotlight covers in a second.</summary>
    private const float SpotSpeed = 4;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private ArenaStands? stands;
    private FollowSpot? spot;
    private Vector3 lit;
    private double quietUntil;
    private float loudest, healthBefore;

    public void PostResolved() => loadSceneManager.OnLocation(_ =>
    {
        stands = World.Scenes.FindComponent<ArenaStands>();
        spot = World.Scenes.FindComponent<FollowSpot>();
    });

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.IsPlayerKill && !data.NPCWasDie) Cry("Arena/Blow", 0.35f, Breath);
    }

    public void ReceiveEvent(DeadNPCContainer data) => Cry("Arena/Roar", 1, RoarBreath);

    protected override void OnFrame()
    {
        if (stands == null) return;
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
