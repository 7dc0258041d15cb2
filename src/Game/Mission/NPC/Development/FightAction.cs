using System.Collections;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.NPC.Development;

/// <summary>
/// The script action that fights like a plain player: it turns to the nearest enemy, walks until the weapon reaches him, and attacks. From most blows that
/// are drawn back at him it steps away.
/// </summary>
internal sealed class FightAction(PeopleScripting people)
    : FightingAction("fight", "SECONDS [KEY]: aims, attacks and moves until no enemy is left, or none of those whom a quest has marked. "
        + "KEY is another than that of the weapon")
{
    /// <summary>Metres within which he uses a fist, and at most a gun.</summary>
    private const float Reach = 1.4f, GunRange = 25;

    /// <summary>Metres by which the crosshair may be beside an enemy's middle.</summary>
    private const float Aimed = 0.3f;

    /// <summary>Metres within which he steps back from somebody's blow, the seconds before it lands at which he does, and one of how many he overlooks.</summary>
    private const float BlowReach = 2.6f, BackSeconds = 0.32f;
    private const int Overlooked = 3;

    /// <summary>Slope of the view in a fight hand to hand.</summary>
    private const float LevelView = -0.2f;

    /// <summary>Metres from the line of fire within which he spares a friend.</summary>
    private const float Spared = 0.9f;

    /// <summary>Seconds without an enemy after which no more are expected.</summary>
    private const double QuietSeconds = 0.5;

    /// <summary>Seconds without any effect after which he tries it from the side, and for which he goes to each.</summary>
    private const double PatienceSeconds = 3, AsideSeconds = 0.9;

    /// <summary>Seconds without a hit after which he walks up to whom he shoots at in vain, as over the edge of a slope.</summary>
    private const double VainSeconds = 8;

    /// <summary>Share of his health above which he does not mind being shot at.</summary>
    private const float EaseShare = 0.9f;

    /// <summary>Share below which he opens a Plaster Tin, if he has one.</summary>
    private const float HealShare = 0.45f;

    private float lastHealth;
    private Vector3 lastPlace;
    private double lastGain, lastHit;

    /// <summary>Whose blow is about to land, and how many have been.</summary>
    private int? striker;
    private int blows;

    private World World => people.World;
    private double Now => World.Clock.UnscaledNow;

    protected override IEnumerable Fight(CommandWords words)
    {
        double end = Now + words.Number(0), lastSeen = Now;
        lastHit = Now;
        Hands.Blow = words.Count < 2 ? Button.MouseLeft : Buttons.Find(words[1]) ?? throw new CommandException($"There is no key \"{words[1]}\".");
        bool hasMarks = false;
        while (Now - lastSeen < QuietSeconds)
        {
            if (Hands.HasLost) throw new CommandException("The hero has lost the fight.");
            // A talk or a notice may come before the last one has fallen.
            if (World.Clock.Scale > 0 && people.Nearest(people.Enemies) is { } enemy)
            {
                if (Now > end)
                    throw new CommandException($"After {words[0]} seconds {people.Enemies.Count()} are left, "
                        + $"the nearest is {enemy.Info.GetName()} ({enemy.CurrentState}) at {enemy.GetInstancePosition():0}, the hero at {Hands.Place:0}.");
                bool isMarkSeen = people.Enemies.Any(people.IsMarked);
                hasMarks |= isMarkSeen;
                if (isMarkSeen || !hasMarks) lastSeen = Now;
                Attack(enemy);
            }
            else Hands.LetGo();

            yield return null;
        }
    }

    /// <summary>Steps back from a blow that is about to land, and says whether he does.</summary>
    private bool StepsBack()
    {
        var striker = people.Enemies.FirstOrDefault(enemy
            => enemy.Controller.SecondsToHit is > 0 and < BackSeconds && Vector3.Distance(enemy.GetInstancePosition(), Hands.Place) < BlowReach);
        if (striker != null && striker.Id != this.striker) blows++;
        this.striker = striker?.Id;
        if (striker == null || blows % Overlooked == 0) return false;
        var way = PeopleScripting.CentreOf(striker) - Hands.Place;
        if (!Hands.HasGround(-way) || !Hands.HasRoomBehind(striker.GetInstancePosition())) return false;
        Hands.Turn(way.Flat().Unit().WithY(LevelView));
        Hands.Move(ahead: -1);
        Hands.Attack(aims: false, strikes: false);
        return true;
    }

    private void Attack(NPCContainer enemy)
    {
        var (eye, centre, hero) = (Hands.Eye, PeopleScripting.CentreOf(enemy), Hands.Place);
        bool hasGun = Hands.HasGun;
        if (!hasGun && StepsBack()) return;
        bool isSeen = Hands.Sees(centre);
        float reach = hasGun ? Math.Min(GunRange, (Hands.Weapon as IBallistics)?.Shot.MaxRange ?? GunRange) : Reach;
        bool isInRange = isSeen && (centre - hero).Flat().Length() < reach;
        // Nobody runs off a quay after an enemy beyond the basin.
        bool goesStraight = isSeen && (isInRange || Hands.HasGround(centre - hero));
        var way = goesStraight ? centre - eye : Hands.WayRound(centre) ?? centre - eye;
        // Fists need no crosshair, and nobody who boxes looks at the ground.
        float miss = Hands.Turn(hasGun ? way : way.Flat().Unit().WithY(LevelView));
        // Whoever covers himself is about to strike, and open then.
        bool isGuarded = !hasGun && Hands.Blow == Button.MouseLeft && people.IsGuarded(enemy);
        bool isFriendInWay = hasGun && people.Friends.Any(friend => IsBetween(hero, centre, friend.GetInstancePosition()));
        bool isOnTarget = !hasGun || (!isFriendInWay && (Hands.WindsUp || float.DegreesToRadians(miss) * Vector3.Distance(eye, centre) < Aimed));
        float health = people.Enemies.Sum(other => other.Status.CurrentHP);
        if (health != lastHealth) lastHit = Now;
        if (health != lastHealth || Vector3.Distance(hero, lastPlace) > 1) (lastHealth, lastPlace, lastGain) = (health, hero, Now);
        // Something stands before his feet or his muzzle, or he stands too well in theirs.
        bool sidesteps = isFriendInWay || Now - lastGain > PatienceSeconds || (isInRange && hasGun && Hands.HealthShare < EaseShare);
        Hands.Heal(HealShare);
        bool comesCloser = !isInRange || Now - lastHit > VainSeconds;
        Hands.Move(ahead: comesCloser && miss < 45 && Hands.HasGround(Hands.View) ? 1 : 0, sidesteps ? AsideSeconds : 0);
        Hands.Attack(aims: isInRange && hasGun, strikes: isInRange && isOnTarget && !isGuarded);
    }

    private static bool IsBetween(Vector3 from, Vector3 to, Vector3 place)
    {
        var (way, side) = ((to - from).Flat(), (place - from).Flat());
        float along = Vector3.Dot(side, way.Unit());
        return along > 0 && along < way.Length() && (side - way.Unit() * along).Length() < Spared;
    }
}
