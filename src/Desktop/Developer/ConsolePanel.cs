/*
 * Holds the typed entry, the history of commands and a list of coloured lines. Listen edits the
 * entry and, on Enter, runs it through the commands of the current world; answers, errors and log
 * lines all reach the list through Write. Paint draws the list from its newest line upwards. Enter
 * must come before anything else, since it sets the world whose log and commands are used.
 */
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>The developer console: commands and their answers, among the lines of the log.</summary>
internal sealed class ConsolePanel
{
    private const int Kept = 200;

    /// <summary>
    /// Guards the lines alone, which any logging thread may add to while Paint reads them. Entry
    /// and history have no lock, so Listen and Paint belong on one thread.
    /// </summary>
    private readonly Lock gate = new();
    private readonly List<(string Text, SKColor Colour)> lines = [];
    private readonly List<string> history = [];
    private World world = null!;
    private string entry = "";
    /// <summary>
    /// Place in the history; equal to its length when no old command is recalled.
    /// </summary>
    private int recalled;

    /// <summary>Input state of the console. While it is open, keys go here and not to the hero.</summary>
    public InputState Input { get; } = new() { IsPointerFree = true, IsTyping = true };

    public bool IsOpen { get; set; }

    public void Enter(World entered)
    {
        // Leave finds the log through this field, so it undoes only the latest Enter.
        world = entered;
        world.Log.Written += Show;
    }

    /// <summary>Lets go of the log, which outlives the world: models that later worlds share know it.</summary>
    public void Leave() => world.Log.Written -= Show;

    public void Listen(InputState input)
    {
        // In the frame that opens the console the input is still that of the game, so typing
        // starts with the next one.
        if (!IsOpen || input != Input) return;
        // The key that opens and closes the console types a letter too.
        foreach (char letter in input.Typed)
            if (letter is not ('`' or '^' or '~' or '§' or '²')) entry += letter;
        if (input.WasPressed(Button.Backspace) && entry.Length > 0) entry = entry[..^1];
        if (input.WasPressed(Button.Up)) Recall(-1);
        if (input.WasPressed(Button.Down)) Recall(1);
        if (input.WasPressed(Button.Tab)) Complete();
        if (input.WasPressed(Button.Escape)) IsOpen = false;
        // Comes last, so letters typed in the same frame still belong to the command.
        if (input.WasPressed(Button.Enter)) Run();
    }

    public void Paint(OverlayPaper paper)
    {
        if (!IsOpen) return;
        float top = MathF.Round(paper.Height * 0.6f);
        paper.Fill(0, top, paper.Width, paper.Height - top, SKColors.Black.WithAlpha(205));
        float y = paper.Height - 12;
        paper.Write($"> {entry}_", 12, y, SKColors.White);
        lock (gate)
        {
            // Goes up from the newest line until the panel is full; older lines are kept but not
            // drawn.
            for (int i = lines.Count - 1; i >= 0 && y > top + OverlayPaper.LineHeight * 2; i--)
            {
                y -= OverlayPaper.LineHeight;
                paper.Write(lines[i].Text, 12, y, lines[i].Colour);
            }
        }
    }

    private void Run()
    {
        string line = entry.Trim();
        entry = "";
        if (line.Length == 0) return;
        // Stored before it runs, so a command that fails can be recalled and corrected.
        history.Add(line);
        recalled = history.Count;
        Write("> " + line, SKColors.White);
        try
        {
            Write(world.Commands.Run(line), SKColors.LightGreen);
        }
        catch (CommandException error)
        {
            Write(error.Message, SKColors.Orange);
        }
    }

    private void Recall(int direction)
    {
        // With three commands, the first Up goes from 3 to 2, the latest one. Up stops at the
        // oldest, and Down past the latest empties the entry.
        recalled = Math.Clamp(recalled + direction, 0, history.Count);
        entry = recalled < history.Count ? history[recalled] : "";
    }

    private void Complete()
    {
        foreach (var command in world.Commands.All)
        {
            // The first match in list order wins, and an empty entry matches any name. The space
            // added after the name keeps a second Tab from matching again.
            if (!command.Name.StartsWith(entry, StringComparison.OrdinalIgnoreCase)) continue;
            entry = command.Name + " ";
            return;
        }
    }

    private void Show(LogLine line) => Write(line.ToString(), line.Severity switch
    {
        Severity.Error => SKColors.Salmon,
        Severity.Warning => SKColors.Khaki,
        _ => SKColors.LightGray,
    });

    /// <summary>Adds a line. Any thread may log.</summary>
    private void Write(string text, SKColor colour)
    {
        // Commands with nothing to say answer with an empty text.
        if (text.Length == 0) return;
        lock (gate)
        {
            // An answer such as that of help has many lines; each is drawn, and counted against
            // Kept, by itself.
            foreach (string line in text.Split('\n')) lines.Add((line, colour));
            if (lines.Count > Kept) lines.RemoveRange(0, lines.Count - Kept);
        }
    }
}
