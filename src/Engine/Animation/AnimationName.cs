namespace Halyard.Engine.Animation;

/// <summary>Hashes names of parameters, states and tags, so that code which runs every frame compares no strings.</summary>
public static class AnimationName
{
    /// <summary>A case-sensitive hash that is the same on every machine and in every run.</summary>
    public static int Hash(string name)
    {
        // FNV-1a: short, and without equal results among the few hundred names of a game.
        uint hash = 2166136261;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }
}
