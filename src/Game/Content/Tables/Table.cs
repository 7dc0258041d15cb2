/*
 * Reads a CSV file into rows whose cells line up with Columns. Read splits the first line into
 * names and each later one into a row; a line with another number of cells becomes a fault and is
 * left out, and reading goes on.
 */
using System.Text;
using Halyard.Engine.Content;

namespace Halyard.Game.Content.Tables;

/// <summary>
/// A CSV file with one record a line: quotes around a cell with commas, and column names in the first line. Columns that start with "#" are remarks.
/// </summary>
internal sealed class Table
{
    private Table(string name, Faults faults) => (Name, Faults) = (name, faults);

    public string Name { get; }
    public Faults Faults { get; }
    public IReadOnlyList<string> Columns { get; private init; } = [];
    public List<(int Line, string[] Cells)> Rows { get; } = [];

    public static Table Read(string path, string name, Faults faults)
    {
        string[] lines = AuthoredText.ReadLines(path, faults);
        var table = new Table(name, faults) { Columns = lines.Length > 0 ? Split(lines[0]) : [] };
        for (int i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0) continue;
            string[] cells = Split(lines[i]);
            if (cells.Length == table.Columns.Count) table.Rows.Add((i + 1, cells));
            else faults.Add(i + 1, $"Here are {cells.Length} cells, but the table has {table.Columns.Count} columns.");
        }
        return table;
    }

    private static string[] Split(string line)
    {
        if (!line.Contains('"')) return line.Split(',');
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool isQuoted = false;
        foreach (char letter in line)
        {
            // Quotes only switch the mode and are dropped: a,"b,c",d gives the cells a and b,c and
            // d.
            if (letter == '"') isQuoted = !isQuoted;
            else if (letter != ',' || isQuoted) cell.Append(letter);
            else
            {
                cells.Add(cell.ToString());
                cell.Clear();
            }
        }
        // No comma ends the last cell. After a trailing comma it is empty, as with string.Split.
        cells.Add(cell.ToString());
        return [.. cells];
    }
}
