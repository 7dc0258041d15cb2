/*
 * Names the occasions for adverts as strings of the kind that IAdsManager takes as adsPlacement
 * and AdsManager passes on to analytics.
 */
namespace Halyard.Game.Global.Adverts;

/// <summary>Names of the placements of interstitials, for analytics.</summary>
public static class InterstitialAdsPlacements
{
    /// <summary>
    /// Each value is the constant's own name through nameof, so renaming a constant also changes
    /// what analytics receives.
    /// </summary>
    public const string StartQst = nameof(StartQst), DialogQst = nameof(DialogQst), Resurrect = nameof(Resurrect), OpenShop = nameof(OpenShop),
        OpenSkill = nameof(OpenSkill), CasFortune = nameof(CasFortune), GamFortune = nameof(GamFortune);
}

/// <summary>Names of the placements of rewarded adverts, for analytics.</summary>
public static class RewardedAdsPlacements
{
    /// <summary>
    /// These too take their values from their names, so a rename splits the figures of a placement.
    /// </summary>
    public const string DTaskRplc = nameof(DTaskRplc), CureMate = nameof(CureMate), IapView = nameof(IapView), DblCasino = nameof(DblCasino),
        DblFortune = nameof(DblFortune), DblQuest = nameof(DblQuest), DblActiv = nameof(DblActiv), DblChallenge = nameof(DblChallenge),
        DontDie = nameof(DontDie), Bribe = nameof(Bribe), AidKit = nameof(AidKit), Stamina = nameof(Stamina), ReduceTime = nameof(ReduceTime);
}
