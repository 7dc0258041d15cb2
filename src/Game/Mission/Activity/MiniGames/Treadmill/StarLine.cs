/*
 * Draws the total as a filling bar with stars at their scores and a flag at the best one. Begin
 * sets the marks and returns the total to 0, and Total then moves the filling; with no scores
 * nothing is drawn.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>The progress bar of the points, with a mark for each star and a flag at the best score.</summary>
internal sealed class StarLine : Visual
{
    private const float Thickness = 26, Star = 52, Flag = 44;

    private int[] scores = [];
    private int total, best;

    public int Total { get => total; set => Set(ref total, value); }

    /// <summary>Stars that are earned already.</summary>
    public int Reached => scores.Count(score => total >= score);

    public void Begin(int[] newScores, int newBest) => (scores, best, total) = (newScores, newBest, 0);

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (scores.Length == 0) return;
        // The last score must be the highest, as it sets the scale unless the best beats it: with
        // 300 and a best of 400, that star sits at three quarters.
        float room = size.X - Star, middle = size.Y / 2, most = Math.Max(scores[^1], best);
        Vector2 from = new(0, middle - Thickness / 2);
        paper.Plate(from, new(room, Thickness), Palette.InkRaised, 6, Metrics.Hem);
        // Never narrower than it is thick, nor longer than the bar once the total passes the
        // scale.
        if (total > 0) paper.Plate(from, new(Math.Max(Thickness, room * Math.Min(1, total / most)), Thickness), Palette.Amber, 6);
        foreach (int score in scores)
            paper.Icon("star", new(room * score / most, middle), Star, total >= score ? Palette.Amber : Palette.Cloth, hem: Metrics.Hem);
        if (best > 0) paper.Icon("flag", new(room * best / most, middle - Thickness), Flag, total > best ? Palette.Amber : Palette.TealPale, hem: Metrics.Hem);
        paper.Text($"{total}", Letters.Label, new(14, middle), total > 0 ? Palette.Ink : Palette.Cloth);
    }
}
