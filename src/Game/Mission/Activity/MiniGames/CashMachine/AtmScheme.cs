using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>Generates the path to trace on the screen of a cash machine.</summary>
public abstract record AtmScheme
{
    /// <returns>The corners of the path in an area of this size, counted from its lower left corner.</returns>
    public abstract Vector2[] CalculateScheme(float width, float height, RandomSource random);
}

/// <summary>A single path, randomly mirrored and with randomly moved corners.</summary>
/// <param name="DefaultSize">Of the box that the corners are written in.</param>
/// <param name="Noise">The farthest that a corner moves, right and up.</param>
public sealed record SimpleAtmScheme(Vector2 DefaultSize, Vector2 Noise, Vector2[] Elements) : AtmScheme
{
    public override Vector2[] CalculateScheme(float width, float height, RandomSource random)
    {
        var area = new Vector2(width, height);
        bool isUpsideDown = random.Next() > 0.5f, isMirrored = random.Next() > 0.5f;
        return Array.ConvertAll(Elements, point =>
        {
            if (isMirrored) point.X = DefaultSize.X - point.X;
            if (isUpsideDown) point.Y = DefaultSize.Y - point.Y;
            return (point + new Vector2(random.Range(0, Noise.X), random.Range(0, Noise.Y))) * area / DefaultSize;
        });
    }
}

/// <summary>A weighted random choice of several.</summary>
public sealed record ComplexAtmScheme(ProbableScheme[] ProbableSchemes) : AtmScheme
{
    public static ComplexAtmScheme Read(QuestData data, string field) => new(data.Some(field, path =>
    {
        var noise = path.Value.Find("noise") is { } moves ? PointOf(new(moves)) : default;
        return new ProbableScheme(new SimpleAtmScheme(PointOf(new(path.Value.Get("size"))), noise, path.Some("points", PointOf)), path.Number("weight", 1));
    }));

    public override Vector2[] CalculateScheme(float width, float height, RandomSource random)
    {
        float drawn = random.Range(0, ProbableSchemes.Sum(path => path.Probability));
        foreach (var (scheme, probability) in ProbableSchemes)
            if ((drawn -= probability) < 0) return scheme.CalculateScheme(width, height, random);
        return ProbableSchemes.Length > 0 ? ProbableSchemes[^1].Scheme.CalculateScheme(width, height, random) : [];
    }

    private static Vector2 PointOf(QuestData pair)
    {
        if (pair.Value.Items is [var x, var y]) return new(x.Number(), y.Number());
        pair.Value.Fault("Here should be two numbers, [x, y].");
        return Vector2.One;
    }
}

public readonly record struct ProbableScheme(AtmScheme Scheme, float Probability);
