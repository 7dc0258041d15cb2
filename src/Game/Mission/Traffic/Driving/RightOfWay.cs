using Halyard.City.Paths;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// Reservations of junctions. A car asks for its whole passage before it enters, and gets it once nobody holds a link that conflicts with it; so no
/// two ever block each other. Whoever has waited longer goes first, but never overtakes for that. As long as he can't go yet, others may use the junction
/// for a while.
/// </summary>
public sealed class RightOfWay
{
    private const int UsualStretches = 16;

    /// <summary>
    /// Seconds after which a waiting car keeps the junction free for itself, also while others still hold it. If each did so at once, they would all cross it one
    /// by one.
    /// </summary>
    private const double LongWait = 10;

    private readonly List<Claim> claims = [];

    /// <summary>Lists of ways that have ended. PERF: in a fast drive five new cars come in each second.</summary>
    private readonly Stack<List<LaneWay.Stretch>> spare = [];

    /// <summary>Whoever hoots speaks for all who wait, until then.</summary>
    public double QuietUntil { get; set; }

    public Claim Join(LaneWay way)
    {
        claims.Add(new(way));
        return claims[^1];
    }

    /// <summary>Ends a car's claim and its way, which nobody may follow any more.</summary>
    public void Leave(Claim claim)
    {
        if (claims.Remove(claim)) spare.Push(claim.Way.Stretches);
    }

    /// <summary>An empty list for a new way.</summary>
    public List<LaneWay.Stretch> FindStretches()
    {
        if (!spare.TryPop(out var stretches)) return new(UsualStretches);
        stretches.Clear();
        return stretches;
    }

    /// <summary>Asks for the way up to a place. A refused claim keeps its turn.</summary>
    public bool Ask(Claim claim, float until, double now)
    {
        (claim.WantedUntil, claim.WaitsSince) = (until, Math.Min(claim.WaitsSince, now));
        if (IsBarred(claim, now, mindsWishes: true)) return false;
        claim.Take(until);
        return true;
    }

    /// <summary>Whether another car holds what a car wants, or has waited longer for it.</summary>
    private bool IsBarred(Claim claim, double now, bool mindsWishes)
    {
        var stretches = claim.Way.Stretches;
        for (int i = 0; i < stretches.Count && stretches[i].End <= claim.WantedUntil; i++)
        {
            var rivals = stretches[i].Rivals;
            if (stretches[i].End <= claim.HeldUntil || rivals.Length == 0) continue;
            foreach (var other in claims)
            {
                if (other == claim || other.Follows(claim)) continue;
                if (other.Covers(rivals, withWish: false)) return true;
                if (mindsWishes && other.WaitsSince < claim.WaitsSince && other.Covers(rivals, withWish: true) && HasTurn(other, now)) return true;
            }
        }
        return false;
    }

    /// <summary>Whether others have to let a waiting car go first.</summary>
    private bool HasTurn(Claim claim, double now) => now - claim.WaitsSince >= LongWait || !IsBarred(claim, now, mindsWishes: false);

    /// <summary>The links that one car holds, and those it waits for.</summary>
    public sealed class Claim(LaneWay way)
    {
        private (float HeldUntil, double WaitsSince) before;

        public LaneWay Way => way;

        /// <summary>How far the nose of the car has come.</summary>
        public float Nose { get; set; }

        public float HeldUntil { get; set; }

        internal float WantedUntil { get; set; }

        internal double WaitsSince { get; set; } = double.PositiveInfinity;

        internal void Take(float until)
        {
            (before, HeldUntil, WaitsSince) = ((HeldUntil, WaitsSince), until, double.PositiveInfinity);
            Withdraw();
        }

        /// <summary>Gives the junction back for a car that had to stop before it after all. Its turn comes again.</summary>
        public void GiveBack() => (HeldUntil, WaitsSince) = before;

        /// <summary>Gives back what lies beyond a place, for a car that stands in the midst of a junction: others may get through where it does not.</summary>
        public void GiveBackBeyond(float place) => HeldUntil = MathF.Min(HeldUntil, place);

        /// <summary>Lets others go first, since the car could not drive now. Its turn does not get lost by that.</summary>
        public void Withdraw() => WantedUntil = float.NegativeInfinity;

        /// <summary>Whether another car drives before it on its own way, so that nothing it holds beyond can be used first.</summary>
        internal bool Follows(Claim other)
        {
            var (link, _, end, _, _) = other.Way.StretchAt(other.Nose);
            for (int i = 0; i < way.Stretches.Count; i++)
                if (way.Stretches[i].Link == link) return way.Stretches[i].End - Nose > end - other.Nose;
            return false;
        }

        internal bool Covers(LaneLink[] links, bool withWish)
        {
            float until = withWish ? MathF.Max(WantedUntil, HeldUntil) : HeldUntil;
            for (int i = 0; i < way.Stretches.Count && way.Stretches[i].End <= until; i++)
                if (Array.IndexOf(links, way.Stretches[i].Link) >= 0) return true;
            return false;
        }
    }
}
