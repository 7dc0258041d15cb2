using System.Collections;
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Scripting;

/// <summary>
/// Steers the hero on foot, with W, Shift and the mouse or a gamepad: over long distances along the pavements, and nearby by the navmesh.
/// </summary>
internal sealed class Walker(ScriptHands hands, ICameraManager camera, IPlayerManager player, KnownStairs stairs)
{
    /// <summary>Metres within which the goal, a point of the pavement and a corner of the mesh are reached.</summary>
    public const float AtGoal = 1.2f;
    private const float AtPoint = 2.5f, AtCorner = 0.6f;

    /// <summary>Metres to a goal for which nobody looks for a pavement, and for which nobody sprints.</summary>
    private const float Near = 40, Close = 6;

    /// <summary>Metres by which a goal is on another floor, and at most above that floor. A mark may hang over the roof of a lorry.</summary>
    private const float Storey = 4;

    /// <summary>Degrees between view and way up to which he walks on while turning.</summary>
    private const float WalkingGap = 35;

    /// <summary>Seconds without gaining a metre after which he is stuck, and those for which he dodges then.</summary>
    private const double Patience = 1.5, Dodge = 0.7;

    /// <summary>Seconds beside a goal after which he is there: a long car keeps him further from its middle than he would like.</summary>
    private const double Beside = 8;

    private const double RethinkSeconds = 0.25;

    /// <summary>Shares of his stamina at which he stops and starts sprinting, so that he arrives with some left.</summary>
    private const float Tired = 0.4f, Rested = 0.9f;

    private readonly Queue<Vector3> pavement = [];
    private readonly List<Vector3> corners = [];

    /// <summary>The stairs to the floor of his goal, from their foot on.</summary>
    private IReadOnlyList<Vector3>? flight;

    /// <summary>The point of the stairs that comes next.</summary>
    private int step;
    private double nextThought, dodgeEnd;
    private (Vector3 Place, double Time) lastGain;
    private Button side = Button.A;
    private bool sprints;

    private double Now => hands.Clock.Now;

    /// <param name="reach">Metres within which he is there.</param>
    public IEnumerable Walk(Func<Vector3> goal, float reach)
    {
        if (DistanceTo(goal()) > Near && hands.World.Scenes.FindComponent<RoadNetwork>() is { } roads)
            foreach (var point in RoadRoute.Find(roads.PedestrianMap, hands.HeroPlace, goal())) pavement.Enqueue(point.Point);
        lastGain = (hands.HeroPlace, Now);
        double away = Now;
        try
        {
            for (var end = goal(); IsBelow(end) || DistanceTo(end) > reach; end = goal())
            {
                var look = camera.GetLookDirection().Flat();
                float gap = hands.TurnView(look, (NextCorner(end) - hands.HeroPlace).Flat()).X;
                hands.Press(Button.W, Math.Abs(gap) < WalkingGap);
                float stamina = player.GetPlayerStamina() / player.GetPlayerMaxStamina();
                sprints = DistanceTo(end) > Close && stamina > (sprints ? Tired : Rested);
                hands.Press(Button.Shift, sprints);
                GetUnstuck();
                if (flight != null || DistanceTo(end) > AtPoint) away = Now;
                if (Now - away > Beside) yield break;
                yield return null;
            }
        }
        finally
        {
            foreach (var key in (Button[])[Button.W, Button.Shift, Button.Space, side]) hands.Press(key, false);
        }
    }

    /// <summary>Whether stairs lead from here up to his goal. He leaves them at their last step, not where he first sees over it.</summary>
    private bool IsBelow(Vector3 goal)
    {
        bool hasFloor = goal.Y - hands.HeroPlace.Y > Storey
            && hands.World.Physics.IsBlocked(goal, goal - Vector3.UnitY * Storey, MissionLayers.FixedGround(hands.World.Layers));
        if (hasFloor && flight == null) (flight, step) = (stairs.Find(hands.HeroPlace, goal), 0);
        else if (flight is [.., var top] && (Vector3.Distance(top, hands.HeroPlace) < AtGoal || MathF.Abs(top.Y - goal.Y) > Storey)) flight = null;
        return flight != null;
    }

    private Vector3 NextCorner(Vector3 goal)
    {
        while (pavement.TryPeek(out var point) && DistanceTo(point) < AtPoint)
        {
            pavement.Dequeue();
            corners.Clear();
        }
        var next = pavement.Count > 0 ? pavement.Peek() : goal.WithY(hands.HeroPlace.Y);
        if (flight != null && pavement.Count == 0)
        {
            if (flight[step].Y - hands.HeroPlace.Y > Storey / 2) step = 0;
            step = Math.Max(step, KnownStairs.NextPoint(flight, hands.HeroPlace));
            while (step < flight.Count - 1 && DistanceTo(flight[step]) < AtCorner) step++;
            if (step > 0) return flight[step];
            next = flight[0];
        }
        if (corners.Count == 0 || Now >= nextThought)
        {
            nextThought = Now + RethinkSeconds;
            if (hands.World.Navigation[0].FindPath(hands.HeroPlace, next, corners, reach: 3) != PathResult.Complete) corners.Clear();
            corners.Add(next);
        }
        while (corners.Count > 1 && DistanceTo(corners[0]) < AtCorner) corners.RemoveAt(0);
        return corners[0];
    }

    private void GetUnstuck()
    {
        // Whoever climbs a wall gets on, too, and would let go of it with a jump.
        if (DistanceTo(lastGain.Place) > 1 || MathF.Abs(hands.HeroPlace.Y - lastGain.Place.Y) > Storey / 2) lastGain = (hands.HeroPlace, Now);
        bool isStuck = Now - lastGain.Time > Patience;
        if (isStuck) (side, dodgeEnd, lastGain.Time) = (side == Button.A ? Button.D : Button.A, Now + Dodge, Now);
        hands.Press(Button.Space, isStuck);
        hands.Press(side, Now < dodgeEnd);
    }

    private float DistanceTo(Vector3 place) => (place - hands.HeroPlace).Flat().Length();
}
