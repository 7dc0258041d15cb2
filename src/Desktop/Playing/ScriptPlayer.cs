using System.Globalization;

namespace Halyard.Desktop.Playing;

/// <summary>Plays a script of simulated input, one action a line, as fast as the machine allows.</summary>
internal sealed class ScriptPlayer(Session session, double framesPerSecond)
{
    public void Play(string file)
    {
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Split('#')[0].Trim();
            if (line.Length == 0) continue;
            try
            {
                Do(line.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
            }
            catch (ScriptException error)
            {
                throw new ScriptException($"{file}, line {i + 1}: {line}\n{error.Message}");
            }
        }
    }

    private void Do(string[] words)
    {
        string rest = words.Length > 1 ? words[1] : "";
        switch (words[0])
        {
            case "wait":
                for (double left = Number(rest); left > 0; left -= 1 / framesPerSecond) session.Step(1 / framesPerSecond);
                break;
            case "shot":
                session.SavePicture(rest);
                break;
            default:
                throw new ScriptException($"There is no action \"{words[0]}\".");
        }
    }

    private static double Number(string text)
        => double.TryParse(text, CultureInfo.InvariantCulture, out double number) ? number : throw new ScriptException($"\"{text}\" is not a number.");
}
