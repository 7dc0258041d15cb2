using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Hud.Tips;

/// <summary>The tips. Each name is the key of the tip's text.</summary>
public static class TipType
{
    public const string FirstLevelUP = "GameTips/FirstLevelUP", BribePolice = "GameTips/BribePolice";
    public const string Heal = "GameTips/Heal", ZeroAmmo = "GameTips/ZeroAmmo";

    /// <summary>The words of <see cref="Heal"/> for a player whose kits never use themselves.</summary>
    public const string HealByHand = "GameTips/HealByHand";

    /// <summary>What the sign over a boss means whose guard is down.</summary>
    public const string OpenBoss = "GameTips/OpenBoss";

    /// <summary>Why blows at a boss hardly hurt him.</summary>
    public const string GuardedBoss = "GameTips/GuardedBoss";

    /// <summary>What the sign over somebody means who is about to strike.</summary>
    public const string Striker = "GameTips/Striker";

    /// <summary>Why he fights by himself while the player holds the key to aim without a gun.</summary>
    public const string Fists = "GameTips/Fists";

    /// <summary>How to get through somebody's guard, with or without a kick.</summary>
    public const string Guard = "GameTips/Guard", GuardKick = "GameTips/GuardKick";

    /// <summary>What the shield over himself means, and that he ducks without a key.</summary>
    public const string Cover = "GameTips/Cover";

    /// <summary>What helps against gunmen who have him in the open.</summary>
    public const string TakeCover = "GameTips/TakeCover";

    /// <summary>How to carry things with a kinetic weapon.</summary>
    public const string Porter = "GameTips/Porter";

    /// <summary>Why the police do nothing during a quest.</summary>
    public const string Lenience = "Wanted/Quest";

    /// <summary>What counts in a chase.</summary>
    public const string Chase = "GameTips/Chase";

    /// <summary>What a quest has brought into the shop; a tip of its own for each item.</summary>
    public const string InShop = "GameTips/InShop";

    /// <summary>Where the story goes on; a tip of its own for each chapter, and one without a chapter after the last.</summary>
    public const string Story = "GameTips/Story";

    /// <summary>The words of <see cref="Story"/> for whoever has not seen any of it yet.</summary>
    public const string StoryBegins = "GameTips/StoryBegins";

    /// <summary>What skill points are for, and where they are spent, for whoever never had the time for the sign of a new level.</summary>
    public const string Skills = "GameTips/Skills";

    /// <summary>The first lessons in a few words, for whoever has left out the tutorial.</summary>
    public const string Walk = "Lesson/Move", Strike = "Lesson/Fight", Shoot = "Lesson/Shoot", Draw = "Lesson/Weapons";

    /// <summary>How to find one's way, how to get there sooner than on foot, and how to open a chest.</summary>
    public const string Map = "GameTips/Map", Ride = "GameTips/Ride", Chest = "GameTips/Chest";

    /// <summary>The words of <see cref="Ride"/> for whoever has driven before.</summary>
    public const string Travel = "GameTips/Travel";

    /// <summary>How he gets about on his own.</summary>
    public const string Sprint = "GameTips/Sprint", Swim = "GameTips/Swim", Wall = "GameTips/Wall", Climb = "GameTips/Climb", Rope = "GameTips/Rope",
        Fall = "GameTips/Fall", Glide = "GameTips/Glide", Fly = "GameTips/Fly";

    /// <summary>How to get out of the water below a quay.</summary>
    public const string WayOut = "GameTips/WayOut";

    /// <summary>How to drive at all, for whoever has left out the lesson.</summary>
    public const string Drive = "Lesson/Drive";

    /// <summary>How to steer a vehicle.</summary>
    public const string Car = "GameTips/Car", Motorbike = "GameTips/Motorbike", Helicopter = "GameTips/Helicopter", Plane = "GameTips/Plane",
        Tank = "GameTips/Tank", Strider = "GameTips/Strider", Submarine = "GameTips/Submarine";

    /// <summary>How to get away from what a car can't push aside.</summary>
    public const string Reverse = "GameTips/Reverse";

    /// <summary>How to change one's shape.</summary>
    public const string Robot = "GameTips/Robot", Mutant = "GameTips/Mutant", Swimmer = "GameTips/Swimmer";
}

/// <summary>A tip that is shown only once.</summary>
/// <param name="applies">False while the key that it names would do nothing or something else.</param>
/// <param name="subject">Text key of the thing that it is about, if it can be about several.</param>
/// <param name="teaches">
/// The action of the key bindings that it teaches. Such a tip comes by itself as soon as it applies, unless the player has found the key.
/// </param>
/// <param name="situation">The set of key bindings to which that action belongs.</param>
/// <param name="passes">Whether it is about something that passes. Such a tip has to be asked for in every frame, and comes and goes with it.</param>
/// <param name="words">Key of its text, if that depends on the player's settings.</param>
public sealed class BaseTip(
    string tipName, Func<bool>? applies = null, string? subject = null, string? teaches = null, string situation = KeySituations.Foot,
    bool passes = false, Func<string>? words = null)
{
    public string? Subject => subject;

    public bool Passes => passes;

    /// <summary>Time at which it was last asked for.</summary>
    public double AskedAt { get; set; } = double.NegativeInfinity;

    /// <summary>Key of the saved flag that it is still to be shown.</summary>
    public string Flag => subject == null ? tipName : $"{tipName}/{subject}";

    /// <summary>True until the player has seen it.</summary>
    public bool ShouldActivate { get; private set; }

    public string? Teaches => teaches;

    public string Situation => situation;

    /// <summary>Whether the player has used the action that it teaches.</summary>
    public bool IsKnown { get; set; }

    /// <summary>Whether it would help right now, though no control mode asks for it.</summary>
    public bool IsDue => teaches != null && !IsKnown && Applies;

    public bool Applies => applies?.Invoke() ?? true;

    public string Words => words?.Invoke() ?? tipName;

    public string GetTipName() => tipName;

    public void Init(bool needShow) => ShouldActivate = needShow;

    public void CloseTip() => ShouldActivate = false;
}
