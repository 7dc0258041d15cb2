namespace Halyard.Engine.Navigation;

/// <summary>
/// The lists in which a <see cref="SurveySearch"/> works. They grow to hundreds of kilobytes, so those that search by turns share them.
/// </summary>
internal sealed class SearchRoom
{
    private const int UsualCells = 1000;

    public PriorityQueue<int, float> Open { get; } = new(UsualCells);

    /// <summary>Index of the note of each cell, by the cell's key.</summary>
    public Dictionary<long, int> Known { get; } = new(UsualCells);

    public List<SearchedCell> Notes { get; } = new(UsualCells);

    public void Clear()
    {
        Open.Clear();
        Known.Clear();
        Notes.Clear();
    }
}

/// <param name="Cell">The cell that a search has reached.</param>
/// <param name="Before">Index of the one before it on the way, or less than 0.</param>
/// <param name="Walked">Metres from the start.</param>
/// <param name="IsDone">Whether the search has gone on from there.</param>
internal readonly record struct SearchedCell(SurveyCell Cell, int Before, float Walked, bool IsDone);
