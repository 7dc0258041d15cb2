/*
 * Gathers deeds between two updates, as lists where a challenge must look at each one and as
 * counters where the number is enough. ChallengeManager fills it, the runs read it, and the
 * manager then empties it.
 */
using Halyard.Game.Content;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Quest.Challenges;

/// <summary>Changes of the counted statistics since the last update.</summary>
internal sealed class ChallengeContext
{
    public List<(string NpcType, FractionType Fraction)> Beaten { get; } = [];
    public List<KickObjectContainer> Kicks { get; } = [];
    public List<RopeShootTargetContainer> RopeShots { get; } = [];
    public int DestroyedVehicles { get; set; }
    public int ImpactLandingKills { get; set; }
    public int KnockDowns { get; set; }
    public int Thefts { get; set; }

    /// <summary>
    /// Empties the lists in place, since all runs hold this same object.
    /// </summary>
    public void ClearAll()
    {
        Beaten.Clear();
        Kicks.Clear();
        RopeShots.Clear();
        DestroyedVehicles = ImpactLandingKills = KnockDowns = Thefts = 0;
    }
}
