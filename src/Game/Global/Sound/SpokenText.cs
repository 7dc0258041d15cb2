namespace Halyard.Game.Global.Sound;

/// <summary>The melody of a clause. A speaker's recording has phrases of each, in this order.</summary>
public enum Melody { States, Asks, Insists }

/// <summary>A part of a line that is spoken on one breath.</summary>
/// <param name="Start">Seconds after the line's beginning.</param>
/// <param name="Seconds">How long the voice sounds; a pause follows.</param>
/// <param name="Melody">How it ends.</param>
public readonly record struct Clause(float Start, float Seconds, Melody Melody);

/// <summary>Tells how a text is spoken: a breath at each comma, a longer one after a sentence, and a melody by its mark.</summary>
public static class SpokenText
{
    /// <summary>The longest clause in seconds; a longer one takes another breath.</summary>
    public const float LongestClause = 3;

    /// <summary>How fast everybody speaks.</summary>
    public const float SecondsPerLetter = 0.06f;

    private const string Commas = ",;:–—،；：，、", Stops = ".…。।", Questions = "?？؟", Shouts = "!！";

    /// <summary>Seconds of silence after a comma and after a sentence, and the largest share of a clause that a silence may take.</summary>
    private const float CommaPause = 0.14f, StopPause = 0.3f, LargestPause = 0.4f;

    public static List<Clause> Split(string text)
    {
        List<Clause> clauses = [];
        int start = 0, sentence = 0;
        for (int i = 0; i < text.Length; i++)
        {
            bool isLast = i == text.Length - 1, isComma = Commas.Contains(text[i]);
            // "3,5" and "..." go on; Chinese and Japanese leave no spaces.
            bool ends = isLast || (IsMark(text[i]) && !IsMark(text[i + 1]) && (char.IsWhiteSpace(text[i + 1]) || text[i] > '\u2fff'));
            if (!ends) continue;
            float length = (i + 1 - start) * SecondsPerLetter, pause = Math.Min(isComma ? CommaPause : StopPause, length * LargestPause);
            int breaths = (int)MathF.Ceiling(length / LongestClause);
            for (int breath = 0; breath < breaths; breath++)
                clauses.Add(new(start * SecondsPerLetter + breath * length / breaths, length / breaths - pause, Melody.States));
            start = i + 1;
            if (isComma && !isLast) continue;
            // The mark at its end rules the sentence: a shout from its beginning, a question only where it ends.
            if (Shouts.Contains(text[i]))
                for (int j = sentence; j < clauses.Count; j++) clauses[j] = clauses[j] with { Melody = Melody.Insists };
            else if (Questions.Contains(text[i])) clauses[^1] = clauses[^1] with { Melody = Melody.Asks };
            sentence = clauses.Count;
        }

        return clauses;
    }

    private static bool IsMark(char letter) => Commas.Contains(letter) || Stops.Contains(letter) || Questions.Contains(letter) || Shouts.Contains(letter);
}
