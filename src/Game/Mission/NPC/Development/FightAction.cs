using System.Collections;
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Development;

/// <summary>
/// The script action that fights like a plain player: it turns to the nearest enemy, walks until the weapon reaches him, and attacks.
/// </summary>
internal sealed class FightAction(PeopleScripting people)
    : ScriptAction("fight", "SECONDS [KEY]: aims, attacks and moves until no enemy is left, or none of those whom a quest has marked. KEY is another than that of the weapon"), ISubBean
{
    /// <summary>Metres within which he uses a fist, and at most a gun.</summary>
    private const float Reach = 1.4f, GunRange = 25;

    /// <summary>Metres by which the crosshair may be beside an enemy's middle.</summary>
    private const float Aimed = 0.3f;

    /// <summary>Seconds for which the button stays down, and of a whole click: some weapons want a new press for each shot.</summary>
    private const double PressSeconds = 0.5, ClickSeconds = 0.56;

    /// <summary>Seconds without an enemy after which no more are expected.</summary>
    private const double QuietSeconds = 0.5;

    /// <summary>Seconds without any effect after which he tries it from the side, and for which he goes to each.</summary>
    private const double PatienceSeconds = 3, AsideSeconds = 0.9;

    /// <summary>Share of his health above which he does not mind being shot at.</summary>
    private const float EaseShare = 0.9f;

    /// <summary>Share below which he opens a Plaster Tin, if he has one.</summary>
    private const float HealShare = 0.45f;

    private const string MedKit = "Item/SmallMedkit";

    [Inject] private ScriptHands hands = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager weaponManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private readonly List<Vector3> way = [];
    private Button blow;
    private float lastHealth;
    private Vector3 lastPlace;
    private double lastGain;

    private Engine.World World => people.World;
    private double Now => World.Clock.UnscaledNow;

    public override IEnumerable Play(CommandWords words)
    {
        double end = Now + words.Number(0), lastSeen = Now;
        blow = words.Count < 2 ? Button.MouseLeft : Buttons.Find(words[1]) ?? throw new CommandException($"There is no key \"{words[1]}\".");
        bool hasMarks = false;
        try
        {
            while (Now - lastSeen < QuietSeconds)
            {
                if (playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) throw new CommandException("The hero has lost the fight.");
                // A talk or a notice may come before the last one has fallen.
                if (World.Clock.Scale > 0 && people.Nearest(people.Enemies) is { } enemy)
                {
                    if (Now > end) throw new CommandException($"After {words[0]} seconds {people.Enemies.Count()} are left, the nearest is {enemy.Info.GetName()} ({enemy.CurrentState}) at {enemy.GetInstancePosition():0}, the hero at {hands.HeroPlace:0}.");
                    bool isMarkSeen = people.Enemies.Any(people.IsMarked);
                    hasMarks |= isMarkSeen;
                    if (isMarkSeen || !hasMarks) lastSeen = Now;
                    Attack(enemy);
                }
                else Press(walks: false, aims: false, attacks: false);

                yield return null;
            }
        }
        finally
        {
            Press(walks: false, aims: false, attacks: false);
            hands.Press(Button.Digit4, false);
        }
    }

    private void Attack(NPCContainer enemy)
    {
        var (ray, centre, hero) = (cameraManager.GetShootRay(), PeopleScripting.CentreOf(enemy), hands.HeroPlace);
        var weapon = weaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        bool hasGun = blow == Button.MouseLeft && weapon?.HasRange() == true;
        bool isSeen = !World.Physics.IsBlocked(hero + Vector3.UnitY * 1.4f, centre, MissionLayers.Cover(World.Layers));
        bool isInRange = isSeen
            && (centre - hero).Flat().Length() < (hasGun ? Math.Min(GunRange, (weapon as IBallistics)?.MaxRange ?? GunRange) : Reach);
        // Where there are ways he follows them round what hides the enemy.
        bool goesRound = !isSeen && World.Navigation[NavigationKinds.People].FindPath(hero, centre, way) != PathResult.None && way.Count > 1;
        float miss = hands.TurnView(ray.Direction, goesRound ? (way[1] - hero).Flat() : centre - ray.Origin).Length();
        bool isOnTarget = !hasGun || float.DegreesToRadians(miss) * Vector3.Distance(ray.Origin, centre) < Aimed;
        float health = people.Enemies.Sum(other => other.Status.CurrentHP);
        if (health != lastHealth || Vector3.Distance(hero, lastPlace) > 1) (lastHealth, lastPlace, lastGain) = (health, hero, Now);
        // Something stands before his feet or his muzzle, or he stands too well in theirs.
        bool sidesteps = Now - lastGain > PatienceSeconds || (isInRange && hasGun && playerManager.GetPlayerHP() < EaseShare * playerManager.GetPlayerMaxHP());
        hands.Press(Button.Digit4, playerManager.GetPlayerHP() < HealShare * playerManager.GetPlayerMaxHP() && storageManager.GetItemCount(MedKit) > 0 && Now % 1 < 0.1);
        Press(walks: !isInRange && miss < 45, aims: isInRange && hasGun, attacks: isInRange && isOnTarget && Now % ClickSeconds < PressSeconds,
            aside: !sidesteps ? null : Now % (2 * AsideSeconds) < AsideSeconds ? Button.A : Button.D);
    }

    private void Press(bool walks, bool aims, bool attacks, Button? aside = null)
    {
        hands.Press(Button.W, walks);
        hands.Press(Button.A, aside == Button.A);
        hands.Press(Button.D, aside == Button.D);
        hands.Press(Button.MouseRight, aims);
        hands.Press(blow, attacks);
    }
}
