using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>The skeleton that the clips of one file move. Parents come before their children.</summary>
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

    /// <summary>Rest positions of the bones relative to their parents.</summary>
    internal Vector3[] Rest { get; }

    /// <summary>The few bones whose position is animated too; all others only rotate.</summary>
    internal int[] Movers { get; }

    /// <summary>Index of each bone's mirror image; the bone itself where it lies in the middle.</summary>
    internal int[] Mirror { get; }

    public int Find(string bone) => byName.GetValueOrDefault(bone, -1);

    private int OtherSide(string name, int index)
    {
        string other = name switch { [.. var bone, '.', 'L'] => bone + ".R", [.. var bone, '.', 'R'] => bone + ".L", _ => name };
        return byName.GetValueOrDefault(other, index);
    }
}
