using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>
/// What one of several attackers does until his turn comes: he circles his enemy, beckons to him, and now and then starts a blow that he does not mean.
/// With bare hands he also puts the other foot ahead, cheers his mates on, and strikes the air.
/// </summary>
internal sealed class WaitingGame
{
    /// <summary>Seconds for which he goes one way, and stands.</summary>
    private const float ShortestWalk = 0.8f, LongestWalk = 2, Rest = 0.25f;

    /// <summary>Seconds of a gesture, and those of a feint: in, and out again.</summary>
    private const float GestureSeconds = 1.25f, FeintSeconds = 0.6f, StepInSeconds = 0.28f;

    private const float FeintChance = 0.3f, GestureChance = 0.5f, ShiftChance = 0.5f;

    private static readonly string[] Gestures = ["Beckon", "Dare"], GesturesOfFists = ["Beckon", "Dare", "Cheer", "IdleHips"];
    private static readonly string[] Feints = ["Feint"], FeintsOfFists = ["Feint", "PunchLeft", "PunchRight"];

    private double since = double.NegativeInfinity, until = double.NegativeInfinity;
    private int way;
    private bool feints;

    /// <summary>Which way he steps: 1 toward his enemy or to the right, -1 back or to the left.</summary>
    public int Ahead { get; private set; }
    public int Aside { get; private set; }

    /// <summary>The clip that he shows with his arms; none while he only keeps his guard.</summary>
    public string? Gesture { get; private set; }

    /// <summary>Whether he holds his other fist ahead.</summary>
    public bool IsShifted { get; private set; }

    /// <summary>Goes on for one physics step.</summary>
    /// <param name="now">The time.</param>
    /// <param name="random">Chooses what he does next.</param>
    /// <param name="looks">Chooses what that looks like, which leads him nowhere else.</param>
    /// <param name="side">The side to which others leave him room; 0 where he is free.</param>
    /// <param name="hasFists">Whether his hands are bare.</param>
    /// <returns>Whether he begins to show his enemy what he thinks of him.</returns>
    public bool Play(double now, RandomSource random, RandomSource looks, int side, bool hasFists)
    {
        bool taunts = false;
        if (side != 0) way = side;
        if (now >= until)
        {
            bool hasWalked = Gesture == null && Aside != 0;
            (Gesture, Aside, feints) = (null, 0, false);
            (since, until) = (now, now + Rest);
            if (!hasWalked)
            {
                if (way == 0 || random.Chance(0.4f)) way = way > 0 ? -1 : 1;
                (Aside, until) = (way, now + random.Range(ShortestWalk, LongestWalk));
                if (hasFists && looks.Chance(ShiftChance)) IsShifted = !IsShifted;
            }
            else if (random.Chance(FeintChance)) (Gesture, until, feints) = (looks.Pick(hasFists ? FeintsOfFists : Feints), now + FeintSeconds, true);
            else if (random.Chance(GestureChance))
                (Gesture, until, taunts) = (random.Pick(hasFists ? GesturesOfFists : Gestures), now + GestureSeconds, true);
        }

        Ahead = !feints ? 0 : now - since < StepInSeconds ? 1 : -1;
        return taunts;
    }

    /// <summary>Goes on to one side, since something lies on the other.</summary>
    public void GoTo(int side)
    {
        way = side;
        if (Aside != 0) Aside = side;
    }

    /// <summary>Ends it, since he strikes or is struck.</summary>
    public void End() => (Gesture, Ahead, Aside, IsShifted, feints, until) = (null, 0, 0, false, false, double.NegativeInfinity);
}
