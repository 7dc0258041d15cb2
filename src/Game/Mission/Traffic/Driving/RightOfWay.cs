using Halyard.Game.Mission.Traffic.Roads;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// Who may cross. A car asks for its whole passage through a junction before it enters, and gets it once nobody holds a link that touches
/// it; so no two ever stand in each other's way. Whoever has waited longer goes first.
/// </summary>
public sealed class RightOfWay
{
    private readonly List<Claim> claims = [];

    public Claim Join(LaneWay way)
    {
        claims.Add(new(way));
        return claims[^1];
    }

    public void Leave(Claim claim) => claims.Remove(claim);

    /// <summary>Asks for the way up to a place. A refused claim keeps its turn until it is withdrawn.</summary>
    public bool Ask(Claim claim, float until, double now)
    {
        (claim.WantedUntil, claim.WaitsSince) = (until, Math.Min(claim.WaitsSince, now));
        var stretches = claim.Way.Stretches;
        for (int i = 0; i < stretches.Count && stretches[i].End <= until; i++)
        {
            if (stretches[i].End <= claim.HeldUntil || stretches[i].Rivals.Length == 0) continue;
            foreach (var other in claims)
                if (other != claim && other.Covers(stretches[i].Rivals, withWish: other.WaitsSince < claim.WaitsSince)) return false;
        }
        claim.HeldUntil = until;
        claim.Withdraw();
        return true;
    }

    /// <summary>What one car holds of its way, and what it waits for.</summary>
    public sealed class Claim(LaneWay way)
    {
        public LaneWay Way => way;

        public float HeldUntil { get; set; }

        internal float WantedUntil { get; set; }

        internal double WaitsSince { get; set; } = double.PositiveInfinity;

        public void Withdraw() => WaitsSince = double.PositiveInfinity;

        internal bool Covers(LaneLink[] links, bool withWish)
        {
            float until = withWish ? WantedUntil : HeldUntil;
            for (int i = 0; i < way.Stretches.Count && way.Stretches[i].End <= until; i++)
                if (Array.IndexOf(links, way.Stretches[i].Link) >= 0) return true;
            return false;
        }
    }
}
