using System.Globalization;

namespace Halyard.Engine.Animation;

/// <summary>The value that a condition compares.</summary>
internal enum Watched
{
    Parameter,

    /// <summary>Progress of the running state, 1 at its end; a loop starts again at 0.</summary>
    Time,

    /// <summary>Seconds since the state began.</summary>
    Seconds,

    /// <summary>Speed over ground in metres a second.</summary>
    Speed,
}

/// <summary>The condition of a transition, such as "Aim", "!Aim", "Jump > 1", "time > 0.95" or "speed &lt; 3".</summary>
internal readonly record struct Condition(Watched Watched, int Parameter, bool IsAbove, float Limit)
{
    public bool Holds(float value) => IsAbove ? value > Limit : value < Limit;

    /// <summary>Parses a condition. Null where the text makes no sense; if an unknown parameter is the reason, its name is given.</summary>
    public static Condition? Read(string text, Func<string, int> findParameter, out string? unknown)
    {
        unknown = null;
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool isAbove;
        float limit = 0.5f;
        string name;
        if (words.Length == 1)
        {
            isAbove = !words[0].StartsWith('!');
            name = words[0].TrimStart('!');
        }
        else if (words.Length == 3 && words[1] is ">" or "<" && float.TryParse(words[2], CultureInfo.InvariantCulture, out limit))
        {
            isAbove = words[1] == ">";
            name = words[0];
        }
        else return null;

        if (name == "time") return new(Watched.Time, -1, isAbove, limit);
        if (name == "seconds") return new(Watched.Seconds, -1, isAbove, limit);
        if (name == "speed") return new(Watched.Speed, -1, isAbove, limit);
        int parameter = findParameter(name);
        if (parameter >= 0) return new(Watched.Parameter, parameter, isAbove, limit);
        unknown = name;
        return null;
    }
}
