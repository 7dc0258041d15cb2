using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>The bones that the clips of one file move. Parents stand before their children.</summary>
public sealed class Rig
{
    private readonly Dictionary<string, int> byName = [];

    internal Rig(string[] names, int[] parents, Vector3[] rest, int[] movers)
    {
        Names = names;
        Parents = parents;
        Rest = rest;
        Movers = movers;
        for (int i = 0; i < names.Length; i++) byName[names[i]] = i;
        Mirror = [.. names.Select(OtherSide)];
    }

    public string[] Names { get; }
    public int[] Parents { get; }
    public int Count => Names.Length;

    /// <summary>Places of the bones relative to their parents while nothing moves.</summary>
    internal Vector3[] Rest { get; }

    /// <summary>The few bones that clips also shift; all others only turn.</summary>
    internal int[] Movers { get; }

    /// <summary>For each bone the one on the other side of the body; the bone itself in the middle.</summary>
    internal int[] Mirror { get; }

    public int Find(string bone) => byName.GetValueOrDefault(bone, -1);

    private int OtherSide(string name, int index)
    {
        string other = name.EndsWith(".L") ? name[..^2] + ".R" : name.EndsWith(".R") ? name[..^2] + ".L" : name;
        return byName.GetValueOrDefault(other, index);
    }
}
