using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Composes the picture of a fight hand to hand: the camera moves aside and back until the hero and his opponents stand in the middle, and turns
/// calmly toward those who have got out of sight.
/// </summary>
internal sealed class FightFraming
{
    /// <summary>Seconds in which the composition comes and goes, and the time constant with which it follows the fighters.</summary>
    private const float FadeSeconds = 0.6f, Lag = 0.35f;

    /// <summary>Share of the picture's middle that belongs to the hero and his first opponent; the rest belongs to all.</summary>
    private const float ShareOfFirst = 0.65f;

    /// <summary>Metres to either side at which an opponent no longer draws the camera along, and that it moves at most.</summary>
    private const float Widest = 1.8f, MostAside = 1.4f;

    /// <summary>The least angle between the hero and his first opponent, in radians as the camera sees it, or his back would hide him.</summary>
    private const float LeastGap = 0.17f;

    /// <summary>Metres to the left of the hero from which on the camera passes his first opponent on that side.</summary>
    private const float SwitchAside = 0.3f;

    /// <summary>Metres that the camera keeps from whoever stands before it, and those that it draws back for that at most.</summary>
    private const float LensRoom = 2.3f, MostBack = 1.5f;

    /// <summary>
    /// Metres from the hero to the camera at least, and those by which it stands higher: from there one sees over his shoulders whom he strikes, on whatever
    /// side of him that one is.
    /// </summary>
    private const float LeastDistance = 3.4f, BrawlRise = 0.75f;

    /// <summary>
    /// Metres by which the camera draws back and rises before a crowd, the number of opponents that is one, and the time constant with which it does so: one
    /// who comes or falls must not move the picture.
    /// </summary>
    private const float CrowdBack = 1, CrowdRise = 0.9f, Crowd = 4, CrowdLag = 0.8f;

    /// <summary>Metres behind the hero's head at which the view is aimed down.</summary>
    private const float CrowdDepth = 2;

    /// <summary>Half the width of the picture, at a metre from the camera, into which all opponents shall fit.</summary>
    private const float HalfWidth = 0.6f;

    /// <summary>Degrees to either side of the view at which the first opponent is well seen, and the others.</summary>
    private const float FirstInSight = 100, InSight = 120;

    /// <summary>Degrees from the middle of the picture within which the first opponent stays, and how much each beyond them counts against one out of sight.</summary>
    private const float FirstInPicture = 15, WeightInPicture = 0.5f;

    /// <summary>Degrees a second of a turn at most, for each degree that is missing, and by which this grows in a second.</summary>
    private const float FastestTurn = 25, TurnPerDegree = 1.2f, TurnGain = 90;

    /// <summary>Times as fast as it turns while all opponents stand between camera and hero, and metres to either side within which they do.</summary>
    private const float Hurry = 1.55f, Between = 1;

    private readonly List<Vector3> opponents = [];

    /// <summary>The same as the camera sees them from above: metres to the right of the hero, and ahead of him.</summary>
    private readonly List<Vector2> seen = [];

    /// <summary>The camera's own place, given in the same way.</summary>
    private Vector2 lens;
    private bool mayTurn, isStriking, hasGun;

    /// <summary>Metres to the right of the hero at which the camera stands without a fight.</summary>
    private float usualAside;
    private float share, turnSpeed, aside, back, crowd;

    /// <summary>Whether there are opponents.</summary>
    public bool IsOn => opponents.Count > 0;

    /// <summary>Whether there are opponents, or the camera is still on its way back from a fight.</summary>
    public bool IsShown => share > 0;

    /// <summary>Where the one stands whom he strikes, if any.</summary>
    public Vector3? Struck => IsOn && isStriking ? opponents[0] : null;

    /// <summary>Metres by which the camera stands higher than without a fight.</summary>
    public float Rise => Shown * BrawlRise + crowd * CrowdRise;

    private float Shown => Numbers.SmoothStep(0, 1, share);

    /// <summary>Names the opponents, first the one whom he strikes. Without any the camera returns to its usual place.</summary>
    /// <param name="places">Where they stand.</param>
    /// <param name="turnsView">Whether the view may turn toward them.</param>
    /// <param name="strikes">Whether he strikes the first of them, who stands and then stays away from the edge of the picture.</param>
    /// <param name="mayAim">Whether he has a gun in his hand. The camera then stays over his shoulder, or the crosshair would leave them as he raises it.</param>
    public void Show(List<Vector3> places, bool turnsView, bool strikes, bool mayAim = false)
    {
        opponents.Clear();
        opponents.AddRange(places);
        (mayTurn, isStriking, hasGun) = (turnsView, strikes, mayAim);
    }

    /// <summary>Forgets the last fight at once, after a jump to another place.</summary>
    public void Forget()
    {
        opponents.Clear();
        share = turnSpeed = crowd = 0;
    }

    /// <summary>Follows the fighters for one camera step.</summary>
    /// <param name="hero">Where he stands.</param>
    /// <param name="view">The direction in which the camera looks.</param>
    /// <param name="distance">Metres from him to the camera, without a fight.</param>
    /// <param name="eye">Where walls have left it room.</param>
    /// <param name="leftness">1 where a wall leaves it room only over his left shoulder, else 0; between them on its way.</param>
    /// <param name="isSteered">Whether the player has just looked around, so that the view does not turn by itself.</param>
    /// <param name="deltaTime">Length of the step.</param>
    /// <returns>Degrees by which the view turns right.</returns>
    public float Follow(Vector3 hero, Quaternion view, float distance, Vector3 eye, float leftness, bool isSteered, float deltaTime)
    {
        bool isNew = share == 0;
        share = Numbers.Toward(share, opponents.Count > 0 ? 1 : 0, deltaTime / FadeSeconds);
        crowd += (Math.Clamp((opponents.Count - 1) / (Crowd - 1), 0, 1) - crowd) * Numbers.Approach(CrowdLag, deltaTime);
        if (opponents.Count > 0)
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, view).Flat().Unit();
            var right = Vector3.Cross(Vector3.UnitY, ahead);
            seen.Clear();
            foreach (var opponent in opponents) seen.Add(new(Vector3.Dot(opponent - hero, right), Vector3.Dot(opponent - hero, ahead)));
            float step = isNew ? 1 : Numbers.Approach(Lag, deltaTime);
            aside += (FindAside(distance, leftness) - aside) * step;
            back += (FindBack(distance) - back) * step;
            lens = new(Vector3.Dot(eye - hero, right), Vector3.Dot(eye - hero, ahead));
        }

        float hurry = IsOn && seen.TrueForAll(opponent => opponent.Y < 0 && MathF.Abs(opponent.X) < Between) ? Hurry : 1;
        float wanted = IsOn && mayTurn && !isSteered ? Math.Clamp(FindTurn() * TurnPerDegree, -FastestTurn * hurry, FastestTurn * hurry) : 0;
        turnSpeed = isSteered ? 0 : Numbers.Toward(turnSpeed, wanted, TurnGain * hurry * deltaTime);
        return turnSpeed * deltaTime;
    }

    /// <summary>Blends the usual place of the camera with that for the fight.</summary>
    /// <param name="usual">Metres to the right of his head, and behind it.</param>
    public Vector2 Blend(Vector2 usual)
    {
        usualAside = usual.X;
        return Vector2.Lerp(usual, new(aside, usual.Y + back), Shown) + new Vector2(0, crowd * CrowdBack);
    }

    /// <summary>Turns the view down by as much as the camera has risen over the hero: the less, the closer a wall holds it to him.</summary>
    /// <param name="distance">Metres from his head to the camera.</param>
    public Quaternion LookOver(Quaternion view, float distance)
    {
        float risen = Rise * MathF.Min(distance / LeastDistance, 1);
        return risen == 0 ? view : view * Rotations.Euler(float.RadiansToDegrees(MathF.Atan(risen / (distance + CrowdDepth))), 0, 0);
    }

    private float FindAside(float distance, float leftness)
    {
        if (hasGun) return usualAside;
        var first = seen[0];
        float left = 0, right = 0;
        foreach (var opponent in seen)
        {
            left = MathF.Min(left, MathF.Max(opponent.X, -Widest));
            right = MathF.Max(right, MathF.Min(opponent.X, Widest));
        }

        float middle = Numbers.Lerp(left + right, Math.Clamp(first.X, -Widest, Widest), ShareOfFirst) / 2;
        if (first.Y > 0)
        {
            // Each metre aside parts the two by so much.
            float gain = first.Y / (distance * (distance + first.Y)), gap = first.X / (distance + first.Y) + middle * gain;
            bool isLeft = first.X < Numbers.Lerp(-SwitchAside, SwitchAside, leftness);
            if (isLeft ? gap > -LeastGap : gap < LeastGap) middle += ((isLeft ? -LeastGap : LeastGap) - gap) / MathF.Max(gain, 0.01f);
        }

        return Math.Clamp(middle, -MostAside, Numbers.Lerp(MostAside, 0, leftness));
    }

    private float FindBack(float distance)
    {
        float least = MathF.Max(distance, LeastDistance);
        foreach (var opponent in seen)
        {
            float beside = MathF.Abs(opponent.X - aside);
            least = MathF.Max(least, beside / HalfWidth - opponent.Y);
            if (beside < LensRoom / 2) least = MathF.Max(least, LensRoom - opponent.Y);
        }

        return MathF.Min(least - distance, MostBack);
    }

    /// <summary>The smallest turn that brings all in sight, in degrees.</summary>
    private float FindTurn()
    {
        const int step = 5, most = 150;
        const float costOfDegree = 0.05f;
        float best = 0, leastCost = float.PositiveInfinity;
        for (int turn = -most; turn <= most; turn += step)
        {
            float cost = Math.Abs(turn) * costOfDegree;
            for (int i = 0; i < seen.Count; i++)
            {
                float bearing = float.RadiansToDegrees(MathF.Atan2(seen[i].X, seen[i].Y));
                cost += MathF.Max(0, MathF.Abs(Numbers.TurnBetween(turn, bearing)) - (i == 0 ? FirstInSight : InSight));
            }

            if (isStriking) cost += MathF.Max(0, MathF.Abs(AngleInPicture(turn)) - FirstInPicture) * WeightInPicture;
            if (cost < leastCost) (best, leastCost) = (turn, cost);
        }

        return best;

        // Of the first opponent, from the middle.
        float AngleInPicture(float turn)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
            var place = new Vector2(seen[0].X * cos - seen[0].Y * sin, seen[0].X * sin + seen[0].Y * cos);
            return float.RadiansToDegrees(MathF.Atan2(place.X - lens.X, place.Y - lens.Y));
        }
    }
}
